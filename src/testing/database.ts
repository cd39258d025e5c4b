import initSqlJs, { type Database as SqlJs } from 'sql.js';
import type { Database, SqlValue } from '@/platform/database';

/** Databases of unit tests: in memory, one for each name, kept while the test file runs. */
const databases = new Map<string, SqlJs>();

export async function openDatabase(name: string): Promise<Database> {
  const SQL = await initSqlJs();
  const db = databases.get(name) ?? new SQL.Database();
  databases.set(name, db);
  const all = <T extends object>(sql: string, params: SqlValue[] = []): T[] => {
    const statement = db.prepare(sql);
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
    exec: async (sql) => void db.exec(sql),
    run: async (sql, params = []) => {
      db.run(sql, params);
      return { changes: db.getRowsModified() };
    },
    all: async <T extends object>(sql: string, params: SqlValue[] = []) => all<T>(sql, params),
  };
}
