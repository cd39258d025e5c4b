import type { CallEvent } from './callScreen';

export type { CallEvent };

/** The browser's screen for incoming calls. CallCard draws it over the page. */
interface RingingCall {
  uuid: string;
  caller: string;
  answered: boolean;
}

let call: RingingCall | undefined;
let listener: (event: CallEvent) => void = () => undefined;
let redraw: () => void = () => undefined;

function change(next: RingingCall | undefined, kind: CallEvent['kind'], uuid: string): void {
  call = next;
  redraw();
  listener({ kind, uuid });
}

export const ringingCall = (): RingingCall | undefined => (call?.answered ? undefined : call);

export function watchCall(draw: () => void): () => void {
  redraw = draw;
  return () => {
    redraw = () => undefined;
  };
}

export function answerCall(): void {
  if (call) change({ ...call, answered: true }, 'answered', call.uuid);
}

export const callId = (id: string): string => id;

export async function prepareCallScreen(): Promise<void> {}

export function onCallEvent(listen: (event: CallEvent) => void): void {
  listener = listen;
}

export function showIncomingCall(uuid: string, caller: string): void {
  if (call?.uuid !== uuid) change({ uuid, caller, answered: false }, 'displayed', uuid);
}

export function endCall(uuid: string): void {
  if (call?.uuid === uuid) change(undefined, 'ended', uuid);
}

export const bringToFront = (): void => window.focus();
