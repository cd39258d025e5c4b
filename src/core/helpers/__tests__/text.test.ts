import { capitalizeFirstLetter, checkLetter, findAndReplace, getText, isValidEmail, plainDigits, trimText } from '../text';

test('missing texts stay harmless', () => {
  expect([null, undefined, '', ' ', 0, 'x'].map(getText)).toEqual(['-', '-', '-', '-', '0', 'x']);
  expect([null, undefined, ' a b\n'].map(trimText)).toEqual(['', '', 'a b']);
  expect([null, '', 'élan vital'].map(capitalizeFirstLetter)).toEqual(['', '', 'Élan vital']);
  expect(findAndReplace('Add_Issue_$&', '_', '$& ')).toBe('Add$& Issue$& $&');
  expect(findAndReplace(undefined, '_', ' ')).toBe('');
});

test.each([
  [' a@b.c ', true],
  ['a.b', false],
  ['a@b', false],
  [undefined, false],
])('e-mail address %s: %s', (text, valid) => expect(isValidEmail(text)).toBe(valid));

test('digits of every keyboard mean the same', () => {
  expect(['+٦٠ ١٢٣٤٥٦٧٨٩', '۰۱۲۳۴۵۶۷۸۹', '０１２３４５６７８９', 'A1-٢'].map(plainDigits)).toEqual([
    '+60 123456789',
    '0123456789',
    '0123456789',
    'A1-2',
  ]);
});

test('a username needs a letter', () => {
  expect(['123', undefined, 'A12'].map(checkLetter)).toEqual([false, false, true]);
});
