import { openDatabase } from '@/platform/sqlite';
import { onFirstUse } from '../helpers/onFirstUse';
import type { RequestOptions, ServerReply } from './request';
import { maskSecrets } from './maskSecrets';

/** The debug request log: the last requests of debug mode, in a database of their own, without their secrets. */

export interface DebugApiLog {
  id: number;
  endpoint: string;
  /** The reply, or the message of the failure. */
  response: string;
  /** The request's body. */
  logentry: string;
  datetime: string;
}

const rowLimit = 25;

const database = onFirstUse(async () => {
  const db = await openDatabase('apilogs.db');
  await db.exec(
    'CREATE TABLE IF NOT EXISTS api_logs (id INTEGER PRIMARY KEY AUTOINCREMENT, endpoint TEXT, response TEXT, logentry TEXT, datetime TEXT)',
  );
  return db;
});

/** The body as text. A form becomes a list of its parts, files by their names. */
function bodyText(body: RequestOptions['body']): string {
  if (body === undefined || typeof body === 'string') return body ?? '';
  const parts: Record<string, unknown> = {};
  body.forEach((value: unknown, name: string) => {
    parts[name] = typeof value === 'string' ? value : { file: (value as { name?: string }).name };
  });
  return JSON.stringify(parts);
}

async function write(address: string, body: string, response: string): Promise<void> {
  try {
    const db = await database();
    const row = [maskSecrets(address), maskSecrets(response), maskSecrets(body), new Date().toISOString()];
    await db.run('INSERT INTO api_logs (endpoint, response, logentry, datetime) VALUES (?, ?, ?, ?)', row);
    await db.run('DELETE FROM api_logs WHERE id NOT IN (SELECT id FROM api_logs ORDER BY datetime DESC, id DESC LIMIT ?)', [
      rowLimit,
    ]);
  } catch (error) {
    console.warn('The request was not logged', error);
  }
}

/** Keeps a request and its outcome in the log while the reply goes on to its caller. */
export function recordRequest(address: string, options: RequestOptions, reply: Promise<ServerReply>): Promise<ServerReply> {
  const body = bodyText(options.body);
  reply.then(
    ({ text }) => write(address, body, text),
    (error: unknown) => write(address, body, error instanceof Error ? error.message : String(error)),
  );
  return reply;
}

/** The newest rows, newest first. */
export async function fetchLatestLogsFromDb(count = 10): Promise<DebugApiLog[]> {
  try {
    return await (await database()).all<DebugApiLog>('SELECT * FROM api_logs ORDER BY datetime DESC, id DESC LIMIT ?', [count]);
  } catch (error) {
    console.warn('The request log was not read', error);
    return [];
  }
}

export async function clearDatabase(): Promise<void> {
  try {
    await (await database()).run('DELETE FROM api_logs');
  } catch (error) {
    console.warn('The request log was not cleared', error);
  }
}
