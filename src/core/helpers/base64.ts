/** Bytes as text and back, by the engine's own `btoa` and `atob`: a package in JavaScript takes phones as long as a cipher. */

/** A function takes only so many arguments. */
const piece = 4096;

export function toBase64(bytes: Uint8Array): string {
  let text = '';
  for (let start = 0; start < bytes.length; start += piece) {
    // Spread, they would be copied one by one.
    const codes = bytes.subarray(start, start + piece) as unknown as number[];
    text += String.fromCharCode.apply(null, codes);
  }
  return btoa(text);
}

/** Throws when the text is none. */
export function fromBase64(base64: string): Uint8Array {
  const text = atob(base64);
  const bytes = new Uint8Array(text.length);
  for (let index = 0; index < text.length; index++) bytes[index] = text.charCodeAt(index);
  return bytes;
}
