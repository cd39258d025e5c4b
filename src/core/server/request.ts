import type { ServerCall } from './call';
import { appendFile, send, type FilePart } from '@/platform/http';
import { onReachability } from '@/platform/reachability';
import { Global } from '../Global';
import { recordRequest } from './requestLog';
import { patienceFor, timeoutPromise } from './timeout';

/** The one primitive through which every server call goes out. */

export interface RequestOptions {
  method?: string;
  headers?: Record<string, string>;
  body?: string | FormData;
  /** The size of the files in a form, in bytes. */
  fileBytes?: number;
  /** Set for what only reads. It fails with `LineLost` as soon as the connection is lost: nobody waits for an answer that can't come. */
  endsWithLine?: boolean;
}

export class LineLost extends Error {}

/** A reply that has arrived whole. */
export interface ServerReply {
  status: number;
  text: string;
  /** Fails when the text is no JSON. */
  json(): unknown;
}

/** Adds the device's id to the body: as a form part, or as a member of the record `data`. */
function withDevice(body: string | FormData): string | FormData {
  if (typeof body !== 'string') {
    body.append('data[imei]', Global.IMEI);
    return body;
  }
  const record = JSON.parse(body) as { data?: unknown } | null;
  const data = record?.data;
  if (typeof data !== 'object' || !data || Array.isArray(data)) return body;
  return JSON.stringify({ ...record, data: { ...data, imei: Global.IMEI } });
}

async function exchange(address: string, options: RequestInit): Promise<ServerReply> {
  const response = await send(address, options);
  const text = await response.text();
  return { status: response.status, text, json: () => JSON.parse(text) as unknown };
}

/** What ends each request that changes nothing and has no answer yet, and its address. */
const reads = new Map<() => void, string>();

const untilLineLost = <T>(answer: Promise<T>, address: string): Promise<T> =>
  new Promise((resolve, reject) => {
    const end = () => reject(new LineLost());
    reads.set(end, address);
    const release = onReachability((online) => online || end());
    answer.then(resolve, reject).finally(() => {
      release();
      reads.delete(end);
    });
  });

/** Phones send only a few requests at a time: whatever reads something else gives up its place to a call for help. */
export const makeWay = (path: string): void => reads.forEach((address, end) => address.includes(path) || end());

/** The same for a call, which on a good line has its answer before that. */
export function makeWaySoon<T>(path: string, answer: Promise<T>): Promise<T> {
  const timer = setTimeout(() => makeWay(path), 3000);
  return answer.finally(() => clearTimeout(timer));
}

/**
 * Sends a request and yields its reply, or fails after 45 seconds with "Timeout:45s", later when it carries
 * files. The limit holds for the whole reply, and what is still under way then is given up.
 */
export async function fetchTimeout(address: string, request: RequestOptions = {}): Promise<ServerReply> {
  const { fileBytes = 0, endsWithLine, ...options } = request;
  const patience = patienceFor(fileBytes);
  const body = options.body === undefined ? undefined : withDevice(options.body);
  const end = new AbortController();
  const answer = exchange(address, { ...options, body, signal: end.signal });
  const reply = timeoutPromise(
    endsWithLine ? untilLineLost(answer, address) : answer,
    patience,
    new Error(`Timeout:${Math.round(patience / 1000)}s`),
  ).catch((error: unknown) => {
    // It would keep a place among the few requests that phones send at a time.
    end.abort();
    throw error;
  });
  return Global.BLN_DEBUG ? recordRequest(address, options, reply) : reply;
}

/** Describes the device; most requests carry it as `information`. */
export function getDeviceInfo(): string {
  const { OS, IMEI, OS_VERSION, MODEL, APP_VERSION } = Global;
  return `SYS_LANGUAGE=en_MY, OS=${OS}, IMEI=${IMEI}, OS_VERSION=${OS_VERSION}, MODEL=${MODEL}, APP_VERSION=${APP_VERSION}`;
}

/** Records, lists and, in a form, files (`FilePart`) too. */
export type FieldValue = string | number | boolean | null | undefined | object;
export type Fields = Record<string, FieldValue>;

/** A picture as a form sends it. */
export const picturePart = (uri: string, name: string): FilePart => ({ uri, type: 'image/jpeg', name });

const isFile = (value: FieldValue): value is FilePart => typeof value === 'object' && value !== null && 'uri' in value;

export const withToken = (address: string, token: string): string => `${address}?token=${encodeURIComponent(token)}`;

/** Without a record the request has no body. */
export function jsonRequest(record?: unknown): RequestOptions {
  return {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-type': 'application/json' },
    body: JSON.stringify(record),
  };
}

/**
 * A form whose parts are named after the fields: data[os], data[image][0]. They stand in their order, and absent values
 * get no part. The phone and the browser write the header themselves, with the boundary of the form.
 */
export async function multipartRequest(fields: Fields): Promise<RequestOptions> {
  const form = new FormData();
  let fileBytes = 0;
  const append = async (name: string, value: FieldValue): Promise<void> => {
    if (value === undefined || value === null) return;
    if (isFile(value)) {
      const bytes = await appendFile(form, name, value);
      fileBytes += bytes;
    } else if (typeof value !== 'object') form.append(name, String(value));
    else for (const [key, member] of Object.entries(value)) await append(`${name}[${key}]`, member as FieldValue);
  };
  await append('data', fields);
  return { method: 'POST', headers: { Accept: 'application/json' }, body: form, fileBytes };
}

/** Tells the server something under a session. What becomes of it is ignored. */
export function tellServer(path: string, data: Fields, token: string = Global.TOKEN): void {
  // A server that answers nothing gets a report of each failure: they would take all places from a call for help.
  const request = { ...jsonRequest({ data }), endsWithLine: path === Global.ERROR_LOG };
  fetchTimeout(withToken(Global.LINK + path, token), request).catch(() => undefined);
}

/** What goes out: the fields of the call, and what each call tells of the phone. */
export function allFields({ os = 'OS', information = true, fields }: ServerCall): Fields {
  return { ...(os && { os: Global[os] }), ...(fields as Fields), ...(information && { information: getDeviceInfo() }) };
}
