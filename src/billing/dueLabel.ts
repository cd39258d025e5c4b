import { instant } from '@/core/helpers/dates';

const day = 86_400_000;

/** How far a bill is from the moment when it falls due, in begun days. */
export function dueLabel(due_date: string | undefined, now = Date.now()): string {
  const days = Math.ceil((instant(due_date) - now) / day);
  if (Number.isNaN(days)) return '';
  if (days > 0) return `Due in ${days} day(s)`;
  return days < 0 ? `Overdue by ${-days} day(s)` : 'Due today';
}
