import type { VoipCall } from './voip';

export type { VoipCall };

/** The browser plays an Android phone, which has no such channel. */
export function onVoip(): void {}

export function registerVoip(): void {}

export function completeVoipCall(): void {}
