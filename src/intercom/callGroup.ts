import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { urgentRequest } from './urgentRequest';
import type { CallSessionGrant } from '@/platform/CallAudio';
import { given } from './replies';

/** People of the management whom a unit can call together. */
export interface IntercomGroupRecord {
  id?: Id;
  name?: string;
}

/** Asks whether the group shall be called, gets a session for the call and opens its screen. */
export async function callGroup(screen: Screen, group: IntercomGroupRecord): Promise<void> {
  const message = `Make a call to ${group.name ?? ''}`;
  if (!(await screen.askYesNo({ title: 'Intercom', message, no: 'Cancel', yes: 'Call' }))) return;
  const outcome = await screen.call<CallSessionGrant>({
    ...urgentRequest(Global.INTERCOM_GETSESSION, { drawing_plan_id: Global.UNIT_ID, intercom_usergroup_id: group.id }),
    overlay: 'show',
  });
  const calling = outcome.ok && given(outcome.data);
  // Whoever has answered another call meanwhile talks to that one alone.
  if (calling && screen.props.navigation.isFocused()) screen.open('IntercomCallScreen', { item: group, calling });
}
