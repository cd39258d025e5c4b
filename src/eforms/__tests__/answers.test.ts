import { Global } from '@/core/Global';
import { asksTheSame, carryOver, detailsOf, findMissing, initializeFormState, sameAnswers } from '../answers';
import { convertToFileName } from '../fieldDefinition';
import type { EformField } from '../records';
import { isAmendable } from '../submissionStatus';

const field = (id: string, type: string, more: Partial<EformField> = {}): EformField => ({
  id,
  type,
  question: `Question ${id}`,
  rules: 'non_official',
  required: 'Yes',
  ...more,
});
const management = { rules: '' };

test('answers stand in the order in which the server counts them', () => {
  const form = initializeFormState([field('b7', 'text'), field('12', 'text'), field('3', 'checkbox'), field('08', 'text')]);
  expect(Object.keys(form)).toEqual(['3', '12', 'b7', '08']);
});

test('a new form holds what is known, and tells empty pictures from fields of the management', () => {
  Global.SIDEMENU_NAME = 'Nur Aisyah';
  const form = initializeFormState([
    field('a', 'auto_user_name_resident'),
    field('b', 'checkbox'),
    field('c', 'checkbox', management),
    field('d', 'file'),
    field('e', 'file', management),
    field('f', 'rating'),
  ]);
  expect(detailsOf(form)).toEqual(['Nur Aisyah', [], '', '{}', '', '']);
});

test('what the server has saved comes back as it was; what is missing or odd harms nothing', () => {
  const fields = [
    field('text', 'text'),
    field('none', 'textarea'),
    field('ticked', 'checkbox'),
    field('one', 'checkbox'),
    field('photo', 'file', { question: 'Upload your IC (front):' }),
    field('removed', 'file'),
    field('never', 'file'),
    field('signed', 'digital_signature', { question: ' Sign' }),
    field('unsigned', 'digital_signature'),
    field('new kind', 'rating'),
  ];
  const saved = {
    'new kind': { stars: 4 },
    unsigned: null,
    signed: { img: 'https://x.test/s.png' },
    removed: '',
    photo: 'https://x.test/p.jpg',
    one: 'B',
    ticked: ['B', 'A'],
    none: null,
    text: 12,
    unknown: 'x',
  };
  const form = initializeFormState(
    fields,
    Object.entries(saved).map(([item_id, item_value]) => ({ item_id, item_value })),
  );
  expect(detailsOf(form)).toEqual([
    '12',
    '',
    ['B', 'A'],
    ['B'],
    { uri: 'https://x.test/p.jpg', type: 'image/jpeg', name: 'upload_your_ic_front.jpg' },
    '',
    '{"uri":"","type":"","name":""}',
    { uri: 'https://x.test/s.png', type: 'image/jpeg', name: '_sign.jpg' },
    '',
    '{"stars":4}',
  ]);
});

test('only what the resident can fill in keeps a form from being sent', () => {
  const free: EformField[] = [
    field('1', 'text', management),
    field('2', 'text', { rules: 'appear_only_in_edit_page' }),
    field('3', 'auto_resident_id_no'),
    field('4', 'rating'),
    field('5', 'label'),
    field('6', 'radio', { choices: '' }),
    field('7', 'text', { required: 'No' }),
    field('8', 'text', { required: undefined }),
  ];
  expect(findMissing(free, initializeFormState(free))).toBeUndefined();
  expect(findMissing(free, initializeFormState(free, []))).toBeUndefined();
  for (const type of ['text', 'textarea', 'checkbox', 'radio', 'date', 'datetime', 'file', 'digital_signature']) {
    const fields = [...free, field('x', type, { choices: 'A\r\nB', required: 'yes' })];
    expect(findMissing(fields, initializeFormState(fields))?.id).toBe('x');
    expect(findMissing(fields, initializeFormState(fields, []))?.id).toBe('x');
    const answer = { checkbox: ['A'], file: { uri: 'a' }, digital_signature: { uri: 'a' } }[type] ?? 'A';
    expect(findMissing(fields, { ...initializeFormState(fields), x: answer })).toBeUndefined();
  }
});

test('the category tells whether a form can be amended, and only without one the lock', () => {
  expect(isAmendable('further_action_statuses', 1)).toBe(true);
  expect(isAmendable('further_action_complete_statuses', 0)).toBe(false);
  expect(isAmendable('a newer one', 2)).toBe(false);
  expect([undefined, '', 0, '0', 1, '1', 2].map((lock) => isAmendable('', lock))).toEqual([...Array(6).fill(false), true]);
});

test('pictures are named after their questions', () => {
  expect(['Photo of meter:', ' Photo', '???'].map(convertToFileName)).toEqual(['photo_of_meter', '_photo', '']);
});

test('an answer stays with its question when the form changes', () => {
  const before = [field('1', 'text'), field('2', 'radio', { choices: 'Yes\r\nNo' }), field('3', 'text')];
  const now = [field('4', 'text'), before[0]!, field('2', 'radio', { choices: 'Yes' }), field('3', 'date')];
  expect([asksTheSame(before, structuredClone(before)), asksTheSame(before, now)]).toEqual([true, false]);
  expect(carryOver({ 1: 'A-12', 2: 'No', 3: 'Monday' }, before, now)).toEqual({ 1: 'A-12' });
});

test.each([
  ['the same words, with other blanks', { 1: 'New tiles\r\nand a sink ', 2: ['A', 'B'] }, true],
  ['a picture that lies elsewhere now', { 1: 'New tiles and a sink', 2: ['A', 'B'], 3: { uri: 'https://x/1.jpg' } }, true],
  ['another choice', { 1: 'New tiles and a sink', 2: ['A'] }, false],
])('what was sent is recognised: %s', (_name, saved, expected) => {
  expect(sameAnswers({ 1: 'New tiles\nand a sink', 2: ['A', 'B'], 3: { uri: 'file:1.jpg' } }, saved)).toBe(expected);
});
