import { encodeAddress, safeFileName } from '../fileNames';

test.each([
  ['Invoice May.pdf', 'Invoice May.pdf'],
  ['Block A/Level 3.pdf', 'Block A-Level 3.pdf'],
  ['../../databases/ALV.db', 'databases-ALV.db'],
  ['..\\..\\\u0000a\n.pdf', 'a.pdf'],
  ['Unit 5: "B" <2>', 'Unit 5 B 2'],
  ['Lot #7, 50%', 'Lot 7, 50'],
  ['Ali [Grab]', 'Ali Grab'],
  ['Größe 5.5 m².pdf', 'Größe 5.5 m².pdf'],
  ['/..', 'file'],
])('the file of %j is named %j', (text, name) => expect(safeFileName(text)).toBe(name));

test.each([
  ['https://a.my/Type A.png?v=1#top', 'https://a.my/Type%20A.png?v=1#top'],
  [' Https://a.my/Rules.pdf ', 'https://a.my/Rules.pdf'],
  ['https://a.my/Type%20A 100%.png', 'https://a.my/Type%20A%20100%25.png'],
])('%s is asked for as %s', (address, encoded) => expect(encodeAddress(address)).toBe(encoded));
