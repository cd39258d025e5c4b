import { isAllowedPassword } from '../passwordRule';

test.each([
  ['abcDEF12', true],
  ['abcdef12', false],
  ['ABCDEF12', false],
  ['abcdefGH', false],
  ['abDE1', false],
  ['abcDEF12345678901234', true],
  ['abcDEF123456789012345', false],
])('password %s: %s', (text, valid) => expect(isAllowedPassword(text)).toBe(valid));
