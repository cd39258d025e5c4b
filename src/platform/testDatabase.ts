import initSqlJs, { type Database as SqlJs } from 'sql.js';
import type { Database, SqlValue } from './database';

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
      const changes = db.getRowsModified();
      return { changes, lastInsertRowId: all<{ id: number }>('SELECT last_insert_rowid() AS id')[0]?.id ?? 0 };
    },
    all: async <T extends object>(sql: string, params: SqlValue[] = []) => all<T>(sql, params),
    transaction: async (work) => {
      db.exec('BEGIN');
      try {
        await work();
        db.exec('COMMIT');
      } catch (error) {
        db.exec('ROLLBACK');
        throw error;
      }
    },
    close: async () => undefined,
  };
}
