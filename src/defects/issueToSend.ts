import type { CallingScreen } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import { askForIssues, type IssueToSend } from '@/outbox/lostAnswers';
import type { Sender } from '@/outbox/sendIssue';
import { serverId, type Id, type IssueRecord, type UserProfile } from '@/core/records';
import { readRecord } from '@/core/storage/store';
import { isOnPhone } from '@/outbox/issuePhotos';
import type { IssueFormParams } from './AddIssueScreen';
import type { EnteredIssue } from '@/outbox/draftStore';

/** The last step of the form: what it holds goes to the server in the way of all issues, or waits in the queue. */
export interface IssueForm {
  project_id: Id;
  place: Partial<IssueFormParams>;
  entered: EnteredIssue;
  /** The issue that is edited. */
  issue?: IssueRecord;
}

/** The form as both roads take it. */
export function issueToSend({ project_id, place, entered, issue }: IssueForm): IssueToSend {
  const { id, name, email } = readRecord<UserProfile>('PROFILE') ?? {};
  const action = issue ? 'Edit_Issue' : 'Add_Issue';
  const photos = entered.arrayImage.map(({ image }) => image);
  return {
    action,
    project_id,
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
export function draftForm(entered: EnteredIssue, issue?: IssueRecord): IssueForm {
  const { project_id = '', plan_id, location_id, position_x, position_y } = entered.unanswered ?? {};
  const pin = { position_x: String(position_x), position_y: String(position_y) };
  return { entered, issue, project_id, place: { plan_id, location_id, ...pin } };
}

/** How the form sends. A look in passing tells the user of no failure. */
export const formSender = (screen: CallingScreen, isEdit: boolean, inPassing: boolean): Sender => ({
  issuesOf: askForIssues({ policy: inPassing ? policies.background : policies.standard, screen }),
  call: {
    report: 'fields',
    rules: { versions: 'always', empty: 'refusal', refusal: isEdit ? 'alert' : 'alert and log' },
    screen,
  },
});
