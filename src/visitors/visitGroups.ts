import { groupByDay, type Group } from '@/core/helpers/groups';
import type { VisitRecord } from './records';

const dateOf = ({ expected_arrival_date }: VisitRecord) => expected_arrival_date;

/** The next day first. */
export const processUpcoming = (visits: VisitRecord[]): Group<VisitRecord>[] =>
  groupByDay(visits, { dateOf, latestFirst: false });

/** The last day first, and within a day the visit that the server names last. */
export const processHistory = (visits: VisitRecord[]): Group<VisitRecord>[] =>
  groupByDay(visits.slice().reverse(), { dateOf, latestFirst: true });
