import { callServer, type CallingScreen, type Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { getCreatedDate, getCurrentDate } from '@/core/helpers/dates';
import { Global } from '@/core/Global';
import { findArrived, type LodgedIssue } from '@/core/server/lostAnswers';
import type { WriteResult } from '@/core/storage/database';
import { addIssue_Offline, editIssue_Offline, newQueueReference } from '@/core/storage/queue';
import { asList, type IssueRecord, type QueuedIssueData, type UserProfile } from '@/core/records';
import { readData, readRecord, storeData } from '@/core/storage/store';
import { getLanguage } from '@/strings/getLanguage';
import { isNew, type Entered } from './entered';
import { serverId, type IssueFormParams } from './lodging';

/** The last step of the form: the issue goes to the server, or waits in the queue. */
export interface IssueForm {
  place: Partial<IssueFormParams>;
  entered: Entered;
  /** The issue that is edited. */
  issue?: IssueRecord;
}

/** The members that both roads have in common. */
const described = ({ place, entered }: IssueForm) => ({
  issue_setting_id: entered.strIssue,
  position_x: place.position_x ?? '',
  position_y: place.position_y ?? '',
  comment: entered.strComment,
  os: Global.OS,
});

const placeOf = ({ place }: IssueForm) => ({ plan_id: place.plan_id ?? '', location_id: place.location_id ?? '' });

export const lodgedIssue = (form: IssueForm): LodgedIssue => ({ plan_id: form.place.plan_id ?? '', ...described(form) });

/**
 * Whether the server has a new issue that was sent and got no answer; nothing when it can't be asked.
 * Then the user is told, unless the question was asked in passing.
 */
export async function hasArrived(sent: LodgedIssue, screen: CallingScreen, inPassing = false): Promise<boolean | undefined> {
  let asked = true;
  const id = await findArrived(sent, async (unit) => {
    // One failure is told once.
    if (!asked) return [];
    const outcome = await callServer<IssueRecord[]>({
      path: Global.GET_ISSUES,
      fields: { drawing_plan_id: unit },
      policy: inPassing ? policies.background : policies.standard,
      overlay: 'show',
      screen,
    });
    asked = outcome.ok;
    return outcome.ok ? asList(outcome.data) : [];
  });
  return id ? true : asked ? false : undefined;
}

/** Sends the form. The server keeps the photos that an edit leaves alone. */
export function sendIssue(form: IssueForm, screen: CallingScreen): Promise<Outcome<unknown>> {
  const { entered, issue } = form;
  return callServer({
    path: issue ? Global.UPDATEISSUE : Global.ADDISSUE,
    form: 'multipart',
    os: false,
    information: false,
    fields: {
      ...placeOf(form),
      ...(issue && { issue_id: serverId(issue) }),
      ...described(form),
      remove: entered.arrayImage_RemoveID,
      image: entered.arrayImage.filter(isNew).map(({ image }) => ({ uri: image, type: 'image/jpeg', name: 'issue.jpg' })),
    },
    report: 'fields',
    rules: { versions: 'always', refusal: issue ? 'alert' : 'alert and log' },
    overlay: 'show',
    screen,
  });
}

/** Queues the form until there is a connection. */
export async function queueIssue(form: IssueForm): Promise<WriteResult> {
  const { place, entered, issue } = form;
  const photos = entered.arrayImage.map(({ image }) => image);
  const { token: _token, ...created_by } = readRecord<UserProfile>('PROFILE') ?? {};
  const data = {
    ...placeOf(form),
    issue_id: entered.strIssue,
    ...described(form),
    category_display: entered.strCategoryDisplay,
    type_display: entered.strTypeDisplay,
    issue_display: entered.strIssueDisplay,
    location_display: place.location_name,
    created_by,
    category_id: entered.strCategory,
    type_id: entered.strType,
    unit_name: { plan: '', unit_name: place.unit_name ?? '' },
    location_name: place.location_name,
  };
  if (issue) {
    const ref_code = issue.issue_reference ?? '';
    const change = {
      image_remove: entered.arrayImage_RemoveID,
      image_add: entered.arrayImage.filter(isNew).map(({ image }) => image),
      image_full: photos,
    };
    return editIssue_Offline(ref_code, serverId(issue), { ...data, action: 'Edit_Issue', ref_code }, true, [change]);
  }
  const lodged: QueuedIssueData = {
    ...data,
    action: 'Add_Issue',
    ref_code: await newQueueReference(),
    issue_status: 'Lodged',
    status_from: 'Lodged',
    created_at: getCreatedDate(),
    plan_image: place.plan_image,
  };
  return addIssue_Offline(lodged, true, photos, !!entered.unanswered);
}

/** What the owner is told of an issue that the server took: with its message, once each morning and once each afternoon. */
export function lodgedText(message = ''): string {
  const halfDay = (text: string) => {
    const [day, , half] = text.split(' ');
    return `${day} ${half}`;
  };
  const done = `${getLanguage('ISSUE_SUCCESS_LABEL')}.`;
  const now = getCurrentDate();
  if (halfDay(readData('ADDISSUE_DATEOFSUBMITDATE')) === halfDay(now)) return done;
  storeData('ADDISSUE_DATEOFSUBMITDATE', now);
  return message ? `${done}\n\n${message}` : done;
}
