import { callServer, type Outcome, type ServerCall } from '../server/call';
import { policies } from '../server/policies';
import { Global } from '../Global';
import { inTurn } from '../helpers/turns';
import { asList, type ProjectEntry } from '../records';
import { storeRecord } from '../storage/store';
import { ownProjects } from './ownUnits';

const turns = inTurn();

/** Asks for the user's projects, and keeps the list. Owners and household users have lists of their own. */
export async function fetchProjectList(call: Partial<ServerCall>): Promise<Outcome<ProjectEntry[]>> {
  const [path, name] =
    Global.ROLE_USER === 'Owner'
      ? [Global.PROJECT_LIST, 'requestProjectList']
      : [Global.EUSERLISTPROJECT, 'requestProjectListEuser'];
  const isNews = turns.asks(path);
  const outcome = await callServer<ProjectEntry[]>({
    lists: 'Data',
    path,
    os: 'IMEI',
    information: false,
    policy: policies.sessionData,
    // Of what loads by itself only the log hears that it failed: there the request is named.
    ...(call.policy || call.rules
      ? {}
      : { rules: { offline: 'silent', refusal: 'silent', network: 'log' }, speedNote: ` at ${name}` }),
    ...call,
  });
  if (!outcome.ok || !outcome.data) return outcome;
  if (!isNews()) return { ...outcome, data: ownProjects() };
  // That there are none is kept too: what still waits for a unit that is gone has to be removed.
  storeRecord('PROJECT_LIST', asList(outcome.data));
  return outcome;
}
