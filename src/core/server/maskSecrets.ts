/** Takes what must not be kept out of texts that are: tokens, codes, passwords and identity numbers. */

const mask = '***';

const secretNames = /token|password|passport|nric|^(code|ic|ic_no|ic_number|id_no|api_key)$/i;

/** The name of a field, also where it is a part of a form, as data[code]. */
const fieldName = (name: string): string => name.replace(/^data\[(.*?)\].*$/, '$1');

function maskValue(name: string, value: unknown): unknown {
  if (value === null || value === undefined || value === '') return value;
  if (secretNames.test(fieldName(name))) return mask;
  if (typeof value === 'string') return maskSecrets(value);
  if (Array.isArray(value)) return value.map((element: unknown) => maskValue('', element));
  if (typeof value === 'object')
    return Object.fromEntries(Object.entries(value).map(([member, inner]) => [member, maskValue(member, inner)]));
  return value;
}

/** Masks the secrets in a text: an address with a query, or JSON at any depth, also inside other texts. */
export function maskSecrets(text: string): string {
  if (/^\s*[[{]/.test(text)) {
    try {
      return JSON.stringify(maskValue('', JSON.parse(text)));
    } catch {
      // No JSON after all.
    }
  }
  return text.replace(/([?&]([\w[\]]+)=)[^&\s"']+/g, (whole, start: string, name: string) =>
    secretNames.test(fieldName(name)) ? start + mask : whole,
  );
}
