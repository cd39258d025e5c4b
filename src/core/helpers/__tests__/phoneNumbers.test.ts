import { checkedNumber, completedNumber } from '../phoneNumbers';

test.each([
  ['0123456789', '+60123456789', '+60123456789'],
  [' 60123456789', '+60123456789', '+60123456789'],
  ['60123456789', '+60123456789', '+60123456789'],
  ['+6591234567', '+6591234567', '+6591234567'],
  ['6591234567', '+6591234567', '+6591234567'],
  ['+0123456789', undefined, '+0123456789'],
  ['012-345 6789', undefined, '+6012-345 6789'],
  ['601234567890123', undefined, '+601234567890123'],
])('"%s"', (typed, checked, completed) => {
  expect(checkedNumber(typed)).toBe(checked);
  expect(completedNumber(typed)).toBe(completed);
});
