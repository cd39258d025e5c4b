import { Global } from '@/core/Global';
import type { QueueAction } from '@/core/storage/tables';
import type { ServerCall } from '@/core/server/call';
import type { IssueToSend } from './lostAnswers';
import { getDeviceInfo, picturePart } from '@/core/server/request';
import type { FilePart } from '@/platform/http';

/** What goes to the server for a queued row: the same as its form would have sent. */

/** The photos are given as they lie now. */
export const rowRequest = (row: IssueToSend, photos: string[]): ServerCall => requests[row.action](row, photos);

const files = (photos: string[], name: string): FilePart[] => photos.map((uri) => picturePart(uri, name));

const requests: Record<QueueAction, (row: IssueToSend, photos: string[]) => ServerCall> = {
  Add_Issue: requestAddIssue,
  Add_Info: requestAddInfo,
  Edit_Issue: requestEditIssue,
};

const issueFields = ({ data }: IssueToSend) => ({
  plan_id: data.plan_id,
  location_id: data.location_id,
  issue_setting_id: data.issue_setting_id,
  position_x: data.position_x,
  position_y: data.position_y,
  comment: data.comment,
  os: data.os,
  full_response: 'false',
});

function requestAddIssue(row: IssueToSend, photos: string[]): ServerCall {
  return {
    path: Global.ADDISSUE,
    form: 'multipart',
    os: false,
    information: false,
    fields: { ...issueFields(row), information: getDeviceInfo(), image: files(photos, 'issue.jpg') },
  };
}

function requestAddInfo({ issue_id, data }: IssueToSend, photos: string[]): ServerCall {
  return {
    path: Global.ADDINFO,
    form: photos.length ? 'multipart' : 'json',
    fields: {
      issue_id: String(issue_id),
      remarks: data.remarks as string,
      full_response: 'false',
      image: photos.length ? files(photos, 'AddInfo.jpg') : undefined,
    },
  };
}

function requestEditIssue(row: IssueToSend, photos: string[]): ServerCall {
  const fields = { issue_id: String(row.issue_id), ...issueFields(row) };
  if (!row.change) return { path: Global.UPDATEISSUE, fields };
  return {
    path: Global.UPDATEISSUE,
    form: 'multipart',
    os: false,
    information: false,
    fields: { ...fields, remove: row.change.image_remove, new: files(photos, 'issue.jpg') },
  };
}
