import { callServer, type CallingScreen, type Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { getCreatedDate, getCurrentDate } from '@/core/helpers/dates';
import { Global } from '@/core/Global';
import { asSent, issuesIn, lookFor, type Arrival, type IssueToSend } from '@/outbox/lostAnswers';
import { picturePart } from '@/core/server/request';
import type { WriteResult } from '@/core/storage/database';
import { addIssue_Offline, editIssue_Offline, newPhotos, newQueueReference, readTraces } from '@/outbox/queue';
import { serverId, type Id, type IssueRecord, type UserProfile } from '@/core/records';
import { readData, readRecord, storeData } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';
import { isOnPhone } from '@/outbox/photos';
import type { IssueFormParams } from './lodging';
import { draftId, type Entered } from '@/outbox/drafts';

/** The last step of the form: the issue goes to the server, or waits in the queue. */
export interface IssueForm {
  place: Partial<IssueFormParams>;
  entered: Entered;
  /** The issue that is edited. */
  issue?: IssueRecord;
}

/** The form as both roads take it. */
export function issueToSend({ place, entered, issue }: IssueForm): IssueToSend {
  const { id, name, email } = readRecord<UserProfile>('PROFILE') ?? {};
  const action = issue ? 'Edit_Issue' : 'Add_Issue';
  const photos = entered.arrayImage.map(({ image }) => image);
  return {
    action,
    project_id: Global.PROJECT_ID,
    issue_id: issue ? serverId(issue) : 0,
    photos,
    change: issue && {
      image_remove: entered.arrayImage_RemoveID,
      image_add: entered.arrayImage.filter(isOnPhone).map(({ image }) => image),
      image_full: photos,
      image_keep: entered.arrayImage.flatMap((photo) => (isOnPhone(photo) ? [] : (photo.id ?? []))),
    },
    data: {
      plan_id: place.plan_id ?? '',
      location_id: place.location_id ?? '',
      issue_id: entered.strIssue,
      issue_setting_id: entered.strIssue,
      position_x: place.position_x ?? '',
      position_y: place.position_y ?? '',
      comment: entered.strComment,
      os: Global.OS,
      action,
      ref_code: issue?.issue_reference ?? '',
      category_display: entered.strCategoryDisplay,
      type_display: entered.strTypeDisplay,
      issue_display: entered.strIssueDisplay,
      location_display: place.location_name,
      created_by: { id, name, email },
      category_id: entered.strCategory,
      type_id: entered.strType,
      unit_name: { plan: '', unit_name: place.unit_name ?? '' },
      location_name: place.location_name,
    },
  };
}

/** The form that a draft was sent from: the new one may have been opened for another place. */
export function draftForm(entered: Entered, issue?: IssueRecord): IssueForm {
  const { plan_id, location_id, position_x, position_y } = entered.unanswered ?? {};
  return { entered, issue, place: { plan_id, location_id, position_x: String(position_x), position_y: String(position_y) } };
}

/**
 * Whether the server has what went out of the form without an answer. When it can't be asked the user is
 * told, unless the question is asked in passing.
 */
export async function lookForIssue(form: IssueForm, screen: CallingScreen, inPassing = false): Promise<Arrival> {
  const now = asSent(issueToSend(form));
  const traces = await readTraces().catch(() => ({ ids: new Set<string>(), unanswered: [] }));
  let asked = true;
  return lookFor(form.entered.unanswered ?? now, now, traces, async (unit) => {
    // One failure is told once.
    if (!asked) return undefined;
    const outcome = await callServer<IssueRecord[]>({
      lists: 'Data',
      path: Global.GET_ISSUES,
      fields: { drawing_plan_id: unit },
      policy: inPassing ? policies.background : policies.standard,
      overlay: 'show',
      screen,
    });
    asked = outcome.ok;
    return issuesIn(outcome);
  });
}

/** Sends the form. The server keeps the photos that an edit leaves alone. */
export function sendIssue(issue: IssueToSend, screen: CallingScreen): Promise<Outcome<{ id?: Id; issue_id?: Id }>> {
  const isEdit = issue.action === 'Edit_Issue';
  const { plan_id, location_id, issue_setting_id, position_x, position_y, comment, os } = issue.data;
  return callServer({
    path: isEdit ? Global.UPDATEISSUE : Global.ADDISSUE,
    form: 'multipart',
    os: false,
    information: false,
    fields: {
      plan_id,
      location_id,
      ...(isEdit && { issue_id: issue.issue_id }),
      issue_setting_id,
      position_x,
      position_y,
      comment,
      os,
      remove: issue.change?.image_remove,
      image: newPhotos(issue).map((uri) => picturePart(uri, 'issue.jpg')),
    },
    report: 'fields',
    rules: { versions: 'always', refusal: isEdit ? 'alert' : 'alert and log' },
    overlay: 'show',
    screen,
  });
}

/** The server's id of a new issue. Its reply may be the whole record, where `issue_id` is something else. */
export const lodgedId = ({ reply }: Outcome<{ id?: Id; issue_id?: Id }>): Id | undefined =>
  reply?.Data?.id ?? reply?.Data?.issue_id;

/** Queues the form until there is a connection. */
export async function queueIssue(form: IssueForm): Promise<WriteResult> {
  const { place, entered } = form;
  const { action, issue_id, data, photos, change } = issueToSend(form);
  const origin = { draft: draftId(entered), unanswered: entered.unanswered };
  if (action === 'Edit_Issue') return editIssue_Offline(data.ref_code, issue_id, data, true, change && [change], origin);
  const lodged = {
    ...data,
    ref_code: await newQueueReference(),
    issue_status: 'Lodged',
    status_from: 'Lodged',
    created_at: getCreatedDate(),
    plan_image: place.plan_image,
  };
  return addIssue_Offline(lodged, true, photos, origin);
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
