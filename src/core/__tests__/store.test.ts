import { encryptData, getData, getData_Decrypt, readData, removeData, storeData, storeData_Encrypt } from '../store';

test('enciphered entries read back, and damaged ones read as missing', async () => {
  storeData_Encrypt('PROFILE', '{"name":"Aïsha 👋"}');
  expect(await getData('PROFILE', true)).toBe('{"name":"Aïsha 👋"}');
  expect(encryptData('PROFILE', 'a')).not.toBe(encryptData('PROFILE', 'a'));

  storeData('PROFILE', readData('PROFILE').slice(0, -8));
  expect(await getData('PROFILE', true)).toBe('');
  storeData('PROFILE', 'plain text');
  expect(await getData('PROFILE', true)).toBe('');
  removeData('PROFILE');
  expect(await getData('PROFILE')).toBe('');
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
