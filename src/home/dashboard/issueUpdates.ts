import { Global } from '@/core/Global';
import { displayStatus } from '@/kit/issueStatuses';
import { capitalizeFirstLetter, toLowerCase } from '@/core/helpers/text';
import { asList, type IssueRecord } from '@/core/records';

/** What happened to the unit's issues, in words. */

interface News {
  /** Between the project and the status. */
  phrase: string;
  status: string;
  /** Follows the status, in plain letters. */
  rest?: string;
  /** Opens the sentence. */
  before?: string;
}

const changed = ' has changed status to ';
const poa: News = { phrase: changed, status: 'Pending Owner Acceptance' };
const isVoid: News = { phrase: ' is ', status: 'Void' };

const news: Record<string, News> = {
  New: { before: 'New ', phrase: ' has been ', status: 'Created' },
  Lodged: { phrase: ' has been ', status: 'Lodged' },
  'Pending Start': { phrase: ' is ', status: 'Pending Start' },
  'Pending Access': { phrase: ' is ', status: 'Pending Access' },
  VOID: isVoid,
  VIOD: isVoid,
  'W.I.P': { phrase: changed, status: 'WIP' },
  'Not Me': { phrase: changed, status: 'Not Me' },
  Reassign: { phrase: ' needs to ', status: 'Reassign' },
  Completed: { phrase: ' is ', status: 'Completed' },
  Redo: { phrase: changed, status: 'WIP-Redo' },
  'Close Internal': { phrase: ' is ', status: displayStatus('Close Internal') },
  'Close External': { phrase: ' is ', status: 'Closed' },
  'Pending Owner Acceptance': poa,
  POA: poa,
  poa,
};

/** Nothing for a status that has no sentence. */
export function newsOf({ status_external = '' }: IssueRecord): News | undefined {
  if (status_external === 'Redo' && Global.CLIENT === 'ZEPH') return { phrase: changed, status: 'WIP (Redo)' };
  if (status_external === 'Rejected' || status_external === 'Decline')
    return { phrase: changed, status: `${capitalizeFirstLetter(toLowerCase(status_external))} `, rest: 'fixed issue' };
  return news[status_external];
}

/** The picture of an update: its own, else the first of before or after the rectification. */
export const pictureOf = ({ image, first, last }: IssueRecord): string =>
  (typeof image === 'string' && image) || asList(first)[0]?.image || asList(last)[0]?.image || '';
