/** Makes a file's name from a text of the server: no folders, no control characters, never empty. */
export function safeFileName(text: string, otherwise = 'file'): string {
  const name = text
    .split(/[/\\]/)
    .filter((part) => !/^\.*$/.test(part.trim()))
    .join(' ')
    // oxlint-disable-next-line no-control-regex
    .replace(/[\u0000-\u001f\u007f-\u009f]/g, '')
    .trim();
  return name || otherwise;
}
