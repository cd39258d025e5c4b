import { getCreatedDate } from '@/core/helpers/dates';
import type { WriteResult } from '@/core/storage/database';
import { draftId } from '@/outbox/draftStore';
import { addIssue_Offline, editIssue_Offline, newQueueReference } from '@/outbox/queue';
import { issueToSend, type IssueForm } from './issueToSend';

/** Queues the form until there is a connection. */
export async function queueIssue(form: IssueForm): Promise<WriteResult> {
  const { place, entered } = form;
  const { action, project_id, issue_id, data, photos, change } = issueToSend(form);
  const origin = { project_id, draft: draftId(entered), unanswered: entered.unanswered };
  if (action === 'Edit_Issue') return editIssue_Offline(data.ref_code, issue_id, data, true, change && [change], origin);
  const lodged = {
    ...data,
    ref_code: await newQueueReference(project_id),
    issue_status: 'Lodged',
    status_from: 'Lodged',
    created_at: getCreatedDate(),
    plan_image: place.plan_image,
  };
  return addIssue_Offline(lodged, true, photos, origin);
}
