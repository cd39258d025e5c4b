import { chances } from '@/testing/chances';
import { request } from 'node:http';
import { settings } from '../../../../server/data/matrix';
import { endpoints } from '../../../../server/endpoints';
import { startStandIn, type StandIn } from '../../../../server/frame';
import type { QueuedIssueData } from '@/outbox/queue';
import { openDatabase } from '@/testing/sqlite';

/**
 * The whole upload, from the phone's database to the server's, over a line that fails at random. For
 * longer runs: RELIABILITY_RUNS=50 npx jest reliability. RELIABILITY_SEED repeats the first of them.
 */
const runs = Number(process.env.RELIABILITY_RUNS ?? 1);
const firstSeed = Number(process.env.RELIABILITY_SEED ?? Date.now() % 1_000_000);

/** Every tenth is of one kind, on one spot and without a word: only their photos tell them apart. */
const defects = Array.from({ length: 100 }, (_, number) => {
  const alike = number % 10 === 0;
  const photos = [`${number} a.jpg`, `${number} b.jpg`];
  return { kind: alike ? 0 : number, place: alike ? 0 : number, comment: alike ? '' : `Defect ${number}`, photos };
});

/** Photos are told apart by their last bytes. */
const contentOf = (photo: string) => Buffer.concat([Buffer.from([0xff, 0xd8, 0xff]), Buffer.from(photo)]);

/** The phone beneath the app: what stands here outlives a restart. */
const mockPhone = {
  openDatabase,
  photos: new Set<string>(),
  appendPhoto: (form: FormData, field: string, { uri, type, name }: { uri: string; type: string; name: string }) => {
    const photo = new Blob([contentOf(uri)], { type });
    form.append(field, photo, name);
    return photo.size;
  },
  send: (_address: string, _options: RequestInit): Promise<Response> => Promise.reject(new Error('No line')),
};
jest.mock('@/platform/sqlite', () => ({ openDatabase: (name: string) => mockPhone.openDatabase(name) }));
jest.mock('@/platform/photoFiles', () => ({
  findPhoto: async (path: string) => (mockPhone.photos.has(path) ? path : undefined),
  removePhoto: async (path: string) => void mockPhone.photos.delete(path),
}));
jest.mock('@/platform/http', () => ({
  send: (address: string, options: RequestInit) => mockPhone.send(address, options),
  appendFile: async (...file: Parameters<typeof mockPhone.appendPhoto>) => mockPhone.appendPhoto(...file),
}));

/** Sends a request for real: the `fetch` of these tests belongs to the phone. */
async function exchange(address: string, { body }: RequestInit): Promise<string> {
  const form = new Response(body);
  const content = Buffer.from(await form.arrayBuffer());
  const headers = { 'content-type': form.headers.get('content-type') ?? '' };
  return new Promise((resolve, reject) => {
    const answer = async (reply: AsyncIterable<Buffer>) => {
      const chunks: Buffer[] = [];
      for await (const chunk of reply) chunks.push(chunk);
      resolve(Buffer.concat(chunks).toString());
    };
    request(address, { method: 'POST', headers }, (reply) => void answer(reply).catch(reject))
      .on('error', reject)
      .end(content);
  });
}

type App = typeof import('../syncEngine') &
  Pick<typeof import('@/core/Global'), 'Global'> &
  Pick<typeof import('@/core/session/session'), 'writeSession'> &
  Pick<typeof import('@/outbox/queue'), 'addIssue_Offline' | 'editIssue_Offline' | 'newQueueReference' | 'pendingRows'> &
  Pick<typeof import('@/testing/alerts'), 'takeAlerts'>;

/** The app as it starts: nothing is left of what an earlier one had in memory. */
function openApp(server: StandIn): App {
  jest.clearAllTimers();
  jest.resetModules();
  const app = Object.assign(
    {},
    ...['../syncEngine', '@/core/Global', '@/core/session/session', '@/outbox/queue', '@/testing/alerts'].map((name) =>
      jest.requireActual<object>(name),
    ),
  ) as App;
  signIn(app, server);
  return app;
}

function signIn({ Global, writeSession }: App, { origin, world }: StandIn) {
  Global.LINK = `${origin}/api`;
  const user = world.user('owner');
  writeSession({ ...world.profile(user), token: world.signIn(user) }, user.username);
}

/** Lets everything happen that needs no time on the phone's clock. */
const realTime = () => new Promise((resolve) => setImmediate(resolve));

async function uploadAll(server: StandIn, seed: number) {
  const { world } = server;
  const plan = world.plan(world.project(101).units[0]?.id ?? 0);
  const sampleIssues = world.issues.length;
  const chance = chances(seed);
  const wanted = defects.map((defect) => ({ ...defect }));
  const seen = { lost: 0, late: 0, unasked: 0, changed: 0, restarts: 0 };
  let underWay = 0;
  let closed = false;

  let app = openApp(server);
  // A new phone: the ids of an earlier server mean nothing here.
  await app.pendingRows();
  await (await openDatabase('ALV.db')).run('DELETE FROM offline');
  for (const { kind, place, comment, photos } of wanted) {
    const data: QueuedIssueData = {
      plan_id: plan.id,
      location_id: plan.locations[place % plan.locations.length]?.id ?? 0,
      issue_setting_id: [...settings.keys()][kind % settings.size] ?? '',
      position_x: place,
      position_y: place,
      comment,
      os: 'AND',
      action: 'Add_Issue',
      ref_code: await app.newQueueReference(),
    };
    photos.forEach((photo) => mockPhone.photos.add(photo));
    expect(await app.addIssue_Offline(data, true, photos)).toBe('OK');
  }

  const never = new Promise<Response>(() => undefined);
  mockPhone.send = async (address, options) => {
    const path = new URL(address).pathname.replace('/api', '');
    const isQuestion = path === '/owner/issue/getIssue';
    const fate = chance();
    const sender = app;
    const loseLine = () => Promise.reject<Response>(new TypeError('Network request failed'));
    if (isQuestion && fate < 0.25) seen.unasked++;
    if (fate < 0.05) return loseLine();
    if (fate < 0.1) return never;
    if (fate < 0.12) {
      app.Global.INTERNET = false;
      return loseLine();
    }
    if (fate < 0.17) server.faults.push({ path, kind: isQuestion ? 'code' : 'refuse' });
    else if (fate < 0.18) server.faults.push({ path, kind: 'maintenance' });
    else if (fate < 0.19) world.expire('owner');
    else if (fate < 0.2) {
      closed = true;
      return never;
    } else if (fate < 0.25) {
      if (!isQuestion) seen.late++;
      server.faults.push({ path, kind: fate < 0.225 ? 'code' : 'unreadable', late: true });
    }
    underWay++;
    const text = await exchange(address, options);
    underWay--;
    if (fate < 0.9 || sender !== app) return new Response(text);

    if (isQuestion) seen.unasked++;
    else seen.lost++;
    if (fate > 0.98) closed = true;
    return fate > 0.95 ? never : loseLine();
  };

  /** The owner thinks again of something that waits, whether or not it has been under way. */
  const changeOne = async () => {
    const rows = (await app.pendingRows()).filter(({ action, photos }) => action === 'Add_Issue' && photos.length === 2);
    const row = rows[Math.floor(chance() * rows.length)];
    const defect = wanted.find(({ photos }) => photos[0] === row?.photos[0]);
    if (!row || !defect) return;
    const [first = '', second = ''] = defect.photos;
    const third = `${first} ${++seen.changed}.jpg`;
    Object.assign(defect, { comment: `${defect.comment}, changed`, photos: [first, third] });
    mockPhone.photos.add(third);
    mockPhone.photos.delete(second);
    expect(
      await app.editIssue_Offline('', row.reference ?? '', { ...row.data, comment: defect.comment }, true, defect.photos),
    ).toBe('OK');
  };

  const told: string[] = [];
  const honest: string[] = [];
  while ((await app.pendingRows()).length && told.length < 4 * defects.length) {
    let running = true;
    app.Global.INTERNET = true;
    void app
      .syncEngine()
      .startSyncData({ upload: true, done: 'All sent.' })
      .finally(() => (running = false));
    while (running && !closed) {
      await realTime();
      if (!underWay) await jest.advanceTimersByTimeAsync(250);
    }
    const [alert = ''] = app.takeAlerts();
    if (closed) {
      seen.restarts++;
      app = openApp(server);
    }
    if (!app.Global.TOKEN) signIn(app, server);
    const left = (await app.pendingRows()).length;
    told.push(closed ? 'closed' : alert.startsWith('Success') ? 'all sent' : 'some left');
    honest.push(closed ? 'closed' : left ? 'some left' : 'all sent');
    closed = false;
    await changeOne();
    // Nobody submits again at once.
    await jest.advanceTimersByTimeAsync(4000);
  }
  const issues = world.issues.slice(sampleIssues).map(({ remarks, before }) => ({
    remarks,
    photos: before.map(({ image }) => world.files.get(image)?.content.subarray(3).toString()),
  }));
  const arrived = wanted.map(({ comment, photos }) => ({
    comment,
    photos,
    copies: issues.filter((issue) => issue.photos.includes(photos[0])),
  }));
  return { told, honest, seen, arrived };
}

let server: StandIn;
beforeEach(async () => {
  server = await startStandIn({ brand: 'tenvara', endpoints });
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
});
afterEach(async () => {
  jest.useRealTimers();
  await server.close();
});

test.each(Array.from({ length: runs }, (_, run) => firstSeed + run))(
  'every queued defect arrives as its owner left it, and twice only where the server could not be asked (seed %i)',
  async (seed) => {
    const { told, honest, seen, arrived } = await uploadAll(server, seed);
    const doubles = arrived.reduce((all, { copies }) => all + copies.length - 1, 0);
    console.log(`Seed ${seed}: ${arrived.length} defects, ${told.length} submits, ${doubles} doubles; ${JSON.stringify(seen)}`);
    expect(told).toEqual(honest);
    for (const { comment, photos, copies } of arrived) expect(copies).toContainEqual({ remarks: comment, photos });
    // A look is for all that nobody has answered: the fourth in vain may send each of them once more.
    expect(doubles).toBeLessThanOrEqual(seen.unasked > 3 ? seen.lost + seen.late : 0);
    expect(mockPhone.photos.size).toBe(0);
  },
  120_000,
);
