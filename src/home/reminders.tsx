import type { NoticeRecord, RewardRecord } from '@/core/records';
import type { HomeScreen } from './HomeScreen';

/** The reminder rows of the property card, in the brand's order, and the counters of the second brand. */
export function Reminders(_props: { screen: HomeScreen }) {
  return null;
}

/** The list of pending extension-of-time requests, while `blnEOTForm` is true. */
export function EotSheet(_props: { screen: HomeScreen }) {
  return null;
}

/** The content popup, while `blnPopup` is true. */
export function ContentPopup(_props: { screen: HomeScreen }) {
  return null;
}

/** Takes the first record of this run that wants to be the popup; the announcement and reward loads offer theirs. */
export function offerPopup(
  _screen: HomeScreen,
  _record: NoticeRecord | RewardRecord,
  _from: 'client' | 'community' | 'rewards',
): void {}

/** The reminder to rate closed issues: second brand only. The issue load decides when it is due. */
export function showRateIssue(_screen: HomeScreen, _count: number): void {}
