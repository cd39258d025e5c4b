import type { Phone } from './phone';

/** The phone's own screen of incoming calls, as the call package shows it and reports from it. */
export class CallScreen {
  /** The call that rings, or is under way. */
  call?: { uuid: string; caller: string };
  /** What happened while the app didn't listen. */
  private waiting: { name: string; data: object }[] = [];
  private listens = false;

  constructor(private phone: Phone) {}

  answer = (): void => this.tell('RNCallKeepPerformAnswerCallAction');

  /** The user declines, or hangs up. */
  end = (): void => {
    this.tell('RNCallKeepPerformEndCallAction');
    this.call = undefined;
  };

  /** What the package's native side does for a run of the app. */
  answers(): Record<string, unknown> {
    const isIos = this.phone.system === 'ios';
    this.listens = false;
    return {
      // iOS tells what waits with the first listener, Android when it is asked to.
      [isIos ? 'addListener' : 'registerEvents']: () => setImmediate(this.listen),
      displayIncomingCall: (uuid: string, ...[number, name, , iosName]: string[]) => {
        if (isIos && !/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(uuid))
          this.phone.faults.push(`iOS ends the app: the call's id "${uuid}" is no UUID`);
        this.call = { uuid, caller: (isIos ? iosName : name) ?? number ?? '' };
        if (isIos) this.tell('RNCallKeepDidDisplayIncomingCall');
      },
      endCall: (uuid: string) => this.call?.uuid === uuid && this.end(),
      backToForeground: () => setImmediate(() => void this.phone.start()),
    };
  }

  private tell(name: string): void {
    const data = { callUUID: this.call?.uuid };
    if (this.listens) this.phone.emit(name, data);
    else this.waiting.push({ name, data });
  }

  private listen = (): void => {
    this.listens = true;
    if (this.waiting.length) this.phone.emit('RNCallKeepDidLoadWithEvents', this.waiting.splice(0));
  };
}
