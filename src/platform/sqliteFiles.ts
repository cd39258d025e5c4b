/** On a phone the database files are free when the app starts. */
export const databaseFilesFree = async (): Promise<void> => undefined;
