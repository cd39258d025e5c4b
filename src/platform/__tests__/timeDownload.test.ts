import { timeDownload } from '../timeDownload';

test('a download that breaks on the way is no quick one', async () => {
  const body = new ReadableStream({ pull: (stream) => stream.error(new Error('The line broke')) });
  // As Android answers: the buffer holds what had come by then.
  globalThis.fetch = async () => ({ ok: true, body, arrayBuffer: async () => new ArrayBuffer(9) }) as Response;
  await expect(timeDownload('https://example.com/file', 1000)).rejects.toThrow('The line broke');
});

test('a download of which the phone says no more ends at the limit', async () => {
  const body = new ReadableStream({ pull: () => new Promise(() => undefined) });
  globalThis.fetch = async () => ({ ok: true, body }) as Response;
  expect(await timeDownload('https://example.com/file', 50)).toBe(0.05);
});
