import { openDatabase, type Database, type SqlValue } from '@/platform/database';
import { Global } from '../Global';
import { onFirstUse } from '../helpers/onFirstUse';

/** The app's own database: the offline queue, and the settings trees of locations. */

/** "OK", or "FAIL:-:" and a reason that can be shown. */
export type WriteResult = 'OK' | `FAIL:-:${string}`;

const tables = {
  offline: Global.CREATE_TABLE_OFFLINE,
  general_settings: Global.CREATE_TABLE_GENERAL_SETTINGS,
};

export const database = onFirstUse(async () => {
  const db = await openDatabase('ALV.db');
  await createALVTable(db);
  return db;
});

async function createALVTable(db: Database): Promise<void> {
  for (const [table, statement] of Object.entries(tables)) {
    await db.exec(statement);
    await addNewColumns(db, table, statement);
  }
}

/**
 * A table outlives updates of the app. Columns that its statement has gained since the table was made
 * are added to it, and its rows stay. So a new column needs a default value or none, never NOT NULL.
 */
async function addNewColumns(db: Database, table: string, statement: string): Promise<void> {
  const present = await db.all<{ name: string }>(`PRAGMA table_info(${table})`);
  for (const [definition, name] of statement.matchAll(/^ +`(\w+)` [^,\n]+/gm))
    if (!present.some((column) => column.name === name)) await db.exec(`ALTER TABLE ${table} ADD COLUMN ${definition}`);
}

/** Opens the database at the start of the app, which goes on without it. */
export async function OpenDatabase(): Promise<void> {
  try {
    await database();
  } catch (error) {
    console.error('The database could not be opened', error);
  }
}

const reason = (error: unknown) => JSON.stringify(error instanceof Error ? error.message : String(error));

/** Runs a writing operation and puts its outcome into words. */
export async function write(work: (db: Database) => Promise<unknown>): Promise<WriteResult> {
  const db = await database().catch(() => undefined);
  if (!db) return 'FAIL:-:Databse Error';
  try {
    await work(db);
    return 'OK';
  } catch (error) {
    return `FAIL:-:${reason(error)}`;
  }
}

/** The rows of a read query; "ERROR:-:" and the error when it fails; none without a database. */
export async function selectTable<T extends object>(query: string, values: SqlValue[] = []): Promise<T[] | `ERROR:-:${string}`> {
  const db = await database().catch(() => undefined);
  if (!db || !query) return [];
  try {
    return await db.all<T>(query, values);
  } catch (error) {
    return `ERROR:-:${reason(error)}`;
  }
}
