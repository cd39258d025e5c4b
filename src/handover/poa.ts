import { Global } from '@/core/Global';
import { formatDate } from '@/core/helpers/dates';
import type { Signature } from '@/kit';
import { getAuditIcon } from '@/kit/issueStatuses';
import { asList, sameId, type Id, type IssueRecord } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { picturePart } from '@/core/server/request';
import { changeKept, fetchData } from '@/core/unit/data';
import { safeFileName } from '@/platform/fileNames';
import type { FilePart } from '@/platform/http';

/** Issues that were put right and wait for their owner: what is decided of each, and how it is sent. */

export interface PoaIssue extends IssueRecord {
  /** Empty while it isn't decided. */
  submit_action: '' | 'Accepted' | 'Rejected';
  /** What goes with a rejection. It stays with the issue when the decision changes. */
  submit_image: string[];
  submit_remarks: string;
}

export const undecided = (issue: IssueRecord): PoaIssue => ({
  ...issue,
  submit_action: '',
  submit_image: [],
  submit_remarks: '',
});

export const decisionOf = ({ id, submit_action, submit_image, submit_remarks }: PoaIssue) => ({
  id,
  submit_action,
  submit_image,
  submit_remarks,
});

export const mostPhotos = 2;

/** A photo may come in after others have. */
export const withPhoto =
  ({ uri }: FilePart) =>
  ({ submit_image }: PoaIssue) => ({ submit_image: [...submit_image, uri].slice(0, mostPhotos) });

/** For whom a photo is taken, should the phone close the app meanwhile. */
export const takerOf = ({ id }: PoaIssue): string => `sign-off of ${id}`;

/** The server knows an issue by its id: without one nothing can be decided of it. */
export const canDecide = ({ id }: PoaIssue): boolean => !!id && String(id) !== '0';

export const isDecided = ({ submit_action }: PoaIssue): boolean => !!submit_action;

export const isTouched = ({ submit_action, submit_image, submit_remarks }: PoaIssue): boolean =>
  !!(submit_action || submit_remarks || submit_image.length);

/** Those issues of a sign-off that a list holds, too. */
export const among = (list: IssueRecord[], issues: PoaIssue[]): PoaIssue[] =>
  issues.filter(({ id }) => list.some((issue) => sameId(issue.id, id)));

/** Whether the unit's issues have become what was decided of them: accepted ones are closed, and rejected ones aren't. */
const showsAnswers = (present: IssueRecord[], issues: PoaIssue[]): boolean =>
  issues.every(({ id, submit_action }) => {
    const status = present.find((issue) => sameId(issue.id, id))?.status_external;
    return !status || (getAuditIcon(status) === 'closed') === (submit_action === 'Accepted');
  });

interface SignOff {
  plan_id: Id;
  name: string;
  signature: Signature;
}

/** The form that signs the decided issues off. */
export function signOffFields(issues: PoaIssue[], { plan_id, name, signature }: SignOff) {
  const decided = issues.filter(isDecided);
  const rejected = decided.filter(({ submit_action }) => submit_action === 'Rejected');
  return {
    issue: Object.fromEntries(
      decided.map(({ id, submit_action, submit_remarks }) => [
        id,
        submit_action === 'Rejected' ? { status: 'reject', remarks: submit_remarks } : { status: 'accept' },
      ]),
    ),
    image: Object.fromEntries(
      rejected.map(({ id, submit_image }) => [
        id,
        submit_image.map((uri, index) => picturePart(uri, `images_${id}_${index}.jpg`)),
      ]),
    ),
    plan_id,
    signature_owner_name: name,
    signature_owner_datetime: formatDate(new Date(signature.signedAt), 'YYYY-MM-DD HH:mm:ss'),
    signature_owner: picturePart(signature.uri, `${safeFileName(`Owner_Submmited_By_${name}`)}.jpg`),
  };
}

/** Whoever is signed out hasn't an empty list. */
const rules = { refusal: 'silent', userNotFound: 'logout' } as const;

/** The issues of a unit that wait for their owner. */
export const fetchWaiting = (screen: Screen, drawing_plan_id: Id, call: Partial<ServerCall>) =>
  screen.call<IssueRecord[]>({
    lists: 'Data',
    path: Global.GET_POA_ISSUE,
    fields: { drawing_plan_id },
    information: false,
    report: 'fields',
    ...call,
    rules,
  });

/** How many of a unit still wait. The home and the unit's dashboard begin with what the phone keeps. */
export const noteWaiting = (plan_id: Id, poa_count: number): void =>
  changeKept('dashboard', plan_id, (info) => ({ ...info, poa_count }));

/** Whether the server has a sign-off: none of its issues waits any more, and they show the answers. It asks in silence. */
export async function isSignedOff(screen: Screen, plan_id: Id, issues: PoaIssue[]): Promise<boolean> {
  const call = { screen, policy: policies.background, rules };
  const [waiting, present] = await Promise.all([fetchWaiting(screen, plan_id, call), fetchData('issues', plan_id, call)]);
  if (!waiting.ok || !present.ok) return false;
  return !among(asList(waiting.data), issues).length && showsAnswers(asList(present.data), issues);
}
