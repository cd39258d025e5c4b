import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { readFile } from 'node:fs/promises';
import { extname, join, normalize } from 'node:path';
import type { AddressInfo } from 'node:net';
import { rewardCodeKey } from './data/rewards';
import { createWorld, type User, type World } from './world';

/**
 * The frame of the stand-in server: it reads the request envelope, checks the session token, finds
 * the endpoint and writes the reply envelope. What an endpoint does stands in its subsystem's file.
 */

export type Brand = 'tenvara' | 'lumo';

/** A file part of a multipart form. */
export interface Upload {
  name: string;
  type: string;
  content: Buffer;
}

// Endpoints read what they know of; the app's own types don't reach into the server.
// oxlint-disable-next-line typescript/no-explicit-any
export type RequestFields = Record<string, any>;

export interface Call {
  /** The members of `data`. Lists and files of a multipart form are lists here too. */
  fields: RequestFields;
  /** The signed-in user; endpoints that need no token may find none. */
  user: User;
  token: string;
  world: World;
  brand: Brand;
  /** The address under which the app reaches this server, for links in replies. */
  origin: string;
  /** Puts a message into `AppData` of a successful reply. */
  say(message: string): void;
}

export type Endpoint = (call: Call) => unknown;

/** Refuses a call: the message goes into `AppData`. */
export class Refusal extends Error {}

/** Fails a call with a `status_code`. */
export class Failure extends Error {
  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

/** What a test can ask of the next calls of an endpoint (or of all). */
export interface Fault {
  path?: string;
  /**
   * code: a `status_code` with the message; maintenance: an `error_code` of 503; expired: the session is over;
   * refuse: a refusal with the message; slow: the reply waits; drop request: the line breaks before
   * the server acts; drop reply: after it acted; unreadable: a reply that is no JSON.
   */
  kind: 'code' | 'maintenance' | 'expired' | 'refuse' | 'slow' | 'drop request' | 'drop reply' | 'unreadable';
  /** The server acts first and fails then: for 'code' and 'unreadable'. */
  late?: true;
  code?: number;
  message?: string;
  milliseconds?: number;
  /** How many calls it hits; 1 when not given. */
  times?: number;
}

export interface Endpoints {
  /** Endpoints that anyone may call. */
  open?: Record<string, Endpoint>;
  /** Endpoints that need a session. */
  session?: Record<string, Endpoint>;
  /** Endpoints that need a session and whose result is the whole reply. */
  plain?: Record<string, Endpoint>;
}

/** One received call, for tests that look at what the app sent. */
export interface Received {
  path: string;
  token: string | null;
  fields: RequestFields;
}

export interface StandIn {
  brand: Brand;
  origin: string;
  world: World;
  received: Received[];
  faults: Fault[];
  /** Overrides for the update fields of every reply. */
  versions: Record<string, string>;
  /** Overrides for settings.json. */
  settings: Record<string, unknown>;
  /** Refuses lists that are empty, as many servers do. */
  refusesEmpty: boolean;
  close(): Promise<void>;
}

const noVersions = {
  last_app_update_version_owner: '1.0.0',
  last_app_update_description_owner: '',
  last_critical_app_update_version_owner: '1.0.0',
  last_critical_app_update_description_owner: '',
};

const kinds: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.css': 'text/css',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.ico': 'image/x-icon',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
  '.pdf': 'application/pdf',
};

interface Options {
  brand: Brand;
  port?: number;
  endpoints: Endpoints[];
  /** The exported page, where this server also serves the app. */
  page?: string;
  /** Where it prints one-time codes. */
  print?: (line: string) => void;
}

export async function startStandIn({ brand, port = 0, endpoints, page, print }: Options): Promise<StandIn> {
  const open = Object.assign({}, ...endpoints.map((each) => each.open)) as Record<string, Endpoint>;
  const plain = Object.assign({}, ...endpoints.map((each) => each.plain)) as Record<string, Endpoint>;
  const session = Object.assign({}, plain, ...endpoints.map((each) => each.session)) as Record<string, Endpoint>;
  const standIn: StandIn = {
    brand,
    origin: '',
    world: createWorld(brand, print ?? (() => undefined)),
    received: [],
    faults: [],
    versions: {},
    settings: {},
    refusesEmpty: process.env.REFUSE_EMPTY === '1',
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };

  const answer = async (path: string, request: IncomingMessage, url: URL): Promise<Buffer | 'drop'> => {
    const token = url.searchParams.get('token');
    const { origin } = url;
    const fault = takeFault(standIn.faults, path);
    // A browser that is cut off while it still sends would send all of it once more.
    const fields = await readFields(request);
    if (fault?.kind === 'drop request') return 'drop';
    standIn.received.push({ path, token, fields });
    if (fault?.kind === 'slow') await new Promise((resolve) => setTimeout(resolve, fault.milliseconds ?? 1000));
    const badGateway = fault?.kind === 'unreadable' && Buffer.from('<html>Bad gateway</html>');
    if (badGateway && !fault.late) return badGateway;
    const fail = () => {
      if (fault?.kind === 'code') throw new Failure(fault.code ?? 500, fault.message ?? 'Something went wrong');
    };
    const appData = (status: string, more: object = {}) => ({ status, message: '', ...noVersions, ...standIn.versions, ...more });
    const reply = async (): Promise<object> => {
      if (!fault?.late) fail();
      if (fault?.kind === 'expired') throw new Failure(500, 'Token has expired');
      if (fault?.kind === 'refuse') throw new Refusal(fault.message ?? 'Refused');
      if (fault?.kind === 'maintenance' || (standIn.world.maintenance && path !== '/maintenance_mode/check'))
        return { AppData: appData('failed', { error_code: 503 }) };
      if (token && standIn.world.expired.has(token)) throw new Failure(500, 'Token has expired');
      const user = standIn.world.userOf(token);
      const endpoint = open[path] ?? session[path];
      if (!endpoint) throw new Failure(404, `No endpoint ${path}`);
      if (!open[path] && !user) throw new Refusal('user_not_found');
      if (user?.blocked) throw new Refusal('user_not_found');
      let message = '';
      const say = (text: string) => void (message = text);
      const { world } = standIn;
      const data = await endpoint({ fields, user: user as User, token: token ?? '', world, brand, origin, say });
      fail();
      if (standIn.refusesEmpty && isEmpty(data)) throw new Refusal(message || 'No record found.');
      return plain[path] ? (data as object) : { AppData: appData('success', { message }), Data: data };
    };
    const result = await reply().catch((error: unknown) => {
      if (error instanceof Refusal) return { AppData: appData('failed', { message: error.message }) };
      if (error instanceof Failure) return { status_code: error.code, message: error.message };
      console.error(path, error);
      return { status_code: 500, message: 'Internal server error' };
    });
    return fault?.kind === 'drop reply' ? 'drop' : badGateway || Buffer.from(toJson(result, origin));
  };

  const serveFile = async (folder: string, path: string, response: ServerResponse) => {
    const file = join(folder, normalize(join('/', decodeURIComponent(path))));
    const content: Buffer | undefined = await readFile(file).catch(() => undefined);
    response.writeHead(content ? 200 : 404, { 'Content-Type': kinds[extname(file)] ?? 'application/octet-stream' });
    response.end(content);
  };

  const handle = async (request: IncomingMessage, response: ServerResponse) => {
    // A phone reaches this server by another address than the machine itself does.
    const url = new URL(request.url ?? '/', request.headers.host ? `http://${request.headers.host}` : standIn.origin);
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*');
    // The names of these files change with their content.
    response.setHeader('Cache-Control', url.pathname.startsWith('/_expo/') ? 'max-age=31536000, immutable' : 'no-store');
    if (request.method === 'OPTIONS') return response.writeHead(204).end();
    const api = /^(?:\/dev)?\/api(\/.*)$/.exec(url.pathname);
    if (api?.[1]) {
      const reply = await answer(api[1], request, url);
      if (reply === 'drop') return breakLine(response);
      return response.writeHead(200, { 'Content-Type': 'application/json' }).end(reply);
    }
    if (url.pathname === '/speedtest.bin') return response.writeHead(200).end(Buffer.alloc(200_000));
    if (url.pathname === '/settings.json')
      return response
        .writeHead(200, { 'Content-Type': 'application/json' })
        .end(JSON.stringify(pageSettings({ ...standIn, origin: url.origin })));
    const upload = standIn.world.files.get(url.pathname);
    if (upload) return response.writeHead(200, { 'Content-Type': upload.type }).end(upload.content);
    if (url.pathname.startsWith('/support/')) return serveFile(join(__dirname, 'media'), `${url.pathname}.html`, response);
    if (url.pathname.startsWith('/media/')) return serveFile(join(__dirname, 'media'), url.pathname.slice(7), response);
    if (page) return serveFile(page, url.pathname === '/' ? 'index.html' : url.pathname, response);
    return response.writeHead(404).end();
  };

  const server: Server = createServer((request, response) => {
    handle(request, response).catch((error: unknown) => {
      console.error(error);
      response.destroy();
    });
  });
  await new Promise<void>((resolve, reject) => {
    server.on('error', reject);
    server.listen(port, resolve);
  });
  standIn.origin = `http://localhost:${(server.address() as AddressInfo).port}`;
  return standIn;
}

/** The settings of a page that this server stands behind: its own addresses, under its brand. */
export function pageSettings({ brand, origin, settings }: Pick<StandIn, 'brand' | 'origin' | 'settings'>): object {
  const servers = { live: `${origin}/api`, development: `${origin}/dev/api` };
  return {
    displayName: brand,
    testPhone: true,
    servers: { tenvara: servers, lumo: servers },
    speedTestFile: `${origin}/speedtest.bin`,
    helpHost: origin,
    publicHolidays: `${origin}/holidays`,
    medicalPage: `${origin}/media/medical/index.html`,
    surveyPage: `${origin}/media/rewards/survey.html`,
    surveyThanksPage: `${origin}/media/rewards/survey-thanks.html`,
    rewardCodeKey,
    ...settings,
  };
}

/** The sample data names its files without the server's address, as in "/media/people/owner.jpg". */
export function toJson(value: object, origin: string): string {
  return JSON.stringify(value, (_, member: unknown) =>
    typeof member === 'string' && member.startsWith('/media/') ? origin + member : member,
  );
}

/** An empty list, or a record of nothing but such lists. */
function isEmpty(data: unknown): boolean {
  if (Array.isArray(data)) return !data.length;
  const members = typeof data === 'object' && data ? Object.values(data) : [];
  return members.length > 0 && members.every((member) => Array.isArray(member) && !member.length);
}

/**
 * Breaks the line in the middle of a reply. A line that broke before any reply would make a browser
 * send the request once more by itself.
 */
function breakLine(response: ServerResponse): void {
  response.writeHead(200, { 'Content-Type': 'application/json', 'Content-Length': 1000 });
  response.write('{', () => response.destroy());
}

function takeFault(faults: Fault[], path: string): Fault | undefined {
  const fault = faults.find((each) => !each.path || each.path === path);
  if (fault) {
    fault.times = (fault.times ?? 1) - 1;
    if (fault.times <= 0) faults.splice(faults.indexOf(fault), 1);
  }
  return fault;
}

async function readFields(request: IncomingMessage): Promise<RequestFields> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const body = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  if (!type.startsWith('multipart/')) {
    const record = JSON.parse(body.toString() || '{}') as RequestFields;
    return (record.data as RequestFields | undefined) ?? record;
  }
  const form = await new Response(body, { headers: { 'Content-Type': type } }).formData();
  const fields: RequestFields = {};
  for (const [name, value] of form as unknown as Iterable<[string, string | File]>) {
    const keys = [...name.matchAll(/\[([^\]]*)\]/g)].map((match) => match[1] ?? '');
    const last = keys.pop() ?? name;
    const holder = keys.reduce<RequestFields>((record, key) => (record[key] ??= {}) as RequestFields, fields);
    holder[last] =
      typeof value === 'string'
        ? value
        : ({ name: value.name, type: value.type, content: Buffer.from(await value.arrayBuffer()) } satisfies Upload);
  }
  for (const [name, value] of Object.entries(fields)) fields[name] = withLists(value);
  return fields;
}

/** Members numbered from 0 on are a list; others, such as those numbered by ids, stay a record. */
function withLists(value: unknown): unknown {
  if (typeof value !== 'object' || !value || Buffer.isBuffer((value as Upload).content)) return value;
  const members = Object.entries(value).map(([key, member]) => [key, withLists(member)] as const);
  return members.every(([key], index) => key === String(index))
    ? members.map(([, member]) => member)
    : Object.fromEntries(members);
}
