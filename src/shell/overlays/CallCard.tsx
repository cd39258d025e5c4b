/** Phones show incoming calls on a screen of their own. */
export const CallCard = (): null => null;
