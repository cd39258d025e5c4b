import type { Id } from '../records';
import { write, type WriteResult } from './database';

/** Keeps the settings tree of a location, one for each. */
export function saveLocationSettings(project_id: Id, unit_id: Id, location_id: Id, data: string): Promise<WriteResult> {
  const location = Number(location_id);
  return write(async (db) => {
    const { changes } = await db.run(
      `INSERT INTO general_settings (project_id, unit_id, location_id, data)
        SELECT ?, ?, ?, ? WHERE NOT EXISTS (SELECT 1 FROM general_settings WHERE location_id = ?)`,
      [Number(project_id), Number(unit_id), location, data, location],
    );
    if (!changes) await db.run('UPDATE general_settings SET data = ? WHERE location_id = ?', [data, location]);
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
