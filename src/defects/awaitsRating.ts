import type { IssueRecord } from '@/core/records';

/** Closed, and the owner hasn't said yet how well it was done. */
export const awaitsRating = ({ status_external, rating }: IssueRecord): boolean =>
  status_external === 'Close Internal' && rating?.question_submitted_date === '';
