import { callServer, type CallingScreen, type Outcome, type ServerCall } from './call';

const appData = { status: 'success' };
const removed: Outcome<unknown> = { ok: true, data: undefined, appData, reply: { AppData: appData } };

/** Sends what removes something. That the server doesn't find it any more is as good. */
export async function callRemoval(call: ServerCall & { screen: CallingScreen }): Promise<Outcome<unknown>> {
  const outcome = await callServer({ ...call, rules: { ...call.rules, refusal: 'silent' } });
  if (outcome.ok || outcome.why !== 'refused') return outcome;
  if (/not found/i.test(outcome.message)) return removed;
  if (outcome.message) call.screen.alertDialog('Alert', outcome.message);
  return outcome;
}
