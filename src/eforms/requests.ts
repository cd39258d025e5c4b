import type { ServerCall } from '@/core/server/call';

/** What all lists and forms here are loaded with: a failure is no alert, the page says that nothing came. */
export const loading = {
  os: false,
  information: false,
  rules: { tokenExpired: 'session', userNotFound: 'message', versions: 'never', refusal: 'silent', network: 'log' },
} satisfies Partial<ServerCall>;
