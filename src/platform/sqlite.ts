import { openDatabaseAsync } from 'expo-sqlite';
import { databaseFilesFree } from './sqliteFiles';

export type SqlValue = string | number | null;

/** What the app uses of an SQL database. Unit tests have one in memory, see src/testing/sqlite.ts. */
export interface Database {
  exec(sql: string): Promise<void>;
  run(sql: string, params?: SqlValue[]): Promise<{ changes: number }>;
  all<T extends object>(sql: string, params?: SqlValue[]): Promise<T[]>;
}

export async function openDatabase(name: string): Promise<Database> {
  await databaseFilesFree();
  const db = await openDatabaseAsync(name);
  return {
    exec: (sql) => db.execAsync(sql),
    run: (sql, params = []) => db.runAsync(sql, params),
    all: <T extends object>(sql: string, params: SqlValue[] = []) => db.getAllAsync<T>(sql, params),
  };
}
