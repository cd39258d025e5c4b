import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import type { Screen, ScreenState } from '@/core/Screen';
import { callServer, type CallingScreen } from '@/core/server/call';
import { makeWaySoon } from '@/core/server/request';
import { given } from '@/core/withoutNulls';
import { showToast } from '@/kit/dialogs/Toast';
import { urgentRequest } from './urgentRequest';
import type { CallSessionGrant } from '@/platform/CallAudio';

/** People of the management whom a unit can call together. */
export interface IntercomGroupRecord {
  id?: Id;
  name?: string;
}

export interface GroupState extends ScreenState {
  /** The group for whose call a session is loading: its button shows that. */
  calling?: Id;
}

/**
 * Asks whether the group shall be called, gets a session for the call and opens its screen. Nothing is locked meanwhile:
 * whoever calls somebody else, answers a call or leaves has given this one up.
 */
export async function callGroup(screen: Screen<object, GroupState>, group: IntercomGroupRecord): Promise<void> {
  const message = `Make a call to ${group.name ?? ''}`;
  if (!(await screen.askYesNo({ title: 'Intercom', message, no: 'Cancel', yes: 'Call' }))) return;
  showToast(`Calling ${group.name ?? ''}…`);
  const session = urgentRequest(Global.INTERCOM_GETSESSION, {
    drawing_plan_id: Global.UNIT_ID,
    intercom_usergroup_id: group.id,
  });
  screen.setState({ calling: group.id });
  try {
    const ask = (press: CallingScreen) => callServer<CallSessionGrant>({ ...session, screen: press });
    const outcome = await makeWaySoon(session.path, screen.readFirst(ask, 'free'));
    const calling = outcome.ok && given(outcome.data);
    if (calling) screen.open('IntercomCallScreen', { item: group, calling });
  } finally {
    screen.setState({ calling: undefined });
  }
}
