/** What a new password has to be. */
export const isAllowedPassword = (password: string): boolean =>
  password.length >= 6 && password.length <= 20 && checkPassword(password);

/** Whether it mixes what it must. */
const checkPassword = (text: string): boolean => hasLowercase(text) && hasUppercase(text) && hasNumber(text);

const hasLowercase = (text: string): boolean => /[a-z]/.test(text);
const hasUppercase = (text: string): boolean => /[A-Z]/.test(text);
const hasNumber = (text: string): boolean => /[0-9]/.test(text);
