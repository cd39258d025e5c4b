import type { Message, Phone } from './phone';

/** Firebase gives every message an id. */
const named = (message: Message) => ({ messageId: JSON.stringify(message), ...message });

/** Firebase's package as the phones run it: it keeps each event until the app listens for its kind. */
export class Pushes {
  private listened = new Set<string>();
  private waiting: { event: string; message: Message }[] = [];
  /** The notification that was tapped last, until the app asks for it. */
  private tapped?: Message;

  constructor(private phone: Phone) {}

  tell(event: string, message: Message): void {
    if (this.listened.has(event)) this.phone.emit(`rnfb_${event}`, named(message));
    else this.waiting.push({ event, message });
  }

  /** A tap is told as an event and kept as well; of one that opens Android's app anew there is no event. */
  tap(message: Message): void {
    this.tapped = message;
    if (this.phone.system === 'ios' || this.phone.isShown) this.tell('messaging_notification_opened', message);
  }

  appClosed(): void {
    this.listened.clear();
    this.waiting = [];
  }

  /** What the native side of the package does for the app. */
  answers(): Record<string, Record<string, unknown>> {
    return {
      NativeRNFBTurboApp: {
        getConstants: { NATIVE_FIREBASE_APPS: [{ appConfig: { name: '[DEFAULT]' }, options: {} }], FIREBASE_RAW_JSON: '{}' },
        eventsAddListener: (event: string) => {
          this.listened.add(event);
          setImmediate(() => this.waiting.splice(0).forEach((each) => this.tell(each.event, each.message)));
        },
      },
      NativeRNFBTurboMessaging: {
        getToken: 'push-token',
        requestPermission: 1,
        getInitialNotification: () => {
          const { tapped } = this;
          this.tapped = undefined;
          return tapped ? named(tapped) : null;
        },
      },
    };
  }
}
