import {
  distrustKept,
  encryptData,
  getData,
  getData_Decrypt,
  readData,
  readRecord,
  removeData,
  storeData,
  storeData_Encrypt,
} from '../store';

test.each([1, 20_000])('enciphered entries read back, and damaged ones read as missing (%i times)', async (times) => {
  const text = '{"name":"Aïsha 👋"}'.repeat(times);
  storeData_Encrypt('PROFILE', text);
  const value = readData('PROFILE');
  expect(getData_Decrypt('PROFILE', value)).toBe(text);
  expect(await getData('PROFILE', true)).toBe(text);
  storeData_Encrypt('PROFILE', text);
  // Enciphering takes a phone long, and gives another value each time.
  expect(readData('PROFILE')).toBe(value);
  expect(encryptData('PROFILE', 'a')).not.toBe(encryptData('PROFILE', 'a'));

  storeData('PROFILE', value.slice(0, -8));
  expect(await getData('PROFILE', true)).toBe('');
  storeData('PROFILE', 'plain text');
  expect(await getData('PROFILE', true)).toBe('');
  storeData_Encrypt('PROFILE', text);
  removeData('PROFILE');
  expect(await getData('PROFILE', true)).toBe('');
});

test('a value that was written under another key never reads as a text', () => {
  const text = 'x'.repeat(100);
  const read = Array.from({ length: 2000 }, () => getData_Decrypt('TOKEN', encryptData('PROFILE', text)));
  expect(read.filter(Boolean)).toEqual([]);
});

test('values written by other tools for the same form are read', () => {
  // printf 'hello' | openssl enc -aes-256-cbc -md md5 -base64 -A -pass pass:NEKOT
  storeData('TOKEN', 'U2FsdGVkX19p1wzo5cf/vG+glB8W2JLH+NM3iEQ+R5Q=');
  expect(readData('TOKEN', true)).toBe('hello');
});

test('what a page could not be drawn from counts as missing until it is written anew', () => {
  const write = () => storeData_Encrypt('PLAN_UNIT_7', '{"id":7}');
  write();
  expect(readRecord('PLAN_UNIT_7')).toEqual({ id: 7 });
  distrustKept();
  expect(readRecord('PLAN_UNIT_7')).toBeUndefined();
  write();
  expect(readRecord('PLAN_UNIT_7')).toEqual({ id: 7 });
});
