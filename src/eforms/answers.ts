import { sameWords } from '@/core/helpers/text';
import { isWebAddress } from '@/core/helpers/webAddress';
import type { FilePart } from '@/platform/http';
import { fieldChoices, isRequired, isResidents, type Answer, type Picture } from './fieldDefinition';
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

/**
 * Whether a form has kept its fields. The server knows answers by their places alone: later ones would land under other
 * questions. Their words may change, and hold addresses that are new each time.
 */
export const asksTheSame = (before: EformField[], now: EformField[]): boolean => {
  const asked = (field: EformField) => [String(field.id), field.type, fieldChoices(field)];
  return sameWords(before.map(asked), now.map(asked));
};

/**
 * What the resident has entered, in the form as the server has it by now. What is the office's, and where a stored
 * picture lies, the server knows better; an answer whose question has changed is dropped.
 */
export function layOver(answers: Answers, before: EformField[], now: EformField[], saved?: EformAnswer[]): Answers {
  const all = initializeFormState(now, saved);
  for (const field of now) {
    const id = String(field.id);
    const answer = answers[id];
    if (answer === undefined || isOnServer(answer) || !isResidents(field)) continue;
    if (before.some((each) => asksTheSame([each], [field]))) all[id] = answer;
  }
  return all;
}

const isPicture = (answer: Answer | undefined): answer is Picture => typeof answer === 'object' && !Array.isArray(answer);

export const isOnServer = (answer: Answer | undefined): answer is FilePart => isPicture(answer) && isWebAddress(answer.uri);

/** The answers as the server takes them, each in its place. A picture that isn't there is the text of its empty record. */
export const detailsOf = (answers: Answers): (Answer | string)[] =>
  Object.values(answers).map((answer) => (isPicture(answer) && !answer.uri ? JSON.stringify(answer) : answer));

/** Some fields of the management show only while a submission is in their hands. */
export const isAsked = ({ rules }: EformField, category: string | undefined): boolean =>
  rules !== 'appear_only_in_edit_page' || !!statusCategory(category).showsEditPageFields;
