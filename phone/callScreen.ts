import type { VoipCall } from '../src/platform/voip';
import type { Phone } from './phone';

/** The events of a native module that keeps them until the app listens. */
class Reports {
  private waiting: { name: string; data: unknown }[] = [];
  private listens = false;

  constructor(
    private phone: Phone,
    /** The event that hands over what has waited. */
    private late: string,
  ) {}

  tell(name: string, data: unknown): void {
    if (this.listens) this.phone.emit(name, data);
    else this.waiting.push({ name, data });
  }

  /** The app was closed: its next run listens anew. */
  hold(): void {
    this.listens = false;
  }

  listen = (): void => {
    setImmediate(() => {
      this.listens = true;
      if (this.waiting.length) this.phone.emit(this.late, this.waiting.splice(0));
    });
  };
}

/** The phone's own screen of incoming calls, as the call package shows it and reports from it. */
export class CallScreen {
  /** The call that rings, or is under way. */
  call?: { uuid: string; caller: string; isAnswered?: true };
  private reports: Reports;
  private pushes: Reports;

  constructor(private phone: Phone) {
    this.reports = new Reports(phone, 'RNCallKeepDidLoadWithEvents');
    this.pushes = new Reports(phone, 'RNVoipPushDidLoadWithEvents');
  }

  answer = (): void => {
    if (this.call) this.call.isAnswered = true;
    this.tell('RNCallKeepPerformAnswerCallAction');
    this.tell('RNCallKeepDidActivateAudioSession');
  };

  /** The user declines, or hangs up. */
  end = (): void => {
    this.tell('RNCallKeepPerformEndCallAction');
    // Android's package never tells that.
    if (this.phone.system === 'ios' && this.call?.isAnswered) this.tell('RNCallKeepDidDeactivateAudioSession');
    this.call = undefined;
  };

  /** Nobody takes the call for a minute. */
  ringOut = (): void => {
    const callUUID = this.call?.uuid;
    this.call = undefined;
    this.reports.tell('RNCallKeepPerformEndCallAction', { callUUID, rangOut: true });
  };

  /** A call on iOS's own push channel: the native side shows it before the app runs. */
  push(call: VoipCall & { uuid: string; callerName: string }): void {
    this.pushes.tell('RNVoipPushRemoteNotificationReceivedEvent', call);
    this.show(call.uuid, call.callerName);
  }

  appClosed(): void {
    this.reports.hold();
    this.pushes.hold();
  }

  /** What the native sides of the packages do for the app. */
  answers(): Record<string, Record<string, unknown>> {
    const isIos = this.phone.system === 'ios';
    return {
      RNCallKeep: {
        // iOS tells what has waited with the first listener, Android once the app is set up for calls.
        [isIos ? 'addListener' : 'setup']: this.reports.listen,
        displayIncomingCall: (uuid: string, ...[number, name, , iosName]: string[]) => {
          // Android lets one call ring at a time.
          if (!isIos && this.call && !this.call.isAnswered)
            return this.reports.tell('RNCallKeepOnIncomingConnectionFailed', { callUUID: uuid, name });
          const show = () => this.show(uuid, (isIos ? iosName : name) ?? number ?? '');
          // Android begins the call in its own time; until then there is none to end.
          if (isIos) show();
          else setTimeout(show, 50);
        },
        endCall: (uuid: string) => this.call?.uuid.toLowerCase() === uuid.toLowerCase() && this.end(),
        backToForeground: () => setImmediate(() => void this.phone.start()),
      },
      RNVoipPushNotificationManager: {
        addListener: this.pushes.listen,
        registerVoipToken: () => this.pushes.tell('RNVoipPushRemoteNotificationsRegisteredEvent', 'voip-token'),
      },
    };
  }

  private show(uuid: string, caller: string): void {
    const isIos = this.phone.system === 'ios';
    if (isIos && !/^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(uuid))
      this.phone.faults.push(`iOS ends the app: the call's id "${uuid}" is no UUID`);
    this.call = { uuid, caller };
    // An app that manages its own calls is only asked to ring.
    this.tell(isIos ? 'RNCallKeepDidDisplayIncomingCall' : 'RNCallKeepShowIncomingCallUi');
  }

  private tell(name: string, more?: object): void {
    this.reports.tell(name, { callUUID: this.call?.uuid, ...more });
  }
}
