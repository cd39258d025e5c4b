import { answerCall } from './callScreen.web';
import { launch } from './launch.web';
import type { PushMessage } from './push';

export type { PushMessage };

type Listener = (message: PushMessage) => void;

const foreground = new Set<Listener>();
const opened = new Set<Listener>();
let background: (message: PushMessage) => Promise<void> = async () => undefined;

const complete = ({ data = {}, title = '', body = '' }: Partial<PushMessage>): PushMessage => ({ data, title, body });

/** The browser's stand-in for the push service. */
export const pushService = {
  allowed: true,
  /** A message arrives: while the app is in front, in the background, or as a notification that the user taps. */
  deliver(parts: Partial<PushMessage>, moment: 'foreground' | 'background' | 'opened'): void {
    const message = complete(parts);
    if (moment === 'background') void background(message);
    else (moment === 'opened' ? opened : foreground).forEach((listener) => listener(message));
  },
};

export const askForNotifications = async (): Promise<boolean> => pushService.allowed;

export const readPushToken = async (): Promise<string> => 'browser-push-token';

function listen(listeners: Set<Listener>, listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const onForegroundMessage = (listener: Listener): (() => void) => listen(foreground, listener);

export const onOpenedMessage = (listener: Listener): (() => void) => listen(opened, listener);

export async function initialMessage(): Promise<PushMessage | undefined> {
  const { message } = launch;
  launch.message = undefined;
  return message && complete(message);
}

export function handleBackgroundMessages(handler: typeof background): void {
  background = handler;
  const { answeredCall } = launch;
  if (!answeredCall) return;
  launch.answeredCall = undefined;
  void handler(complete({ data: answeredCall })).then(answerCall);
}
