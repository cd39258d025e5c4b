import type { ServerCall } from '@/core/server/call';

/** What a form sends of visitors: the user hears of every failure, and the server logs it. */
export const sending = {
  os: false,
  information: false,
  rules: { versions: 'always', refusal: 'alert and log', empty: 'refusal' },
  report: 'fields',
  overlay: 'show',
} satisfies Partial<ServerCall>;

/** "ImEmPTy" is what some forms of the server write for nothing. */
export const isMissing = (name: string): boolean => !name || name === 'ImEmPTy';
