import { Global } from '@/core/Global';
import { formatDate } from '@/core/helpers/dates';
import type { Signature } from '@/kit';
import { getAuditIcon } from '@/kit/issueStatuses';
import { asList, sameId, type Id, type IssueRecord } from '@/core/records';
import type { Screen } from '@/core/Screen';
import { picturePart } from '@/core/server/request';
import { fetchData, keepData, keptData } from '@/core/unit/data';
import { safeFileName } from '@/platform/fileNames';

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

/** The server knows an issue by its id: without one nothing can be decided of it. */
export const canDecide = ({ id }: PoaIssue): boolean => !!id && String(id) !== '0';

export const isDecided = ({ submit_action }: PoaIssue): boolean => !!submit_action;

/** Those issues of a sign-off that a list holds, too. */
export const among = (list: IssueRecord[], issues: PoaIssue[]): PoaIssue[] =>
  issues.filter(({ id }) => list.some((issue) => sameId(issue.id, id)));

/** Whether the unit's issues have become what was decided of them: accepted ones are closed, and rejected ones aren't. */
export const showsAnswers = (present: IssueRecord[], issues: PoaIssue[]): boolean =>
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
    signature_owner_datetime: formatDate(signature.signedAt, 'YYYY-MM-DD HH:mm:ss'),
    signature_owner: picturePart(signature.uri, `${safeFileName(`Owner_Submmited_By_${name}`)}.jpg`),
  };
}

/** The issues of a unit that wait for their owner. */
export const fetchWaiting = (screen: Screen, drawing_plan_id: Id, overlay: 'show' | 'while reading') =>
  screen.call<IssueRecord[]>({
    lists: 'Data',
    path: Global.GET_POA_ISSUE,
    fields: { drawing_plan_id },
    information: false,
    report: 'fields',
    rules: { refusal: 'empty' },
    overlay,
  });

/** How many of a unit still wait. The home and the unit's dashboard begin with what the phone keeps. */
export function noteWaiting(plan_id: Id, poa_count: number): void {
  const kept = keptData('dashboard', plan_id);
  if (kept) keepData('dashboard', plan_id, { ...kept, poa_count });
}

/** Whether the server has the sign-off: its issues show the answers. Nothing when that couldn't be asked, which was said. */
async function isSignedOff(screen: Screen, plan_id: Id, issues: PoaIssue[]): Promise<boolean | undefined> {
  const waiting = await fetchWaiting(screen, plan_id, 'show');
  if (!waiting.ok) return undefined;
  if (among(asList(waiting.data), issues).length) return false;
  const present = await fetchData('issues', plan_id, { screen, rules: { refusal: 'empty' }, overlay: 'show' });
  return present.ok ? showsAnswers(asList(present.data), issues) : undefined;
}

/** Sends a sign-off. `signed` is what the server has by then, which an earlier try may have brought; `refusal` is why it took none. */
export async function sendSignOff(
  screen: Screen,
  issues: PoaIssue[],
  signOff: SignOff,
): Promise<{ signed?: PoaIssue[]; refusal?: string }> {
  const { plan_id, name, signature } = signOff;
  let signed = issues;
  let refusal: string | undefined;
  const send = async () => {
    const outcome = await screen.call({
      path: Global.OWNER_ACCEPTANCE_SIGNOFF,
      form: 'multipart',
      fields: signOffFields(issues, signOff),
      information: false,
      report: 'fields',
      rules: { refusal: 'silent' },
      overlay: 'show',
    });
    if (!outcome.ok && outcome.why === 'refused') refusal = outcome.message;
    return outcome;
  };
  const hasArrived = async (sent: { issues: PoaIssue[] }) => {
    // Other issues are another sign-off, whatever became of that one.
    if (!among(issues, sent.issues).length) return false;
    const arrived = await isSignedOff(screen, plan_id, sent.issues);
    if (arrived) signed = sent.issues;
    return arrived;
  };
  const what = `sign off unit ${plan_id}`;
  const isSent = await screen.sendOnce({ what, entry: { issues, name, signature }, changed: 'stays', send, hasArrived });
  return isSent ? { signed } : { refusal };
}
