/** The first 3 and the last 3 characters of an address; between them only its at sign stays readable. */
export function maskEmail(email: string): string {
  const at = email.indexOf('@');
  const middle = Array.from({ length: Math.max(0, email.length - 6) }, (_, index) => (index + 3 === at ? '@' : '*'));
  return email.slice(0, 3) + middle.join('') + email.slice(-3);
}

/** The first 4 and the last 4 characters of a phone number. */
export function maskPhone(phone: string): string {
  return phone.slice(0, 4) + '*'.repeat(Math.max(0, phone.length - 8)) + phone.slice(-4);
}
