/** On a phone the databases belong to the app alone; in the browser only one tab at a time can have them. */
export const takeDatabases = async (): Promise<void> => undefined;
