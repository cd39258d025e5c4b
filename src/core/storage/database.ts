import { openDatabase, type Database, type SqlValue } from '@/platform/sqlite';
import { phoneStore } from '@/platform/keyValueStore';
import { Global } from '../Global';
import { onFirstUse } from '../helpers/onFirstUse';
import { copyRows, tellDamage } from './damagedDatabase';
import { whyNotKept } from './storageFull';

/**
 * The app's own database: the offline queue, and the settings trees of locations. Its operations run one
 * after another, each whole. When one finds the file damaged, the file is set aside, what can be read of
 * the queue goes into a new one, and the operation runs again there.
 */

/** "OK", or "FAIL:-:" and a reason that can be shown. */
export type WriteResult = 'OK' | `FAIL:-:${string}`;

const tables = {
  offline: Global.CREATE_TABLE_OFFLINE,
  general_settings: Global.CREATE_TABLE_GENERAL_SETTINGS,
};

/** Names the file in use. The first one has no entry. */
const fileInUse = 'DATABASE';
const nameInUse = () => phoneStore.get(fileInUse) ?? 'ALV.db';

class NotOpen extends Error {}

async function openWithTables(name: string): Promise<Database> {
  const db = await openDatabase(name);
  await createALVTable(db);
  return db;
}

let database = onFirstUse(() => openWithTables(nameInUse()));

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
  await inDatabase(async () => undefined).catch((error: unknown) => console.error('The database could not be opened', error));
}

let last: Promise<unknown> = Promise.resolve();

/** Runs an operation when those before it are done. It can't wait for another one: that would never begin. */
export function inDatabase<T>(work: (db: Database) => Promise<T>): Promise<T> {
  const run = async () =>
    work(
      await database().catch((cause: unknown) => {
        throw isDamage(cause) ? cause : Object.assign(new NotOpen(textOf(cause)), { cause });
      }),
    );
  const done = last.then(() =>
    run().catch(async (error: unknown) => {
      if (!isDamage(error)) throw error;
      await replaceFile();
      return run();
    }),
  );
  last = done.catch(() => undefined);
  return done;
}

const textOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

/** SQLite says so of nothing else: not of a file that is busy, nor of a full disk. */
const isDamage = (error: unknown) => /malformed|not a database/.test(textOf(error));

async function replaceFile(): Promise<void> {
  const name = `ALV-${Date.now()}.db`;
  const whole = await copyRows(await openDatabase(nameInUse()), await openWithTables(name));
  // The new file counts from here on. An app that was closed before begins once more.
  if (!phoneStore.set(fileInUse, name)) throw new Error('There is no space for the new database');
  database = onFirstUse(() => openWithTables(name));
  tellDamage(whole);
}

/** Runs a writing operation and puts its outcome into words. */
export async function write(work: (db: Database) => Promise<unknown>): Promise<WriteResult> {
  try {
    await inDatabase(work);
    return 'OK';
  } catch (error) {
    return `FAIL:-:${whyNotKept(error, error instanceof NotOpen ? 'Databse Error' : JSON.stringify(textOf(error)))}`;
  }
}

/** The rows of a read query; "ERROR:-:" and the error when it fails; none without a database. */
export async function selectTable<T extends object>(query: string, values: SqlValue[] = []): Promise<T[] | `ERROR:-:${string}`> {
  if (!query) return [];
  try {
    return await inDatabase((db) => db.all<T>(query, values));
  } catch (error) {
    return error instanceof NotOpen ? [] : `ERROR:-:${JSON.stringify(textOf(error))}`;
  }
}
