import { callServer } from '@/core/server/call';
import { type Policy } from '@/core/server/policies';
import { Global } from '@/core/Global';
import { saveLocationSettings } from '@/core/storage/locationTrees';
import { asList, newestFirst, sameId, type Id, type IssueRecord, type MatrixCategory, type UnitPlan } from '@/core/records';
import { timeoutPromise, type Fields } from '@/core/server/request';
import { readRecord, storeRecord } from '@/core/storage/store';
import { cachePicture, forgetPicture } from '@/platform/pictureCache';
import { getLanguage } from '@/strings/getLanguage';
import { endIfHopeless, intTimeoutForAPI, intTimeoutForRequestErrorLog, requestPolicy, RunEnded, type Run } from './run';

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

interface Download {
  path: string;
  /** Asked for once for each project, not for each unit. */
  whole?: true;
  fields: (group: Group) => Fields;
  information?: false;
  keep: (data: unknown, group: Group) => unknown;
  /** Which failures go into the server's error log. */
  log?: Partial<Policy>;
}

const unit = ({ plan_id: [id] }: Group) => ({ drawing_plan_id: id });
const project = ({ project_id }: Group) => ({ project_id });
const lostLine = { network: 'log, no speed' } as const;
const everyFailure = { ...lostLine, statusCode: 'log', refusal: 'log' } as const;

/** Steps 2 to 7, in their order. */
const downloads: Record<string, Download> = {
  requestIssues: {
    path: Global.GET_ISSUES,
    fields: unit,
    keep: (issues, { plan_id: [id] }) => storeRecord(`ISSUES_${id}`, newestFirst(issues as IssueRecord[])),
    log: { ...lostLine, statusCode: 'log' },
  },
  requestDashboardInfo: {
    path: Global.DASHBOARD_INFO,
    fields: unit,
    keep: (dashboard, { plan_id: [id] }) => storeRecord(`DASHBOARD_INFO_${id}`, dashboard),
    log: lostLine,
  },
  requestGetUnitPlan: {
    path: Global.GET_LOCATION_BY_UNIT,
    fields: unit,
    keep: (plans, { plan_id: [id] }) => storeRecord(`PLAN_UNIT_${id}`, (plans as UnitPlan[])[0] ?? {}),
    log: lostLine,
  },
  requestGeneralSettings: {
    path: Global.GENERAL_SETTINGS,
    whole: true,
    fields: project,
    information: false,
    keep: (settings, { project_id }) => storeRecord(`SETTINGS_${project_id}`, settings),
    log: everyFailure,
  },
  requestGetCommonArea: {
    path: Global.GET_COMMONAREA,
    whole: true,
    fields: project,
    keep: (plans, { project_id }) => storeRecord(`COMMONAREA_${project_id}`, plans),
  },
  requestDefectMatrix: {
    path: Global.LOCATION_SETTINGS_BYUNIT,
    whole: true,
    fields: ({ project_id, plan_id }) => ({ project_id, drawing_plan_id: plan_id }),
    keep: keepMatrices,
    log: everyFailure,
  },
};

export async function refresh(run: Run, units: SyncUnit[]): Promise<void> {
  const single = units.map(({ project_id, plan_id, name }) => ({ project_id, plan_id: [plan_id], names: [name] }));
  const projects = byProject(single);
  for (const [index, download] of Object.values(downloads).entries()) {
    const groups = download.whole ? projects : single;
    run.begin(index + 2, groups.length);
    for (const [done, group] of groups.entries()) {
      if (download.whole) await run.pause(intTimeoutForAPI);
      if (!(await fetchAndKeep(download, group))) group.names.forEach((name) => run.missingUnits.add(name));
      await run.pause(intTimeoutForRequestErrorLog);
      run.progress(done + 1, groups.length);
    }
    await run.pause(intTimeoutForAPI);
  }
  run.begin(8, units.length);
  await run.pause(intTimeoutForAPI);
  if (units.length) await requestArrayImage(run, projects);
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

async function fetchAndKeep({ path, fields, information, keep, log }: Download, group: Group): Promise<boolean> {
  const call = { path, fields: fields(group), information, policy: requestPolicy, rules: log, report: 'fields' } as const;
  const outcome = await callServer(call);
  endIfHopeless(outcome);
  if (!outcome.ok) return false;
  try {
    if (outcome.data !== undefined) await keep(outcome.data, group);
    return true;
  } catch (error) {
    console.warn(`What ${path} sent could not be kept`, error);
    return false;
  }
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
async function keepMatrices(data: unknown, { project_id }: Group): Promise<void> {
  const { defect_matrix, ...shared } = data as Matrices;
  for (const { location_id, category } of asList(defect_matrix)) {
    const matrix = JSON.stringify({
      category: asList(category),
      priority: asList(shared.priority),
      contractor: asList(shared.contractor),
      new_issue_status: asList(shared.new_issue_status),
      start_work_status: asList(shared.start_work_status),
      sub_contractor: asList(shared.sub_contractor),
      location_status: asList(shared.location_status),
      not_me: shared.not_me ?? '',
    });
    for (const location of asList(location_id)) {
      const kept = await saveLocationSettings(project_id, 0, location, matrix);
      if (kept !== 'OK') throw new Error(kept);
    }
  }
}

// --- Pictures ---

interface PictureLists {
  file_image?: Partial<Record<'plan_image' | 'issue_image', { link?: string }[]>>;
}

/** The pictures that were kept last. */
const keptPictures = 'SYNC_PICTURES';

/** Step 8: keeps the pictures of the units' plans and issues, and drops those that the new list no longer has. */
async function requestArrayImage(run: Run, projects: Group[]): Promise<void> {
  const fields = projects.map(({ project_id, plan_id }) => ({ project_id, plan_id }));
  const outcome = await callServer<PictureLists>({ path: Global.SYNC_DATA_OFFLINE, fields, policy: requestPolicy });
  endIfHopeless(outcome);
  if (!outcome.ok) throw new RunEnded(outcome.message || getLanguage('SERVER_ERROR'));
  const files = outcome.data?.file_image;
  if (!files) return;

  const links = [...asList(files.plan_image), ...asList(files.issue_image)].map(({ link }) => link ?? '').filter(Boolean);
  const pictures = new Set(links);
  const dropped = (readRecord<string[]>(keptPictures) ?? []).filter((link) => !pictures.has(link));
  storeRecord(keptPictures, [...pictures]);
  for (const link of dropped) await forgetPicture(link).catch(() => undefined);

  run.begin(8, pictures.size);
  await run.pause(intTimeoutForAPI);
  let done = 0;
  for (const link of pictures) {
    const kept = await timeoutPromise(cachePicture(link), 45_000, new Error('Timeout')).then(
      () => true,
      () => false,
    );
    if (!kept && !Global.INTERNET) throw new RunEnded(getLanguage('NO_INTERNET'));
    await run.pause(kept ? intTimeoutForAPI : intTimeoutForRequestErrorLog);
    run.progress(++done, pictures.size);
  }
}
