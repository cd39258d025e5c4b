import { request } from 'node:http';
import { settings } from '../../../../server/data/matrix';
import { endpoints } from '../../../../server/endpoints';
import { startStandIn, type StandIn } from '../../../../server/frame';
import type { QueuedIssueData } from '@/core/records';
import { openDatabase } from '@/testing/database';

/**
 * The whole upload, from the phone's database to the server's, over a line that fails at random. For
 * longer runs: RELIABILITY_RUNS=50 npx jest reliability. RELIABILITY_SEED repeats the first of them.
 */
const runs = Number(process.env.RELIABILITY_RUNS ?? 1);
const firstSeed = Number(process.env.RELIABILITY_SEED ?? Date.now() % 1_000_000);

const comments = Array.from({ length: 100 }, (_, number) => `Defect ${number}`);
const addIssue = '/owner/issue/addIssue';

/** Two photos for each defect, told apart by their last bytes. */
const photosOf = (comment: string) => [`${comment} a.jpg`, `${comment} b.jpg`];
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
jest.mock('@/platform/database', () => ({ openDatabase: (name: string) => mockPhone.openDatabase(name) }));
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

/** A repeatable run of chances. */
function chances(seed: number): () => number {
  let state = seed;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}

type App = typeof import('../syncEngine') &
  Pick<typeof import('@/core/Global'), 'Global'> &
  Pick<typeof import('@/core/session/session'), 'writeSession'> &
  Pick<typeof import('@/core/storage/queue'), 'addIssue_Offline' | 'newQueueReference' | 'pendingRows'> &
  Pick<typeof import('@/testing/alerts'), 'takeAlerts'>;

/** The app as it starts: nothing is left of what an earlier one had in memory. */
function openApp(server: StandIn): App {
  jest.clearAllTimers();
  jest.resetModules();
  const app = Object.assign(
    {},
    ...['../syncEngine', '@/core/Global', '@/core/session/session', '@/core/storage/queue', '@/testing/alerts'].map((name) =>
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
  const repliesLost = new Map<string, number>();
  let underWay = 0;
  let closed = false;

  let app = openApp(server);
  for (const [number, comment] of comments.entries()) {
    const data: QueuedIssueData = {
      plan_id: plan.id,
      location_id: plan.locations[number % plan.locations.length]?.id ?? 0,
      issue_setting_id: [...settings.keys()][number % settings.size] ?? '',
      position_x: number,
      position_y: number,
      comment,
      os: 'AND',
      action: 'Add_Issue',
      ref_code: await app.newQueueReference(),
    };
    photosOf(comment).forEach((photo) => mockPhone.photos.add(photo));
    expect(await app.addIssue_Offline(data, true, photosOf(comment))).toBe('OK');
  }

  const never = new Promise<Response>(() => undefined);
  mockPhone.send = async (address, options) => {
    const comment = options.body instanceof FormData ? (options.body.get('data[comment]') as string) : '';
    const fate = chance();
    const sender = app;
    const loseLine = () => Promise.reject<Response>(new TypeError('Network request failed'));
    if (fate < 0.05) return loseLine();
    if (fate < 0.1) return never;
    if (fate < 0.12) {
      app.Global.INTERNET = false;
      return loseLine();
    }
    if (fate < 0.17) server.faults.push({ path: addIssue, kind: 'refuse' });
    else if (fate < 0.18) server.faults.push({ path: addIssue, kind: 'maintenance' });
    else if (fate < 0.19) world.expire('owner');
    else if (fate < 0.2) {
      closed = true;
      return never;
    }
    underWay++;
    const text = await exchange(address, options);
    underWay--;
    if (fate < 0.9 || sender !== app) return new Response(text);

    repliesLost.set(comment, (repliesLost.get(comment) ?? 0) + 1);
    if (fate > 0.98) closed = true;
    return fate > 0.95 ? never : loseLine();
  };

  const told: string[] = [];
  const honest: string[] = [];
  let restarts = 0;
  while ((await app.pendingRows()).length && told.length < comments.length) {
    let running = true;
    app.Global.INTERNET = true;
    void app.syncEngine.startSyncData({ upload: true, done: 'All sent.' }).finally(() => (running = false));
    while (running && !closed) {
      await realTime();
      if (!underWay) await jest.advanceTimersByTimeAsync(250);
    }
    const [alert = ''] = app.takeAlerts();
    if (closed) {
      restarts++;
      app = openApp(server);
    }
    if (!app.Global.TOKEN) signIn(app, server);
    const left = (await app.pendingRows()).length;
    told.push(closed ? 'closed' : alert.startsWith('Success') ? 'all sent' : 'some left');
    honest.push(closed ? 'closed' : left ? 'some left' : 'all sent');
    closed = false;
  }
  const arrived = comments.map((comment) => {
    const copies = world.issues.slice(sampleIssues).filter(({ remarks }) => remarks === comment);
    const photos = copies.map(({ before }) => before.map(({ image }) => world.files.get(image)?.content.toString()));
    return { comment, photos, doubles: copies.length - 1, repliesLost: repliesLost.get(comment) ?? 0 };
  });
  return { told, honest, restarts, arrived };
}

const sum = (numbers: number[]) => numbers.reduce((all, one) => all + one, 0);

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
  'every queued defect arrives, and none twice but for a lost reply (seed %i)',
  async (seed) => {
    const { told, honest, restarts, arrived } = await uploadAll(server, seed);
    const lost = sum(arrived.map(({ repliesLost }) => repliesLost));
    const doubles = sum(arrived.map((defect) => defect.doubles));
    console.log(
      `Seed ${seed}: ${arrived.length} defects, ${told.length} submits, ${restarts} restarts, ${lost} replies lost, ${doubles} doubles`,
    );
    expect(told).toEqual(honest);
    for (const { comment, photos, doubles: twice, repliesLost } of arrived) {
      expect([comment, twice >= 0, twice <= repliesLost]).toEqual([comment, true, true]);
      for (const copy of photos) expect(copy).toEqual(photosOf(comment).map((photo) => contentOf(photo).toString()));
    }
    expect(mockPhone.photos.size).toBe(0);
  },
  120_000,
);
