import initSqlJs, { type Database as SqlJs } from 'sql.js';
import type { Database, SqlValue } from '@/platform/sqlite';

/** Databases of unit tests: in memory, one for each name, kept while the test file runs. */
const databases = new Map<string, SqlJs>();

export async function openDatabase(name: string): Promise<Database> {
  const SQL = await initSqlJs();
  if (!databases.has(name)) databases.set(name, new SQL.Database());
  const file = () => databases.get(name) as SqlJs;
  const all = <T extends object>(sql: string, params: SqlValue[] = []): T[] => {
    const statement = file().prepare(sql);
    try {
      statement.bind(params);
      const rows: T[] = [];
      while (statement.step()) rows.push(statement.getAsObject() as T);
      return rows;
    } finally {
      statement.free();
    }
  };
  return {
    exec: async (sql) => void file().exec(sql),
    run: async (sql, params = []) => {
      file().run(sql, params);
      return { changes: file().getRowsModified() };
    },
    all: async <T extends object>(sql: string, params: SqlValue[] = []) => all<T>(sql, params),
  };
}

/** Changes the bytes of a database's file. */
export async function damage(name: string, change: (file: Buffer) => void): Promise<void> {
  const SQL = await initSqlJs();
  const file = Buffer.from(databases.get(name)?.export() ?? []);
  change(file);
  databases.set(name, new SQL.Database(file));
}
