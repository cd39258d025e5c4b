import { Global } from '@/core/Global';
import { asksTheSame, detailsOf, findMissing, initializeFormState, layOver } from '../answers';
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

test('a form is the same as long as its answers keep their places, whatever its words say', () => {
  const before = [
    field('1', 'label', { question: 'https://x.test/plan?signed=1' }),
    field('2', 'radio', { choices: 'Yes\r\nNo' }),
  ];
  const [plan, answer] = structuredClone(before) as [EformField, EformField];
  expect(asksTheSame(before, [{ ...plan, question: 'https://x.test/plan?signed=2' }, answer])).toBe(true);
  for (const now of [[field('0', 'label'), plan, answer], [plan, { ...answer, choices: 'Yes' }], [answer]])
    expect(asksTheSame(before, now)).toBe(false);
});

test('what the resident entered lies over what the server has by now, each under its own question', () => {
  const before = [field('1', 'text'), field('2', 'date'), field('3', 'text', management), field('4', 'file'), field('5', 'file')];
  const picture = (uri: string) => ({ uri, type: 'image/jpeg', name: 'a.jpg' });
  const [name, , ...others] = before as [EformField, ...EformField[]];
  const now = [field('0', 'text'), name, field('2', 'text'), ...others];
  const saved = { 1: 'old', 2: 'Tuesday', 3: 'Receipt 7', 4: 'https://x.test/a?signed=2', 5: 'https://x.test/b' };
  const entered = {
    1: 'new',
    2: '2031-01-05',
    3: '',
    4: picture('https://x.test/a?signed=1'),
    5: picture('file:///own.jpg'),
  };
  const answers = Object.entries(saved).map(([item_id, item_value]) => ({ item_id, item_value }));
  expect(layOver(entered, before, now, answers)).toMatchObject({
    0: '',
    1: 'new',
    2: 'Tuesday',
    3: 'Receipt 7',
    4: { uri: 'https://x.test/a?signed=2' },
    5: { uri: 'file:///own.jpg' },
  });
});
