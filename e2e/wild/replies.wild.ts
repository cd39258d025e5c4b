import type { ConsoleMessage, Page } from '@playwright/test';
import { App, brands, expect, test } from '../app';
import { chances } from '../../src/testing/chances';
import { aim, look, placesOf, stayInside, type View } from './look';

/**
 * Replies whose fields are not what they should be, and a user who opens everything. A change hits a field of an
 * endpoint for a whole round, in all records of a list.
 *
 *     SEED=7 ROUNDS=20 SECONDS=60 KNOWN='getInvoice,photo = null' npx playwright test -c e2e/wild replies -g 'tenvara.*owner'
 *
 * KNOWN leaves changes alone whose text, such as `/facility Data.*.name = null`, matches: `\.\* = ` those of whole
 * records, `= [^n]` all but null. FEW is how many fields of a reply change. ROUNDS=0 changes nothing and lists the screens
 * that are reached. Sources are named when the page was exported with `--source-maps`.
 */
const { SEED = '1', ROUNDS = '10', SECONDS = '60', KNOWN = '', FEW = '2' } = process.env;
const known = String(KNOWN)
  .split(',')
  .filter(Boolean)
  .map((text: string) => new RegExp(text));

type Json = null | string | number | boolean | Json[] | { [name: string]: Json };
const missing = undefined;
const dates = ['2025-13-45', '0000-00-00', '9 Mar 2025', 'soon', null];
const changes = {
  date: dates,
  string: [null, null, missing, missing, '', 12345, '<b>Some</b> & <script>1</script>', 'Very long words '.repeat(40)],
  number: [null, missing, '12 or so', -1],
  boolean: [null, missing, 'false'],
  list: [null, missing, [], {}, [null]],
  record: [null, missing, [], 'none'],
};

const kindOf = (value: Json): keyof typeof changes | undefined => {
  if (value === null) return undefined;
  if (Array.isArray(value)) return 'list';
  if (typeof value === 'object') return 'record';
  if (typeof value === 'string' && /^\d{4}-\d\d-\d\d|^\d\d\/\d\d\/\d{4}/.test(value)) return 'date';
  return typeof value as 'string';
};

/** Each member of a reply with its name in general: records of a list, and those named by an id, share one. */
function* membersOf(holder: Json, path = ''): Generator<[name: string, holder: Record<string, Json>, key: string]> {
  if (typeof holder !== 'object' || !holder) return;
  for (const key of Object.keys(holder)) {
    const name = `${path}.${/^\d+$/.test(key) ? '*' : key}`;
    yield [name, holder as Record<string, Json>, key];
    yield* membersOf((holder as Record<string, Json>)[key]!, name);
  }
}

/** Changes a few fields of every reply, the same ones in the whole round. */
class Changes {
  /** In their order. */
  made = new Set<string>();
  spared = new Set<string>();
  constructor(
    readonly seed: number,
    readonly few: number,
  ) {}

  apply(endpoint: string, reply: Json): void {
    const rank = (name: string) =>
      chances(Buffer.from(`${this.seed}${endpoint}${name}`).reduce((sum, byte) => (sum * 31 + byte) | 0, 7));
    if (rank('')() < 0.4) return;
    const members = [...membersOf((reply as { Data?: Json }).Data ?? null, 'Data')];
    const names = [...new Set(members.map(([name]) => name))].sort((a, b) => rank(a)() - rank(b)());
    for (const name of names.slice(0, this.few)) {
      const sample = members.find(([each, holder, key]) => each === name && kindOf(holder[key]!));
      if (!sample) continue;
      const random = rank(`${name}!`);
      const choices = changes[kindOf(sample[1][sample[2]]!)!];
      const value = choices[Math.floor(random() * choices.length)];
      const change = `${endpoint} ${name} = ${String(JSON.stringify(value) ?? 'missing').slice(0, 30)}`;
      if (this.spared.has(change) || known.some((each) => each.test(change))) continue;
      this.made.delete(change);
      this.made.add(change);
      // Of a list whose members themselves change, the others stay as they are.
      for (const [, holder, key] of name.endsWith('*') ? [sample] : members.filter(([each]) => each === name))
        if (value === missing && !Array.isArray(holder)) delete holder[key];
        else holder[key] = (value ?? null) as Json;
    }
  }
}

/** By what went wrong: where it showed first, and the changes that all its sightings have in common. */
const faults = new Map<string, { road: string; suspects: string[]; times: number }>();

function note(what: string, road: string, suspects: string[]): void {
  const fault = faults.get(what);
  if (!fault) console.log(`${what}\n    ${road}`);
  const common = fault?.suspects.filter((each) => suspects.includes(each)) ?? [];
  faults.set(what, { road: fault?.road ?? road, suspects: common.length ? common : suspects, times: (fault?.times ?? 0) + 1 });
}

/** Opens whatever there is to open until the time is over, and tells the screens that it saw. */
async function openAll(app: App, page: Page, username: string | undefined, changed: Changes): Promise<Set<string>> {
  const routes = new Set<string>();
  const tried = new Map<string, number>();
  let pending = 0;
  let lastReply = Date.now();
  let road: string[] = [];
  /** What had been changed when the page was last in order. */
  let fine = new Set<string>();
  const exceptions: Error[] = [];
  const hear = (error: Error) => exceptions.push(error);
  page.on('pageerror', hear);
  // What a page's border catches goes to the console alone.
  const read = (message: ConsoleMessage) => {
    const text = message.text();
    if (message.type() !== 'error' || !/\n\s+at /.test(text)) return;
    const error = new Error(text.split('\n')[0]);
    error.stack = text;
    exceptions.push(error);
  };
  page.on('console', read);
  await page.route('**/api/**', async (route) => {
    pending++;
    try {
      const response = await route.fetch();
      const reply = (await response.json()) as Json;
      changed.apply(new URL(route.request().url()).pathname.replace(/^(\/dev)?\/api/, ''), reply);
      await route.fulfill({ response, json: reply });
    } catch {
      await route.abort().catch(() => undefined);
    }
    pending--;
    lastReply = Date.now();
  });

  /** The page once it has come to rest, or as it is when nothing comes any more. */
  const rest = async (): Promise<View> => {
    for (;;) {
      await page.waitForTimeout(60);
      const view = await page.evaluate(look);
      const quiet = Date.now() - lastReply;
      if (!pending && quiet > (view.waits ? 10_000 : 3000)) return view;
      if (!pending && quiet > 60 && !view.waits && !view.isBlank && view.route !== 'SplashScreen') return view;
    }
  };
  const restart = async () => {
    road = [];
    await page.goto('about:blank');
    await page.goto(`${app.server.origin}/settings.json`);
    await page.evaluate(async () => {
      localStorage.clear();
      for (const { name } of await indexedDB.databases()) indexedDB.deleteDatabase(name!);
    });
    if (username) await app.signIn(username);
    await page.goto(app.server.origin);
  };

  const end = Date.now() + Number(SECONDS) * 1000;
  await restart();
  while (Date.now() < end) {
    const view = await rest();
    const place = `${view.route}${view.over && ` (${view.over.slice(0, 60).replaceAll('\n', ' ')})`}`;
    routes.add(view.route);
    const latest = [...changed.made].filter((each) => !fine.has(each));
    const suspects = latest.length ? latest : [...changed.made];
    const tell = (what: string) => note(what, `${road.slice(-4).join(' > ')} → ${place}`, suspects);
    for (const error of exceptions.splice(0)) tell(`${error.message.split('\n')[0]} at ${placesOf(error)}`);
    for (const text of view.wrong) tell(`${view.route} says "${text.slice(0, 80)}"`);
    if (view.waits) tell(`${view.route} waits without end`);
    if (view.isBlank) {
      tell(`${view.route} is blank`);
      suspects.forEach((each) => changed.spared.add(each));
      changed.made.clear();
      await restart();
      continue;
    }
    fine = new Set(changed.made);

    // Everything on the home screen and in the menu, two of a kind elsewhere.
    const most = view.route === 'HomeScreen' ? 99 : 2;
    const count = (key: string) => tried.get(key) ?? 0;
    const next = view.controls.find(
      ({ name, shape, isField }) =>
        !isField &&
        !/^(back|close|log ?out|home)$/i.test(name) &&
        !count(`${view.route} ${view.over} ${name}`) &&
        count(`${view.route} ${shape}`) < most,
    );
    const press = async (index: number) => {
      // The last screen may still be sliding away.
      let point = await page.evaluate(aim, index);
      for (let wait = 0; wait < 8 && !point; wait++) {
        await page.waitForTimeout(60);
        point = await page.evaluate(aim, index);
      }
      if (!point) return;
      const content = () => page.evaluate(() => document.body.innerHTML);
      const before = await content();
      await page.mouse.click(...point);
      for (let wait = 0; wait < 8 && (await content().catch(() => '')) === before; wait++) await page.waitForTimeout(60);
    };
    if (next) {
      for (const key of [`${view.route} ${view.over} ${next.name}`, `${view.route} ${next.shape}`])
        tried.set(key, count(key) + 1);
      road.push(next.name.split('\n')[0]!.slice(0, 30));
      await press(next.index);
      continue;
    }
    // Nothing new is left here, or anywhere.
    if (view.over.includes('Exit this app?')) break;
    const ways = view.controls.filter(({ name }) => /^(back|close|ok|yes|cancel|no)$/i.test(name));
    const way = ways.find(({ name }) => /yes|ok/i.test(name)) ?? ways[0];
    road.push('back');
    if (way) await press(way.index);
    else await page.goBack();
    const after = await rest();
    if (after.route !== view.route || after.over !== view.over) continue;
    await page.goBack();
    const last = await rest();
    if (last.route !== view.route || last.over !== view.over) continue;
    tell(`No way back from ${place}`);
    await restart();
  }
  page.off('pageerror', hear);
  page.off('console', read);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  return routes;
}

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });
    for (const username of ['owner', 'resident', 'public', undefined])
      test(`${username ?? 'nobody'} finds nothing broken`, async ({ server, page }) => {
        test.setTimeout(0);
        faults.clear();
        const app = new App(page, server);
        await page.addInitScript(stayInside);
        const rounds = Number(ROUNDS);
        const routes = new Set<string>();
        let total = 0;
        for (let round = 0; round < Math.max(rounds, 1); round++) {
          const changed = new Changes(Number(SEED) * 1000 + round, rounds ? Number(FEW) : 0);
          for (const route of await openAll(app, page, username, changed)) routes.add(route);
          total += changed.made.size;
        }
        console.log(`${total} changes, ${routes.size} screens: ${[...routes].sort().join(' ')}`);
        const lines = [...faults].map(
          ([what, { road, suspects, times }]) => `${what}\n    ${times} x, ${road}\n    ${suspects.slice(-6).join('\n    ')}`,
        );
        expect(lines.join('\n')).toBe('');
      });
  });
