import { dialogsHere } from '../dialogs';
import { Global } from '../Global';
import { instant } from '../helpers/dates';
import type { UnitEntry } from '../records';
import type { UnitFacts } from './chosen';

/** Whether issues can be added to a unit, or to the chosen one. If not, the user is told. */
export function mayAddIssues({ BLN_DLP }: Pick<UnitFacts, 'BLN_DLP'> = Global): boolean {
  if (!BLN_DLP) dialogsHere().alertDialog('Alert', 'You are not allowed to do this action as DLP is expired.', 'OK');
  return BLN_DLP;
}

/**
 * Whether the owner may add issues: the defect-liability period runs, or an extension that counts for
 * this owner. A unit without all of its dates and marks has no such period; one that was never extended has `null` there.
 */
export function isLiable(unit: UnitEntry, now: number): boolean {
  const { dlp_status, dlp_start_date, dlp_expiry_date, dlp_extend_date, dlp_post_end_date } = unit;
  const { owner_add_issue_dlp, owner_add_issue_post_dlp } = unit;
  const dates = [dlp_start_date, dlp_expiry_date, dlp_extend_date, dlp_post_end_date];
  if ([dlp_status, owner_add_issue_dlp, owner_add_issue_post_dlp, ...dates].includes(undefined)) return false;
  return (
    Number(dlp_status) !== 0 &&
    instant(dlp_start_date) <= now &&
    (instant(dlp_expiry_date) > now ||
      (Number(owner_add_issue_dlp) === 1 && instant(dlp_extend_date) > now) ||
      (Number(owner_add_issue_post_dlp) === 1 && instant(dlp_post_end_date) > now))
  );
}
