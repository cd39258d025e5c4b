import {
  closeSync,
  copyFileSync,
  existsSync,
  mkdirSync,
  openSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
  writeSync,
} from 'node:fs';
import { fileURLToPath } from 'node:url';
import type { Database, SqlJsStatic, SqlValue, Statement } from 'sql.js';
import type { Phone } from './phone';
import type { Run } from './run';

/** The classes of native objects that the app makes and uses. */

/** The base of Expo's native objects. */
export class SharedObject {
  private listeners = new Map<string, Set<(details: unknown) => void>>();
  addListener(event: string, listener: (details: unknown) => void) {
    this.listeners.set(event, (this.listeners.get(event) ?? new Set()).add(listener));
    return { remove: () => this.removeListener(event, listener) };
  }
  removeListener(event: string, listener: (details: unknown) => void) {
    this.listeners.get(event)?.delete(listener);
  }
  emit(event: string, details: unknown) {
    this.listeners.get(event)?.forEach((listener) => listener(details));
  }
  release() {}
}

/** The phone's own fetch. */
export function fetching(phone: Phone, { unlessEnded }: Run) {
  class NativeResponse extends SharedObject {
    reply!: Response;
    get status() {
      return this.reply.status;
    }
    get _rawHeaders() {
      return [...this.reply.headers];
    }
    text() {
      return unlessEnded(this.reply.text());
    }
    arrayBuffer() {
      return unlessEnded(this.reply.arrayBuffer());
    }
    /** All of it in one piece, as it comes when it was there before anybody read it. The app has an `arrayBuffer` of its own. */
    startStreaming = async () => new Uint8Array(await unlessEnded(this.reply.arrayBuffer()));
  }
  class NativeRequest extends SharedObject {
    private end = new AbortController();
    cancel = () => this.end.abort();
    constructor(private response: NativeResponse) {
      super();
    }
    async start(address: string, options: RequestInit, body: Uint8Array | null) {
      await phone.isFree;
      if (!phone.isOnline) throw new Error('The line is cut');
      const { signal } = this.end;
      this.response.reply = await unlessEnded(fetch(address, { ...options, body: body && Buffer.from(body), signal }));
    }
  }
  return { NativeRequest, NativeResponse };
}

/** Files of this machine, in the folder that stands for the phone's storage. */
export class FileSystemFile extends SharedObject {
  constructor(public uri: string) {
    super();
  }
  get path() {
    return fileURLToPath(this.uri);
  }
  get exists() {
    return existsSync(this.path);
  }
  get size() {
    return statSync(this.path).size;
  }
  validatePath() {}
  create = () => void mkdirSync(this.path, { recursive: true });
  delete = () => rmSync(this.path, { recursive: true });
  bytes = async () => new Uint8Array(readFileSync(this.path));
  copy = async (target: FileSystemFile) => copyFileSync(this.path, target.path);
  move = async (target: FileSystemFile) => {
    renameSync(this.path, target.path);
    this.uri = target.uri;
  };
}

export class FileSystemDirectory extends FileSystemFile {
  listAsRecords() {
    return readdirSync(this.path, { withFileTypes: true }).map((entry) => ({
      isDirectory: entry.isDirectory(),
      uri: `${this.uri}/${entry.name}`,
    }));
  }
}

/** Android refuses an address that is not encoded, and does nothing else until a file is there that can't be called off. */
export function downloading(phone: Phone, { unlessEnded }: Run) {
  return async (address: string, target: FileSystemFile, _options?: object, id?: string) => {
    if (phone.system === 'android' && /[\s"<>\\^`{|}]/.test(address)) throw new Error(`Illegal character in ${address}`);
    if (!phone.isOnline) throw new Error('The line is cut');
    const reply = await unlessEnded(fetch(address));
    if (!reply.ok) throw new Error(`response has status: ${reply.status}`);
    if (phone.system === 'android' && !id) phone.isFree = phone.downloads;
    await phone.downloads;
    writeFileSync(target.path, Buffer.from(await unlessEnded(reply.arrayBuffer())));
    return target.uri;
  };
}

/** A sound that the app has loaded. Android has room for 40 of them, calls included, and gets one back by `release` alone. */
export function playing({ sounds, faults }: Phone) {
  return class AudioPlayer extends SharedObject {
    private isPlaying = false;
    constructor() {
      super();
      sounds.add(this);
    }
    seekTo = async () => undefined;
    play = () => void (this.isPlaying = true);
    pause = () => void (this.isPlaying = false);
    remove() {}
    override release() {
      if (this.isPlaying) faults.push('Other apps stay silent over a sound that went while it played');
      sounds.delete(this);
    }
  };
}

type Tell = (fault: string | null, ...answer: unknown[]) => void;

/** Documents that the app shows, from the stand-in server alone. As on Android, they stand under their name before they are whole. */
export function reading(phone: Phone, { after, unlessEnded }: Run) {
  const { server, folder } = phone;
  const attempt = (tell: Tell, act: () => unknown) => {
    try {
      tell(null, act());
    } catch {
      tell('ENOENT');
    }
  };
  return {
    getConstants: { DocumentDir: folder, CacheDir: folder, LegacyDownloadDir: folder },
    stat: (path: string, tell: Tell) => attempt(tell, () => ({ size: statSync(path).size })),
    unlink: (path: string, tell: Tell) => attempt(tell, () => rmSync(path)),
    cp: (path: string, target: string, tell: Tell) => attempt(tell, () => copyFileSync(path, target)),
    async fetchBlob({ path, addAndroidDownloads }: { path?: string; addAndroidDownloads?: object }, ...values: unknown[]) {
      const address = values[2] as string;
      const tell = values.at(-1) as Tell;
      if (addAndroidDownloads && !/^https?:/.test(address)) phone.faults.push(`Android ends the app over ${address}`);
      // Android's download manager has a place of its own.
      if (addAndroidDownloads) return after(() => tell(null, 'path', '', {}), 500);
      if (!path || !address.startsWith(server.origin)) return after(() => tell('Not there'));
      const reply = await unlessEnded(fetch(address));
      const content = Buffer.from(await unlessEnded(reply.arrayBuffer()));
      const file = openSync(path, 'w');
      after(() => {
        writeSync(file, content);
        closeSync(file);
        tell(null, 'path', path, { headers: { 'Content-Length': content.length } });
      }, 500);
    },
  };
}

/** Databases that stay when the app is closed. */
export function databaseClasses(SQL: SqlJsStatic, databases: Phone['databases']) {
  class NativeDatabase extends SharedObject {
    private db: Database;
    constructor(path: string) {
      super();
      this.db = databases.get(path) ?? new SQL.Database();
      databases.set(path, this.db);
    }
    initAsync = async () => undefined;
    execAsync = async (sql: string) => void this.db.exec(sql);
    prepareAsync = async (statement: NativeStatement, sql: string) => void (statement.prepared = this.db.prepare(sql));
    getRowsModified = () => this.db.getRowsModified();
  }
  class NativeStatement extends SharedObject {
    prepared!: Statement;
    async runAsync(db: NativeDatabase, values: Record<string, SqlValue>) {
      this.prepared.bind(Object.values(values));
      const firstRowValues = this.prepared.step() ? this.prepared.get() : [];
      return { firstRowValues, changes: db.getRowsModified() };
    }
    async getAllAsync() {
      const rows: SqlValue[][] = [];
      while (this.prepared.step()) rows.push(this.prepared.get());
      return rows;
    }
    getColumnNamesAsync = async () => this.prepared.getColumnNames();
    finalizeAsync = async () => this.prepared.free();
  }
  return { NativeDatabase, NativeStatement };
}
