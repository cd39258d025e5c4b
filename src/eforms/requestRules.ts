import type { ServerCall } from '@/core/server/call';
import { policies, type Policy } from '@/core/server/policies';

/** What becomes of the requests for forms. */

const common = { tokenExpired: 'session', userNotFound: 'message', versions: 'never' } satisfies Partial<Policy>;

/** Lists and forms: a failure is no alert, the page says that nothing came. */
export const loading = {
  os: false,
  information: false,
  rules: { ...common, refusal: 'silent', network: 'log' },
} satisfies Partial<ServerCall>;

/** For what nobody has asked for: a failure is no news. */
export const silently = { os: false, information: false, policy: policies.background } satisfies Partial<ServerCall>;

/** What the resident sends and waits for: every failure is said. */
export const sendingForm = {
  os: false,
  information: false,
  rules: common,
  overlay: 'show',
} satisfies Partial<ServerCall>;
