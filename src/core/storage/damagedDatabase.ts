import type { Database } from '@/platform/sqlite';
import { appDialogs } from '../dialogs';
import type { OfflineQueueRow } from './tables';
import { insertRow } from './insertRow';

/** Copies what can be read of a damaged queue, each row by itself. False when something can't. */
export async function copyRows(damaged: Database, fresh: Database): Promise<boolean> {
  const read = <T extends object>(query: string, ...values: number[]) => damaged.all<T>(query, values).catch(() => undefined);
  const newest =
    (await read<{ id: number }>("SELECT seq AS id FROM sqlite_sequence WHERE name = 'offline'")) ??
    (await read<{ id: number }>('SELECT MAX(id) AS id FROM offline'));
  let whole = !!newest;
  for (let id = 1; id <= (newest?.[0]?.id ?? 0); id++) {
    const rows = await read<OfflineQueueRow>('SELECT * FROM offline WHERE id = ?', id);
    if (rows?.[0]) await insertRow(fresh, rows[0]);
    whole &&= !!rows;
  }
  return whole;
}

export function tellDamage(whole: boolean): void {
  const rest = whole
    ? 'Everything waiting to be submitted is still there.'
    : 'Some of what waited to be submitted may be missing. Please look at Pending in your issue list.';
  appDialogs.alertDialog('Alert', `The app repaired its storage. ${rest}`);
}
