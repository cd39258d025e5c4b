import { checkAllValidations, isLocalPhone } from '../signUpRules';

test.each([
  ['+60', '0123456789', true],
  ['+60', ' 123456789 ', true],
  ['+60', '12345678', false],
  ['+60', '+60123456789', false],
  ['+65', '81234567', true],
  ['+65', '812345678', false],
  ['+93', '123456789', false],
])('the phone number %s %s: %s', (code, number, valid) => expect(isLocalPhone(code, number)).toBe(valid));

test.each([
  ['abc1', false],
  ['abcd1', true],
  ['  abcd1  ', true],
  ['abcd 1', false],
  ['abcde', false],
  ['12345', false],
  ['éàü12', false],
  ['a1'.repeat(10), true],
  ['a1'.repeat(10) + 'b', false],
])('the username "%s": %s', (name, valid) => expect(checkAllValidations(name)).toBe(valid));
