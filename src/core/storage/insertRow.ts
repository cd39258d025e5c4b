import type { Database } from '@/platform/sqlite';
import type { OfflineQueueRow } from './tables';

export function insertRow(db: Database, row: Partial<OfflineQueueRow>) {
  const columns = Object.entries(row);
  return db.run(
    `INSERT INTO offline (${columns.map(([name]) => name).join(', ')}) VALUES (${columns.map(() => '?').join(', ')})`,
    columns.map(([, value]) => value),
  );
}
