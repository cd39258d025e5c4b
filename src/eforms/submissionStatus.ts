import type { Id } from '@/core/records';

interface StatusCategory {
  colour?: string;
  /** The resident may change the answers. */
  amendable?: true;
  /** The fields that the management adds after the submission show. */
  showsEditPageFields?: true;
}

/** What the server's groups of statuses mean. The wording of a status means nothing. */
const categories = {
  further_action_statuses: { colour: '#3CC56E', amendable: true, showsEditPageFields: true },
  further_action_complete_statuses: { colour: '#FF5C39', showsEditPageFields: true },
  lock_statuses: { colour: '#FF5C39' },
  close_statuses: { colour: '#3CC56E', showsEditPageFields: true },
} satisfies Record<string, StatusCategory>;

export type EformStatusCategory = keyof typeof categories;

export const statusCategory = (category: string | undefined): StatusCategory =>
  categories[category as EformStatusCategory] ?? { colour: '#3CC56E' };

/** Whether the resident may change what was handed in. Without a category only the lock tells. */
export function isAmendable(category: string | undefined, lock?: Id): boolean {
  if (category) return !!statusCategory(category).amendable;
  return !['', '0', '1', 'false'].includes(String(lock ?? ''));
}
