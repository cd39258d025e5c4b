import type { IconName } from './Icon';
import { getLanguage, type TextKey } from '@/core/getLanguage';
import { Global } from '@/core/Global';
import { offlineStatus } from '@/core/records';

/**
 * The issue statuses, as the server names them in plain text: how each is coloured, drawn and shown.
 * A status is also recognised by its label in the language in force.
 */
interface IssueStatus {
  texts: string[];
  label?: TextKey;
  colour: string;
  icon?: IconName;
}

const redo: IssueStatus = { texts: ['Redo'], label: 'REDO', colour: '#FF4A93', icon: 'redo' };
/** One client shows work to be done again as work in progress. */
const redoAsProgress: IssueStatus = { ...redo, colour: '#F6C607', icon: 'repair' };

const statuses: IssueStatus[] = [
  { texts: ['Lodged'], label: 'LODGED', colour: '#3962FF', icon: 'flag' },
  { texts: ['New'], label: 'NEW', colour: '#F99100', icon: 'whatsNew' },
  { texts: ['Pending Start'], label: 'PENDING_START', colour: '#BD5607', icon: 'clock' },
  { texts: ['Pending Access'], colour: '#F14915', icon: 'key' },
  { texts: ['Not Me'], label: 'NOT_ME', colour: '#1C9DFF', icon: 'notMe' },
  { texts: ['Reassign'], label: 'REASSIGN', colour: '#7F7F7F', icon: 'reassign' },
  { texts: ['W.I.P', 'WIP'], label: 'WIP', colour: '#FCB739', icon: 'repair' },
  redo,
  { texts: ['Completed'], label: 'COMPLETED', colour: '#DF00D0', icon: 'success' },
  { texts: ['Close Internal'], label: 'CLOSED', colour: '#58BA63', icon: 'closed' },
  { texts: ['Pending Owner Acceptance'], colour: '#EF7215', icon: 'signature' },
  { texts: ['POA', 'poa'], colour: '#EF7215' },
  { texts: ['Close External'], colour: '#58BA63', icon: 'closed' },
  { texts: ['VOID'], label: 'VOID', colour: '#EFC089', icon: 'ban' },
  { texts: ['Rejected'], label: 'REJECTED', colour: '#FF3939', icon: 'failure' },
  { texts: ['Decline'], colour: '#FF4A93', icon: 'failure' },
  { texts: [offlineStatus], colour: Global.COLOR_OFFLINE },
  { texts: ['Action'], colour: '#FFFFFF' },
];

function find(text: string | undefined): IssueStatus | undefined {
  if (!text) return undefined;
  const status = statuses.find(({ texts, label }) => texts.includes(text) || (label && getLanguage(label) === text));
  return status === redo && Global.CLIENT === 'ZEPH' ? redoAsProgress : status;
}

export const getStatusColor = (status: string | undefined): string | undefined => find(status)?.colour;

/** The icon of a status in lists and histories. */
export const getAuditIcon = (status: string | undefined): IconName | undefined => find(status)?.icon;

/** The icon of a status in notifications: the same, so that users learn one. */
export const getNotificationIcon = getAuditIcon;

export const displayStatus = (status: string): string =>
  status === 'Close Internal' || status === getLanguage('CLOSED') ? 'Closed' : status;
