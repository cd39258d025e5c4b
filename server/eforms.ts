/*
 * Lists the forms, takes in what residents answer and shows it again. Submissions are kept in
 * `world.submissions`, newest at the end. Both sending and changing a form run through
 * `answersOf`, which turns places into field ids, and then `checkAnswers`, before a submission is
 * added or altered. A new submission is locked; it can be changed only while its category is
 * `further_action_statuses`, and the change itself ends that state.
 */
import { projectOf, unitOf } from './access';
import { forms, type Form, type FormField, type Submission } from './data/eforms';
import { shownTime } from './data/dates';
import { isPicture } from './defects';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';

/** Forms that residents fill in, and what became of them. */

/** So small that a list soon has several pages. */
const pageSize = 3;

function formOf({ fields }: Call): Form {
  // Ids are compared as text, so a 5 and a "5" in the request find the same form.
  const form = forms.find(({ id }) => String(id) === String(fields.eform_config_id));
  if (!form) throw new Refusal('The form was not found.');
  return form;
}

function submissionOf(call: Call): Submission {
  const submission = call.world.submissions.find(({ id }) => String(id) === String(call.fields.eform_submission_id));
  if (!submission) throw new Refusal('The submission was not found.');
  // The result is dropped, as the call is made for its check alone. Reading and changing a
  // submission both come through here.
  unitOf(call, submission.unit_id);
  return submission;
}

/** The answers come by their places: those to fields with whole numbers as ids first, then the others. */
function inOrder(fields: FormField[]): FormField[] {
  // This is the order in which JavaScript lists the keys of an object: ids "10", "b", "2", "a"
  // become "2", "10", "b", "a". An id such as "07" is not a whole number in that sense and stays
  // with the others.
  const isNumber = ({ id }: FormField) => /^(0|[1-9]\d*)$/.test(id);
  return [...fields.filter(isNumber).sort((a, b) => Number(a.id) - Number(b.id)), ...fields.filter((field) => !isNumber(field))];
}

/** What the app sent, by the ids of the fields. An empty picture comes as the text of an empty record. */
function answersOf({ fields, world }: Call, form: Form): Submission['answers'] {
  const details = (fields.details ?? {}) as Record<number, string | string[] | Upload | undefined>;
  const answers = inOrder(form.fields).map(({ id, type }, place) => {
    // A field that was not sent still gets an entry, so the stored answers have one for each field
    // of the form.
    const sent = details[place] ?? (type === 'checkbox' ? [] : '');
    if (typeof sent === 'object' && 'content' in sent) {
      if (!isPicture(sent)) throw new Refusal('The image must be a picture file.');
      return [id, world.keep(sent)] as const;
    }
    return [id, typeof sent === 'string' && sent.startsWith('{') ? '' : sent] as const;
  });
  return Object.fromEntries(answers);
}

/** Residents have to answer what is theirs; the kinds that fill themselves may stay empty. */
function checkAnswers(form: Form, answers: Submission['answers']) {
  const kinds = ['text', 'textarea', 'checkbox', 'radio', 'date', 'datetime', 'file', 'digital_signature'];
  // Empty text and an empty list both have a length of 0, so one test covers every kind. Only the
  // first missing field is named.
  const missing = form.fields.find(
    ({ id, type, required, rules }) =>
      kinds.includes(type) && required === 'Yes' && rules === 'non_official' && !answers[id]?.length,
  );
  if (missing) throw new Refusal(`The field "${missing.question}" is required.`);
}

/**
 * For ids out of stored submissions, which must still have their form; ids from a request go
 * through `formOf`, which refuses unknown ones.
 */
const formWith = (form_id: number) => forms.find(({ id }) => id === form_id)!;

/** One row of the list. */
function submissionRecord({ world }: Call, { id, form_id, status, category, applied_at, applied_by }: Submission) {
  const { name, description } = formWith(form_id);
  return {
    id,
    eform_config_id: form_id,
    form_number: `EF-${id}`,
    eform_name: name,
    eform_description: description,
    current_status: status,
    current_category_status: category,
    form_locked: category === 'further_action_statuses' ? 0 : 1,
    applied_at,
    applied_by: world.user(applied_by).name,
  };
}

export const eforms: Endpoints = {
  session: {
    '/owner/eForm/getEFormList': (call) => {
      projectOf(call, call.fields.project_id);
      // The listed id is 400 above the form's own: form 3 appears as 403, but is asked for by its
      // `eform_config_id` of 3.
      return { eforms: forms.map(({ id, name, description }) => ({ id: id + 400, eform_config_id: id, name, description })) };
    },

    '/owner/eForm/getEFormdetail': (call) => {
      const { name, description, fields } = formOf(call);
      return { eformConfig: { name, description, configuration: fields } };
    },

    '/owner/eForm/getSubmissionListV2': (call) => {
      const { fields, world } = call;
      const unit = unitOf(call, fields.drawing_plan_id);
      const start = (Number(fields.page_number) - 1) * pageSize;
      // The filter makes a new list, so `reverse` puts the newest first without turning the stored
      // order. Page 1 shows places 0 to 2, page 2 shows 3 to 5.
      return world.submissions
        .filter(({ unit_id }) => unit_id === unit.id)
        .reverse()
        .slice(start, start + pageSize)
        .map((submission) => submissionRecord(call, submission));
    },

    '/owner/eForm/getSubmissiondetail': (call) => {
      const { form_id, answers } = submissionOf(call);
      const { name, description, fields } = formWith(form_id);
      const typeOf = (id: string) => fields.find((field) => field.id === id)?.type;
      // A signature goes out wrapped as `img`, but an empty one stays as it is, so that it does
      // not look signed.
      const details = Object.entries(answers).map(([item_id, answer]) => ({
        item_id,
        item_value: typeOf(item_id) === 'digital_signature' && answer ? { img: answer } : answer,
      }));
      return { eform_submission: { eform_name: name, eform_description: description, eform_config: fields, details } };
    },

    '/owner/eForm/submitEForm': (call) => {
      const { fields, world, user } = call;
      const unit = unitOf(call, fields.drawing_plan_id);
      const form = formOf(call);
      const answers = answersOf(call, form);
      checkAnswers(form, answers);
      world.submissions.push({
        id: world.newId(),
        unit_id: unit.id,
        form_id: form.id,
        status: 'Submitted',
        category: 'lock_statuses',
        applied_at: shownTime(new Date()),
        applied_by: user.username,
        answers,
      });
      return undefined;
    },

    '/owner/eForm/updateEForm': (call) => {
      const submission = submissionOf(call);
      if (submission.category !== 'further_action_statuses') throw new Refusal('This form can no longer be changed.');
      const form = formOf(call);
      const answers = answersOf(call, form);
      checkAnswers(form, answers);
      // The new answers replace the old ones as a whole; nothing is merged. With the new category,
      // another change is refused.
      Object.assign(submission, { answers, status: 'Resubmitted', category: 'further_action_complete_statuses' });
      return undefined;
    },
  },
};
