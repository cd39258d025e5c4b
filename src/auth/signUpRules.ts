/** What a username has to be. */
export function usernameRules(typed: string): { label: string; met: boolean }[] {
  const name = typed.trim();
  return [
    { label: 'Between 5 to 20 characters', met: name.length >= 5 && name.length <= 20 },
    { label: 'Contain letter', met: /[a-z]/i.test(name) },
    { label: 'Contain number', met: /[0-9]/.test(name) },
    { label: 'No spacing in-between', met: !!name && !name.includes(' ') },
  ];
}

export const checkAllValidations = (typed: string): boolean => usernameRules(typed).every(({ met }) => met);

/** The public road is open to phones of Malaysia and Singapore. */
export function isLocalPhone(code: string, number: string): boolean {
  return /^(\+60\d{9,10}|\+65\d{8})$/.test(code + number.trim().replace(/^0/, ''));
}
