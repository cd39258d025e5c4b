import type { Id } from '../records';
import { write, type WriteResult } from './database';

/** The settings tree of one location, as JSON text. */
export interface LocationTree {
  location_id: Id;
  data: string;
}

/** Keeps settings trees, one for each location: all of them or none. */
export function saveLocationSettings(project_id: Id, unit_id: Id, trees: LocationTree[]): Promise<WriteResult> {
  return write(async (db) => {
    await db.exec('BEGIN');
    try {
      for (const { location_id, data } of trees) {
        const location = Number(location_id);
        const { changes } = await db.run(
          `INSERT INTO general_settings (project_id, unit_id, location_id, data)
            SELECT ?, ?, ?, ? WHERE NOT EXISTS (SELECT 1 FROM general_settings WHERE location_id = ?)`,
          [Number(project_id), Number(unit_id), location, data, location],
        );
        if (!changes) await db.run('UPDATE general_settings SET data = ? WHERE location_id = ?', [data, location]);
      }
      await db.exec('COMMIT');
    } catch (error) {
      await db.exec('ROLLBACK').catch(() => undefined);
      throw error;
    }
  });
}

export async function getLocationSettings(location_id: Id): Promise<{ data: string }[] | 'NODATA' | `FAIL:-:${string}`> {
  let rows: { data: string }[] = [];
  const result = await write(async (db) => {
    rows = await db.all('SELECT * FROM general_settings WHERE location_id = ?', [Number(location_id)]);
  });
  if (result !== 'OK') return result;
  return rows.length ? rows : 'NODATA';
}

/** A logout empties the settings trees. The queue outlives it. */
export async function deleteLogoutData(): Promise<void> {
  const result = await write((db) => db.run('DELETE FROM general_settings'));
  if (result !== 'OK') console.warn('The stored location settings were not deleted', result);
}
