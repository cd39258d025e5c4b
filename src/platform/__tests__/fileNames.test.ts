import { safeFileName } from '../fileNames';

test.each([
  ['Invoice May.pdf', 'Invoice May.pdf'],
  ['Block A/Level 3.pdf', 'Block A-Level 3.pdf'],
  ['../../databases/ALV.db', 'databases-ALV.db'],
  ['..\\..\\\u0000a\n.pdf', 'a.pdf'],
  ['Unit 5: "B" <2>', 'Unit 5 B 2'],
  ['Größe 5.5 m².pdf', 'Größe 5.5 m².pdf'],
  ['/..', 'file'],
])('the file of %j is named %j', (text, name) => expect(safeFileName(text)).toBe(name));
