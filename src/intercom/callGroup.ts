import { Global } from '@/core/Global';
import type { Screen } from '@/core/Screen';
import { urgentCall } from './urgentRequest';
import type { CallSessionGrant } from '@/platform/CallAudio';
import { given, type IntercomGroupRecord } from './replies';

/** Asks whether the group shall be called, gets a session for the call and opens its screen. */
export async function callGroup(screen: Screen, group: IntercomGroupRecord): Promise<void> {
  const message = `Make a call to ${group.name ?? ''}`;
  if (!(await screen.askYesNo({ title: 'Intercom', message, no: 'Cancel', yes: 'Call' }))) return;
  const outcome = await screen.call<CallSessionGrant>({
    ...urgentCall(Global.INTERCOM_GETSESSION, { drawing_plan_id: Global.UNIT_ID, intercom_usergroup_id: group.id }),
    overlay: 'show',
  });
  const calling = outcome.ok && given(outcome.data);
  // Whoever has answered another call meanwhile talks to that one alone.
  if (calling && screen.props.navigation.isFocused()) screen.open('IntercomCallScreen', { item: group, calling });
}
