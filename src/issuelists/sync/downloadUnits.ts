import { callServer, type Outcome, type ServerCall } from '@/core/server/call';
import { whyRefused } from '@/core/server/failures';
import { type Policy } from '@/core/server/policies';
import { Global } from '@/core/Global';
import { saveLocationSettings } from '@/core/storage/locationTrees';
import { asList, sameId, type Id, type MatrixCategory } from '@/core/records';
import { whyNotKept } from '@/core/storage/storageFull';
import { timeoutPromise } from '@/core/server/timeout';
import { readList, storeRecord } from '@/core/storage/store';
import { fetchData, keepData, keptData, saysNone, type DataKind } from '@/core/unit/data';
import { ownProjects } from '@/core/unit/ownUnits';
import { cachePicture, forgetPicture } from '@/platform/pictureCache';
import { getLanguage } from '@/core/getLanguage';
import {
  endIfHopeless,
  intTimeoutForAPI,
  intTimeoutForRequestErrorLog,
  requestPolicy,
  RunEnded,
  type Run,
} from '@/outbox/syncRun';

/** Downloads what the phone keeps of chosen units for work without a connection, one kind of thing after another. */

export interface SyncUnit {
  project_id: Id;
  plan_id: Id;
  /** Names the unit when it could not be downloaded. */
  name: string;
}

/** Units of one project that are asked for together. */
interface Group {
  project_id: Id;
  plan_id: Id[];
  names: string[];
}

/** Each kind of thing is asked for once for each unit, or once for each project. */
interface Download {
  whole?: true;
  fetch: (group: Group) => Promise<Outcome<unknown> | 'empty'>;
}

const lostLine: Partial<Policy> = { network: 'log, no speed' };
const everyFailure: Partial<Policy> = { ...lostLine, statusCode: 'log', refusal: 'log' };

const ofUnit = (kind: DataKind, rules: Partial<Policy>): Download => ({
  fetch: ({ plan_id: [id = ''] }) => fetchToKeep(kind, id, { rules }),
});

const ofProject = (kind: DataKind, call?: Partial<ServerCall>): Download => ({
  whole: true,
  fetch: ({ project_id }) => fetchToKeep(kind, project_id, call),
});

/** Fails when the phone has no room for what came. */
async function fetchToKeep(kind: DataKind, id: Id, call?: Partial<ServerCall>): Promise<Outcome<unknown> | 'empty'> {
  const outcome = await fetchData(kind, id, { policy: requestPolicy, report: 'fields', ...call });
  if (saysNone(kind, id, outcome)) return 'empty';
  // Without a connection "no plan" is something else than "not known".
  const data = outcome.ok && (outcome.data ?? (kind === 'plan' && outcome.reply.Data ? {} : undefined));
  if (data && !keepData(kind, id, data)) throw new Error('The store is full');
  return outcome;
}

/** Steps 2 to 7, in their order. */
const downloads: Download[] = [
  ofUnit('issues', { ...lostLine, statusCode: 'log' }),
  ofUnit('dashboard', lostLine),
  ofUnit('plan', lostLine),
  ofProject('settings', { information: false, rules: everyFailure }),
  ofProject('commonAreas'),
  { whole: true, fetch: requestDefectMatrix },
];

export async function refresh(run: Run, units: SyncUnit[]): Promise<void> {
  // Nobody waits for steps that have nothing to do.
  if (!units.length) return keepOnly([]);
  const single = units.map(({ project_id, plan_id, name }) => ({ project_id, plan_id: [plan_id], names: [name] }));
  const projects = byProject(single);
  for (const [index, { whole, fetch }] of downloads.entries()) {
    const groups = whole ? projects : single;
    run.begin(index + 2, groups.length);
    for (const [done, group] of groups.entries()) {
      if (whole) await run.pause(intTimeoutForAPI);
      if (!(await isKept(fetch(group), run))) group.names.forEach((name) => run.missingUnits.add(name));
      await run.pause(intTimeoutForRequestErrorLog);
      run.progress(done + 1, groups.length);
    }
    await run.pause(intTimeoutForAPI);
  }
  run.begin(8, units.length);
  await run.pause(intTimeoutForAPI);
  await requestArrayImage(run, units, projects);
}

function byProject(units: Group[]): Group[] {
  const projects: Group[] = [];
  for (const { project_id, plan_id, names } of units) {
    const known = projects.find((each) => sameId(each.project_id, project_id));
    if (known) {
      known.plan_id.push(...plan_id);
      known.names.push(...names);
    } else projects.push({ project_id, plan_id: [...plan_id], names: [...names] });
  }
  return projects;
}

/** Not every project and location has settings of its own: the form takes the others then. */
const isUnset = (outcome: Outcome<unknown>) => !outcome.ok && /defect matrix not found/i.test(outcome.message);

/** Whether the phone has now what was asked for. That its storage is full is told at the end. */
async function isKept(asked: Promise<Outcome<unknown> | 'empty'>, { notes }: Run): Promise<boolean> {
  const outcome = await asked.catch((error: unknown) => {
    console.warn('What the server sent could not be kept', error);
    const why = whyNotKept(error, '');
    if (why) notes.add(why);
  });
  if (outcome === 'empty') return true;
  if (outcome) endIfHopeless(outcome);
  return !!outcome && (outcome.ok || isUnset(outcome));
}

/** What the form may offer in each location, as the server sends it for many locations together. */
interface Matrices {
  defect_matrix?: { location_id?: Id[]; category?: MatrixCategory[] }[];
  priority?: unknown[];
  contractor?: unknown[];
  new_issue_status?: unknown[];
  start_work_status?: unknown[];
  sub_contractor?: unknown[];
  location_status?: unknown[];
  not_me?: string;
}

/** Each location gets its own categories with the lists that all share. */
async function requestDefectMatrix({ project_id, plan_id }: Group): Promise<Outcome<Matrices>> {
  const outcome = await callServer<Matrices>({
    path: Global.LOCATION_SETTINGS_BYUNIT,
    fields: { project_id: String(project_id), drawing_plan_id: plan_id },
    policy: requestPolicy,
    rules: everyFailure,
    report: 'fields',
  });
  const { defect_matrix, ...shared } = (outcome.ok && outcome.data) || {};
  const trees = asList(defect_matrix).flatMap(({ location_id, category }) => {
    const data = JSON.stringify({
      category: asList(category),
      priority: asList(shared.priority),
      contractor: asList(shared.contractor),
      new_issue_status: asList(shared.new_issue_status),
      start_work_status: asList(shared.start_work_status),
      sub_contractor: asList(shared.sub_contractor),
      location_status: asList(shared.location_status),
      not_me: shared.not_me ?? '',
    });
    return asList(location_id).map((location) => ({ location_id: location, data }));
  });
  const kept = await saveLocationSettings(project_id, 0, trees);
  if (kept !== 'OK') throw new Error(kept);
  return outcome;
}

// --- Pictures ---

interface PictureLists {
  file_image?: Partial<Record<'plan_image' | 'issue_image', { link?: string }[]>>;
}

/** The pictures that were kept last. */
const keptPictures = 'SYNC_PICTURES';

/** The pictures of the units' own plans, each with the names of its units: without it nobody can lodge a defect there. */
function planPictures(units: SyncUnit[]): Map<string, string[]> {
  const pictures = new Map<string, string[]>();
  for (const { plan_id, name } of units) {
    const image = keptData('plan', plan_id)?.image;
    if (image) pictures.set(image, [...(pictures.get(image) ?? []), name]);
  }
  return pictures;
}

/** The pictures of the plans that the phone keeps for the user's own units and their common areas, chosen here or not. */
const ownPlanPictures = (): (string | undefined)[] =>
  asList(ownProjects()).flatMap(({ id = '', unit }) => {
    const { common_area_with_drill, common_area_without_drill } = keptData('commonAreas', id) ?? {};
    const plans = asList(unit).flatMap(({ id: plan = '' }) => keptData('plan', plan) ?? []);
    return [...plans, ...asList(common_area_with_drill), ...asList(common_area_without_drill)].map(({ image }) => image);
  });

/** Notes which pictures the phone has from now on, and drops those that nobody needs any more: they may take half a gigabyte. */
async function keepOnly(pictures: string[]): Promise<void> {
  const needed = new Set([...pictures, ...ownPlanPictures()]);
  const before = readList<string>(keptPictures) ?? [];
  const dropped = before.filter((link) => !needed.has(link));
  storeRecord(keptPictures, [...new Set([...before.filter((link) => needed.has(link)), ...pictures])]);
  for (const link of dropped) await forgetPicture(link).catch(() => undefined);
}

/** Step 8: keeps the pictures of the units' plans and issues. */
async function requestArrayImage(run: Run, units: SyncUnit[], projects: Group[]): Promise<void> {
  const fields = projects.map(({ project_id, plan_id }) => ({ project_id, plan_id }));
  const outcome = await callServer<PictureLists>({ path: Global.SYNC_DATA_OFFLINE, fields, policy: requestPolicy });
  endIfHopeless(outcome);
  if (!outcome.ok) throw new RunEnded(whyRefused(outcome.message));
  const files = outcome.data?.file_image;
  if (!files) return;

  const plans = planPictures(units);
  const links = [...asList(files.plan_image), ...asList(files.issue_image)].map(({ link }) => link ?? '').filter(Boolean);
  const pictures = new Set([...plans.keys(), ...links]);
  await keepOnly([...pictures]);

  run.begin(8, pictures.size);
  await run.pause(intTimeoutForAPI);
  let done = 0;
  let missing = 0;
  for (const link of pictures) {
    const kept = await timeoutPromise(cachePicture(link), 45_000, new Error('Timeout')).then(
      () => true,
      () => false,
    );
    if (!kept && !Global.INTERNET) throw new RunEnded(getLanguage('NO_INTERNET'));
    if (!kept && plans.has(link)) plans.get(link)?.forEach((name) => run.missingUnits.add(name));
    else if (!kept) missing++;
    await run.pause(kept ? intTimeoutForAPI : intTimeoutForRequestErrorLog);
    run.progress(++done, pictures.size);
  }
  if (missing) run.notes.add(missing === 1 ? '1 photo could not be downloaded.' : `${missing} photos could not be downloaded.`);
}
