import { Global } from '@/core/Global';
import type { ServerCall } from '@/core/server/call';
import { getDeviceInfo, picturePart } from '@/core/server/request';
import type { IssueToSend } from './lostAnswers';

/** The photos are given as they lie now. The queue calls an edit's photos otherwise than the form, and wants short replies. */
export function requestFor({ action, issue_id, data, change }: IssueToSend, paths: string[], isQueued: boolean): ServerCall {
  const photos = (name: string) => paths.map((uri) => picturePart(uri, name));
  const brief = isQueued && { full_response: 'false' };
  if (action === 'Add_Info') {
    const image = paths.length ? photos('AddInfo.jpg') : undefined;
    const fields = { issue_id: String(issue_id), remarks: data.remarks ?? '', ...brief, image };
    return { path: Global.ADDINFO, form: image ? 'multipart' : 'json', fields };
  }
  const isEdit = action === 'Edit_Issue';
  const path = isEdit ? Global.UPDATEISSUE : Global.ADDISSUE;
  const { plan_id, location_id, issue_setting_id, position_x, position_y, comment, os } = data;
  const fields = {
    plan_id,
    location_id,
    ...(isEdit && { issue_id: String(issue_id) }),
    issue_setting_id,
    position_x,
    position_y,
    comment,
    os,
    ...brief,
  };
  if (isEdit && !change) return { path, fields };
  return {
    path,
    form: 'multipart',
    os: false,
    information: false,
    fields: {
      ...fields,
      ...(isQueued && !isEdit && { information: getDeviceInfo() }),
      remove: change?.image_remove,
      [isQueued && isEdit ? 'new' : 'image']: photos('issue.jpg'),
    },
  };
}
