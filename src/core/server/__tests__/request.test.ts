import { multipartRequest } from '../request';

const mockFile = (uri: string) => ({ bytes: async () => new TextEncoder().encode(`content of ${uri}`) });
jest.mock('expo-file-system', () => ({ File: jest.fn((uri: string) => mockFile(uri)) }));

// The phone's own forms, and what its fetch makes of them before it sends them.
const { default: PhoneForm } = jest.requireActual<{ default: typeof FormData }>('react-native/Libraries/Network/FormData');
const { installFormDataPatch } = jest.requireActual<{ installFormDataPatch: (form: typeof FormData) => void }>(
  'expo/src/winter/FormData',
);
const { convertFormDataAsync } = jest.requireActual<{
  convertFormDataAsync: (form: FormData, boundary: string) => Promise<{ body: Uint8Array }>;
}>('expo/src/winter/fetch/convertFormData');

test('photos leave the phone with their content, type and name', async () => {
  installFormDataPatch(PhoneForm);
  globalThis.FormData = PhoneForm;
  const photo = (uri: string) => ({ uri, type: 'image/jpeg', name: 'issue.jpg' });
  const { body } = await multipartRequest({ comment: '', priority: undefined, remove: [7], image: [photo('a'), photo('b')] });
  const sent = new TextDecoder().decode((await convertFormDataAsync(body as FormData, 'X')).body);
  const part = (headers: string, content: string) => `--X\r\ncontent-disposition: form-data; ${headers}\r\n\r\n${content}\r\n`;
  const file = 'filename="issue.jpg"\r\ncontent-type: image/jpeg';
  expect(sent).toBe(
    [
      part('name="data[comment]"', ''),
      part('name="data[remove][0]"', '7'),
      part(`name="data[image][0]"; ${file}`, 'content of a'),
      part(`name="data[image][1]"; ${file}`, 'content of b'),
      '--X--\r\n',
    ].join(''),
  );
});
