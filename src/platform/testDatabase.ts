import initSqlJs from 'sql.js';
import type { Database, SqlValue } from './database';

export async function openTestDatabase(): Promise<Database> {
  const SQL = await initSqlJs();
  const db = new SQL.Database();
  const all = <T extends object>(sql: string, params: SqlValue[] = []): T[] => {
    const st = db.prepare(sql);
    try {
      st.bind(params);
      const rows: T[] = [];
      while (st.step()) rows.push(st.getAsObject() as T);
      return rows;
    } finally {
      st.free();
    }
  };
  return {
    exec: async (sql) => {
      db.exec(sql);
    },
    run: async (sql, params = []) => {
      db.run(sql, params);
      const id = all<{ id: number }>('SELECT last_insert_rowid() AS id')[0]?.id ?? 0;
      return { changes: db.getRowsModified(), lastInsertRowId: id };
    },
    all: async <T extends object>(sql: string, params: SqlValue[] = []) => all<T>(sql, params),
    transaction: async (work) => {
      db.exec('BEGIN');
      try {
        await work();
        db.exec('COMMIT');
      } catch (e) {
        db.exec('ROLLBACK');
        throw e;
      }
    },
    close: async () => db.close(),
  };
}
