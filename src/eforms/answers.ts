import { sameWords } from '@/core/helpers/text';
import { isRequired, isResidents, type Answer } from './fieldDefinition';
import { kindOf } from './FormField';
import type { EformAnswer, EformField } from './records';
import { statusCategory } from './submissionStatus';

/**
 * The answers of a form by the ids of its fields. The server knows an answer by its place among them, and
 * counts as JavaScript does: ids that are whole numbers come first, by their size, then the others as they stand.
 */
export type Answers = Record<string, Answer>;

/** A new form is filled with what is known; one that was handed in also with what the server has saved. */
export function initializeFormState(fields: EformField[], saved?: EformAnswer[]): Answers {
  const amending = saved !== undefined;
  const values = new Map(saved?.map(({ item_id, item_value }) => [String(item_id), item_value]));
  const answerOf = (field: EformField): Answer => {
    const { empty, read } = kindOf(field);
    const value = values.get(String(field.id));
    if (!amending && !isResidents(field)) return '';
    if (!values.has(String(field.id))) return empty?.(amending) ?? '';
    return read ? read(value, field) : ((value ?? '') as Answer);
  };
  return Object.fromEntries(fields.map((field) => [String(field.id), answerOf(field)]));
}

const isAnswered = (answer: Answer | undefined): boolean =>
  Array.isArray(answer) ? answer.length > 0 : !!(typeof answer === 'object' ? answer.uri : answer);

/** The first field that the resident still has to fill in. */
export const findMissing = (fields: EformField[], answers: Answers): EformField | undefined =>
  Object.keys(answers)
    .filter((id) => !isAnswered(answers[id]))
    .map((id) => fields.find((field) => String(field.id) === id))
    .find((field) => field && isResidents(field) && isRequired(field) && kindOf(field).asks?.(field));

/** Whether two sets of answers say the same, as far as they are words: the server gives a picture another address. */
export const sameAnswers = (a: Answers, b: Answers): boolean =>
  Object.keys(a).every((id) => [a[id], b[id]].some(isPicture) || sameWords(a[id] ?? '', b[id] ?? ''));

const isPicture = (answer: Answer | undefined): boolean => typeof answer === 'object' && !Array.isArray(answer);

/** The answers that still have their question, after a form has changed. */
export const carryOver = (answers: Answers, before: EformField[], now: EformField[]): Answers => {
  const isSame = (field: EformField) => before.some((each) => asksTheSame([each], [field]));
  const ids = new Set(now.filter(isSame).map(({ id }) => String(id)));
  return Object.fromEntries(Object.entries(answers).filter(([id]) => ids.has(id)));
};

/** Whether a form has kept its questions. The server knows answers by their places alone. */
export const asksTheSame = (before: EformField[], now: EformField[]): boolean => {
  const asked = ({ id, type, question, choices }: EformField) => [String(id), type, question, choices];
  return sameWords(before.map(asked), now.map(asked));
};

/** The answers as the server takes them, each in its place. A picture that isn't there is the text of its empty record. */
export const detailsOf = (answers: Answers): (Answer | string)[] =>
  Object.values(answers).map((answer) =>
    typeof answer === 'object' && !Array.isArray(answer) && !answer.uri ? JSON.stringify(answer) : answer,
  );

/** Some fields of the management show only while a submission is in their hands. */
export const isAsked = ({ rules }: EformField, category: string | undefined): boolean =>
  rules !== 'appear_only_in_edit_page' || !!statusCategory(category).showsEditPageFields;
