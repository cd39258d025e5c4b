import { safeFileName } from '../fileName';
import { isWebAddress } from '../webAddress';

test.each([
  ['Invoice May.pdf', 'Invoice May.pdf'],
  ['Block A/Level 3.pdf', 'Block A Level 3.pdf'],
  ['../../databases/ALV.db', 'databases ALV.db'],
  ['..\\..\\\u0000a\n.pdf', 'a.pdf'],
  ['Größe 5.5 m².pdf', 'Größe 5.5 m².pdf'],
  ['/..', 'file'],
])('the file of %j is named %j', (text, name) => expect(safeFileName(text)).toBe(name));

test('only web addresses of the server are opened', () => {
  const web = ['https://example.com/a?b=1', ' HTTP://example.com'];
  const others = [
    '',
    null,
    undefined,
    'javascript:alert(1)',
    'file:///data/a',
    'tel:999',
    'intent://x',
    'https:///x',
    'example.com',
  ];
  expect([...web, ...others].filter(isWebAddress)).toEqual(web);
});
