import type { PickItem } from '@/core/dialogs';
import { asList, sameId, type Id, type IssueRecord, type MatrixCategory } from '@/core/records';
import { getLanguage, type TextKey } from '@/core/getLanguage';
import type { Choices } from '@/outbox/draftStore';

export const nothingChosen: Choices = {
  strCategory: '',
  strCategoryDisplay: '',
  strType: '',
  strTypeDisplay: '',
  strIssue: '',
  strIssueDisplay: '',
};

const item = (id?: Id, name?: string): PickItem[] => (id == null || !name ? [] : [{ value: String(id), label: name }]);

const typesOf = (tree: MatrixCategory[], category: string) => asList(tree.find(({ cat_id }) => sameId(cat_id, category))?.type);

export const categoryItems = (tree: MatrixCategory[]): PickItem[] =>
  tree.flatMap(({ cat_id, cat_name }) => item(cat_id, cat_name));

export const typeItems = (tree: MatrixCategory[], { strCategory }: Choices): PickItem[] =>
  typesOf(tree, strCategory).flatMap(({ type_id, type_name }) => item(type_id, type_name));

export const issueItems = (tree: MatrixCategory[], { strCategory, strType }: Choices): PickItem[] =>
  asList(typesOf(tree, strCategory).find(({ type_id }) => sameId(type_id, strType))?.issue).flatMap(({ issue_id, issue_name }) =>
    item(issue_id, issue_name),
  );

const labelOf = (items: PickItem[], value: string) => items.find((each) => each.value === value)?.label ?? '';

/** What is chosen once a category was picked: where it has a single type, that too. */
export function categoryChanges(tree: MatrixCategory[], choices: Choices, value: string): Choices {
  if (value === choices.strCategory) return choices;
  const chosen = { ...nothingChosen, strCategory: value, strCategoryDisplay: labelOf(categoryItems(tree), value) };
  const [only, ...more] = typeItems(tree, chosen);
  return only && !more.length ? typeChanges(tree, chosen, only.value) : chosen;
}

export function typeChanges(tree: MatrixCategory[], choices: Choices, value: string): Choices {
  if (value === choices.strType) return choices;
  const strTypeDisplay = labelOf(typeItems(tree, choices), value);
  return { ...choices, strType: value, strTypeDisplay, strIssue: '', strIssueDisplay: '' };
}

export function issueChanges(tree: MatrixCategory[], choices: Choices, value: string): Choices {
  return { ...choices, strIssue: value, strIssueDisplay: labelOf(issueItems(tree, choices), value) };
}

interface Level {
  /** Where the choice and its name are. */
  id: 'strCategory' | 'strType' | 'strIssue';
  name: 'strCategoryDisplay' | 'strTypeDisplay' | 'strIssueDisplay';
  label: () => string;
  placeholder: string;
  /** Says what has to be chosen first. */
  hint?: TextKey;
  /** Says that it is missing. */
  empty: TextKey;
  items: (tree: MatrixCategory[], choices: Choices) => PickItem[];
  choose: (tree: MatrixCategory[], choices: Choices, value: string) => Choices;
}

/** The three fields of the form, from the first choice to the last. */
export const levels: Level[] = [
  {
    id: 'strCategory',
    name: 'strCategoryDisplay',
    label: () => getLanguage('CATEGORY'),
    placeholder: '- Select Category -',
    empty: 'CATEGORY_EMPTY',
    items: categoryItems,
    choose: categoryChanges,
  },
  {
    id: 'strType',
    name: 'strTypeDisplay',
    label: () => 'Issue Type',
    placeholder: '- Select Type -',
    hint: 'SELECT_CATEGORY',
    empty: 'TYPE_EMPTY',
    items: typeItems,
    choose: typeChanges,
  },
  {
    id: 'strIssue',
    name: 'strIssueDisplay',
    label: () => getLanguage('ISSUE'),
    placeholder: '- Select Issue -',
    hint: 'SELECT_TYPE',
    empty: 'ISSUE_EMPTY',
    items: issueItems,
    choose: issueChanges,
  },
];

/** What an issue that is edited was lodged as. */
export function choicesOf({ category_id, category, type_id, type, issue_id, issue }: IssueRecord): Choices {
  return {
    strCategory: String(category_id ?? ''),
    strCategoryDisplay: category ?? '',
    strType: String(type_id ?? ''),
    strTypeDisplay: type ?? '',
    strIssue: String(issue_id ?? ''),
    strIssueDisplay: issue ?? '',
  };
}

/** Keeps of the choices what another location offers too, under the names that it has there. */
export function choicesAt(tree: MatrixCategory[], { strCategory, strType, strIssue }: Choices): Choices {
  const offers = (items: PickItem[], value: string) => items.some((each) => each.value === value);
  let kept = nothingChosen;
  if (offers(categoryItems(tree), strCategory)) kept = categoryChanges(tree, kept, strCategory);
  if (offers(typeItems(tree, kept), strType)) kept = typeChanges(tree, kept, strType);
  if (offers(issueItems(tree, kept), strIssue)) kept = issueChanges(tree, kept, strIssue);
  return kept;
}
