import { asText, findAndReplace, toLowerCase } from '@/core/helpers/text';
import type { Id } from '@/core/records';

/** What the inbox shows: which of the server's notifications, and in which words. */

/** One notification. Which members it has depends on what it is about. */
export interface InboxNotification {
  id?: Id;
  type?: string;
  date_time?: string;
  message?: string;
  title?: string;
  issue_id?: Id;
  issue_reference_id?: string;
  issue_status?: { status_external?: string };
  issue_created_by?: { name?: string };
  /** Whose action it tells of. */
  push_by?: { name?: string };
  project_id?: Id;
  project_name?: string;
  /** The unit. */
  draw_plan_id?: Id;
  draw_plan_name?: string;
  appointment_id?: Id;
  invoice_number?: string;
  reference_number?: string;
}

const billing: Record<string, string> = {
  payment_received: 'Payment Received',
  payment_reminder: 'Payment Reminder',
  invoice_ready: 'Invoice Ready',
};
const others: Record<string, string> = { eot_created: 'Extension Of Time Request', issue_rating: 'Issue Rating' };
const fixed = [...Object.keys({ ...billing, ...others }), 'appointment_reminder', 'clearance_letter'];

/** News of an issue need its status and creator; whatever else is about an issue isn't listed. */
export const isListed = ({ type, issue_created_by, issue_status }: InboxNotification): boolean =>
  !!type && (fixed.includes(toLowerCase(type)) || !!(issue_created_by?.name && issue_status?.status_external));

interface Content {
  title: string;
  body: string;
}

/** Title and text of a notification. */
export function processContent(record: InboxNotification): Content {
  const { title, message } = record;
  const type = toLowerCase(record.type);
  const kind = billing[type];
  if (kind) return { title: title === '' && message ? kind : (title ?? ''), body: findAndReplace(message, '"', '') };
  if (type === 'clearance_letter' || type.includes('_reminder')) return reminder(record);
  const other = others[type];
  return other ? { title: other, body: message ?? '' } : issueNews(record);
}

const longest = 150;

function reminder({ message, project_name, draw_plan_name, issue_reference_id }: InboxNotification): Content {
  const text = asText(message);
  const title = project_name && !text.includes(asText(project_name)) ? `${project_name}: ${draw_plan_name ?? ''}` : '';
  const at = issue_reference_id ? text.indexOf(asText(issue_reference_id)) : -1;
  if (at < 0) return { title, body: text.length > longest ? `${text.slice(0, longest)}...` : text };
  // The reference stands apart from the words around it.
  const rest = findAndReplace(text.slice(at), asText(issue_reference_id), '');
  const end = rest.includes('.') ? '' : '.';
  return { title, body: `${text.slice(0, Math.max(0, at - 1))}  ${issue_reference_id} ${rest}${end}` };
}

/** What happened to an issue, by its status and the kind of the message: the first row that fits. */
const news: [status: string, type: string, title: string, body: string][] = [
  ['New', 'new_issue', 'New Issue', 'New {ref} from {project} has been created.'],
  ['', 'new_info', 'New Info', '{pusher} has added new info for {ref}.'],
  ['', 'start_fix', '', '{pusher} have started fixing {ref}.'],
  ['', 'accept_issue', 'Acceptance Issue', '{ref} (created by {creator} ) has been accepted by {pusher}.'],
  ['Lodged', '', 'Lodged', '{ref} from {project} has been Lodged.'],
  ['Pending Start', '', 'Pending Start', '{ref} from {project} is Pending Start.'],
  ['Pending Access', '', 'Pending Access', '{ref} from {project} is Pending Access.'],
  ['VOID', '', 'Void', '{ref} from {project} is Void.'],
  ['VIOD', '', 'Void', '{ref} from {project} is Void.'],
  ['W.I.P', '', 'W.I.P', '{ref} from {project} has changed status to W.I.P.'],
  ['Not Me', '', 'Not Me', '{ref} from {project} has changed status to Not Me.'],
  ['Reassign', '', 'Reassign', '{ref} from {project} needs to Reassign.'],
  ['Completed', 'completed', 'Completed', '{ref} from {project} is Completed.'],
  ['Redo', '', 'Redo', '{ref} from {project} has changed status to WIP-Redo.'],
  ['Close Internal', 'close_issue', 'Close Issue', '{ref} from {project} has changed status to Closed.'],
  ['Close Internal', 'close_internal', 'Close Internal', '{ref} from {project} is Closed.'],
  ['Close External', '', 'Close External', '{ref} from {project} is Closed.'],
  ['Rejected', '', 'Rejected', '{ref} from {project} has changed status to Rejected fixed issue.'],
  ['Decline', '', 'Decline', '{ref} from {project} has changed status to Decline fixed issue.'],
  [
    'Pending Owner Acceptance',
    '',
    'Pending Owner Acceptance',
    '{ref} from {project} has changed status to Pending Owner Acceptance.',
  ],
];

function issueNews(record: InboxNotification): Content {
  const fits = (wanted: string, is?: string) => !wanted || wanted === is;
  const [, , title, body] =
    news.find(([status, type]) => fits(status, record.issue_status?.status_external) && fits(type, record.type)) ?? [];
  const words: Record<string, string | undefined> = {
    ref: record.issue_reference_id,
    project: record.project_name,
    creator: record.issue_created_by?.name,
    pusher: record.push_by?.name || 'Somebody',
  };
  return { title: title ?? '', body: (body ?? '').replace(/\{(\w+)\}/g, (_, word: string) => words[word] ?? '') };
}
