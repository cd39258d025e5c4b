import type { Page } from '@playwright/test';
import { App, brands, expect, test } from '../app';
import { chances } from '../../src/testing/chances';
import { aim, look, placesOf, stayInside } from './look';

/**
 * A random user on a bad line: presses, types, goes back, changes the unit, is called, gets messages and links.
 *
 *     SEED=7 STEPS=400 KNOWN='blank,length' npx playwright test -c e2e/wild user -g tenvara
 *
 * The same seed chooses alike, but replies don't always come in the same order. KNOWN leaves out the faults whose text
 * matches. Sources are named when the page was exported with `--source-maps`.
 */
const { SEED = '1', STEPS = '300', KNOWN = '', SHOTS } = process.env;
const known = String(KNOWN)
  .split(',')
  .filter(Boolean)
  .map((text: string) => new RegExp(text));
const now = () => Date.now();

/** What must not reach the server twice. */
const writes =
  /\/(?!get)\w*(add|submit|create|make|panicAlert|update|edit|delete|cancel|reject|accept|register|SignOff|limit|generate)\w*$/i;
const calls = ['IntercomAnswerScreen', 'IntercomCallScreen'];
/** They show all units of the user, and what is opened from there may be of any. */
const ofAllUnits = /Inbox|MyProperty|Splash/;

const messages = [
  { title: 'Defect rectified', data: { type: 'completed', project_id: '102', plan_id: '1012' } },
  { title: 'Notice', data: { type: 'community_notice', project_id: '101', plan_id: '1001' } },
  { title: 'Invoice', data: { type: 'invoice_ready', project_id: '101', plan_id: '1001', invoice_number: 'INV-2051' } },
  { title: 'Appointment', data: { type: 'appointment_reminder', project_id: '101', plan_id: '1002' } },
];

/** A line whose replies take up to three seconds, and some of which get lost. Texts of a unit say whose they are. */
class Line {
  pending = 0;
  lastReply = now();
  private sent = new Map<string, { at: number; done: boolean }>();
  constructor(page: Page, random: () => number, tell: (what: string) => void) {
    void page.route('**/api/**', async (route) => {
      const path = new URL(route.request().url()).pathname.replace(/^(\/dev)?\/api/, '');
      const body = route.request().postData() ?? '';
      const before = this.sent.get(path + body);
      if (writes.test(path) && path !== '/apilog/add' && before && (!before.done || now() - before.at < 1000))
        tell(`${path} is sent twice`);
      const request = { at: now(), done: false };
      this.sent.set(path + body, request);
      this.pending++;
      const [fate, wait] = [random(), random() * 3000];
      try {
        if (fate < 0.04) throw new Error('The request is lost');
        const response = await route.fetch();
        const text = await response.text();
        await new Promise((resolve) => setTimeout(resolve, wait));
        if (fate < 0.08) throw new Error('The reply is lost');
        const unit = /"drawing_plan_id":"?(\d+)/.exec(body)?.[1];
        const marked = unit ? text.replace(/("(?:description|remarks|title)":"[^"\\]+)"/g, `$1 [of ${unit}]"`) : text;
        await route.fulfill({ response, body: marked });
      } catch {
        await route.abort().catch(() => undefined);
      }
      request.done = true;
      this.pending--;
      this.lastReply = now();
    });
  }
}

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });
    test('a random user finds nothing broken', async ({ page, server }) => {
      test.setTimeout(0);
      const random = chances(Number(SEED));
      const pick = <T>(list: T[]): T => list[Math.floor(random() * list.length)]!;
      const app = new App(page, server);
      const road: string[] = [];
      const faults = new Map<string, string>();
      const tell = (what: string) => {
        if (faults.has(what) || known.some((each) => each.test(what))) return;
        faults.set(what, road.slice(-8).join(' > '));
        console.log(`${what}\n    ${faults.get(what)}`);
      };
      page.on('pageerror', (error) => tell(`${error.message.split('\n')[0]} at ${placesOf(error)}`));
      page.on('dialog', (dialog) => void dialog.dismiss());
      await page.addInitScript(stayInside);
      const line = new Line(page, chances(Number(SEED) + 1), tell);
      await app.signIn();
      await app.start();

      let offlineUntil = 0;
      let callNumber = 0;
      const happenings: [name: string, act: () => Promise<void>][] = [
        [
          'the connection is lost',
          async () => {
            await app.cutConnection();
            offlineUntil = now() + 1000 + random() * 6000;
          },
        ],
        ['a message comes', () => app.phone(({ phone }, message) => phone.push.deliver(message, 'foreground'), pick(messages))],
        ['a message is tapped', () => app.phone(({ phone }, message) => phone.push.deliver(message, 'opened'), pick(messages))],
        [
          'the guards call',
          () => {
            const data = {
              type: 'intercom',
              uuid: `call-${++callNumber}`,
              caller_name: 'Guard House',
              session_id: `audio-${callNumber}`,
              project_id: '101',
              drawing_plan_id: '1001',
            };
            return app.phone(({ phone }, parts) => phone.push.deliver(parts, 'foreground'), { data });
          },
        ],
        [
          'a link is followed',
          () => app.phone(({ phone }) => phone.followLink('myapp://event?nophone=60123456789&usertype=guest')),
        ],
        ['the panic shortcut', () => app.phone(({ phone }) => phone.launcher.press('Panic Button'))],
        [
          'another app and back',
          async () => {
            await app.phone(({ phone }) => phone.changeAppState('background'));
            await app.phone(({ phone }) => phone.changeAppState('active'));
          },
        ],
        [
          'home and another unit',
          async () => {
            await app.phone(({ phone }) => phone.open('HomeScreen'));
            await page.waitForTimeout(500);
            await page
              .getByTestId('chosen-unit')
              .click({ timeout: 1000 })
              .catch(() => undefined);
            await page.waitForTimeout(300);
            const units = await page.getByRole('dialog').getByRole('radio').all();
            if (units.length)
              await pick(units)
                .click({ timeout: 1000 })
                .catch(() => undefined);
          },
        ],
      ];

      const routes = new Set<string>();
      let before = '';
      let mayBeOther = false;
      /** For how many steps there was nothing to press. */
      let dead = 0;
      for (let step = 0; step < Number(STEPS); step++) {
        if (offlineUntil && now() > offlineUntil) {
          offlineUntil = 0;
          await app.cutConnection(false);
          road.push('the connection is back');
        }
        await page.waitForTimeout(100 + random() * 900);
        let view = await page.evaluate(look);
        // Whoever has to wait does so, for half a minute after the last reply.
        while ((view.waits || view.isBlank) && now() - line.lastReply < 30_000) {
          if (!view.isBlank && random() < 0.05) break;
          await page.waitForTimeout(200);
          view = await page.evaluate(look);
          if (view.isBlank && !line.pending && now() - line.lastReply > 5000) break;
        }
        const { route } = view;
        routes.add(route);
        for (const text of view.wrong) tell(`${route} says "${text.slice(0, 80)}"`);
        if (calls.includes(before) && route !== before && !/End Call|back|panic|call|home and/i.test(road.at(-1) ?? ''))
          tell(`${before} was closed by ${road.at(-1)}, ${route} is in front`);
        before = route;
        const unit = await app.phone(({ phone }) => String(phone.Global.UNIT_ID));
        const strangers = view.texts.filter((text) => /\[of (\d+)\]/.test(text) && !text.includes(`[of ${unit}]`));
        mayBeOther = ofAllUnits.test(route) || (mayBeOther && route !== 'HomeScreen');
        if (strangers.length && !mayBeOther) tell(`${route} of unit ${unit} shows "${strangers[0]!.slice(0, 80)}"`);
        const waits = view.waits && !line.pending && now() - line.lastReply >= 30_000;
        if (waits) tell(`${route} waits without end`);
        if (view.isBlank) tell(`${route} is blank`);
        if (waits || dead > 5 || view.isBlank || /Login|Maintenance/.test(route)) {
          dead = 0;
          road.push('the app is started anew');
          await app.signIn();
          await app.start();
          continue;
        }

        const chance = random();
        // Most of all while something that was just sent is on its way.
        if (chance < (/submit|confirm|save|send|yes|register/i.test(road.at(-1) ?? '') ? 0.5 : 0.08)) {
          const [name, act] = pick(happenings);
          road.push(name);
          await act();
          await page.waitForTimeout(700);
          const opened = await app.phone(({ phone }) => phone.routeInFront());
          // Whoever looks at it for a while still has it in front, whatever arrives.
          for (const end = now() + 4000; line.pending && now() < end;) await page.waitForTimeout(100);
          const left = await app.phone(({ phone }) => phone.routeInFront());
          if (opened !== route && left !== opened && left !== 'PanicButtonScreen')
            tell(`${opened}, opened over ${route}, closes by itself; ${left} is in front`);
          continue;
        }
        const isBack = ({ name }: { name: string }) => /^(back|close)$/i.test(name);
        const controls = view.controls.filter(({ name }) => !/log ?out|delete account|exit/i.test(name));
        // Nobody stays with an alarm for long.
        const leaves = random() < (route === 'PanicButtonScreen' ? 0.6 : 0.12);
        const next = pick(controls.filter((control) => isBack(control) === leaves)) ?? pick(controls);
        dead = view.controls.length ? 0 : dead + 1;
        if (dead > 5) {
          tell(`${route} has nothing to press, ${view.over || 'nothing'} lies over it`);
          if (SHOTS) await page.screenshot({ path: `${SHOTS}/dead-${brand}-${SEED}-${step}.png` });
          continue;
        }
        if (!next) {
          road.push('back');
          await page.goBack();
          continue;
        }
        const point = await page.evaluate(aim, next.index);
        if (!point) continue;
        road.push(`${route}: ${next.name.split('\n')[0]!.slice(0, 30)}`);
        await page.touchscreen.tap(...point);
        if (next.isField) {
          // The whole form, field after field.
          for (const { name } of controls.filter(({ isField }) => isField)) {
            const text = /mail/i.test(name)
              ? 'ann@example.com'
              : /phone|contact|mobile|no\b/i.test(name)
                ? '0123456789'
                : pick(['Ann', "O'Neil <b>"]);
            await page.keyboard.type(text);
            await page.keyboard.press('Tab');
          }
        }
        // Impatient, or a slip of the finger.
        else if (random() < 0.2) await page.touchscreen.tap(...point);
      }
      console.log(`${routes.size} screens: ${[...routes].sort().join(' ')}`);
      expect([...faults].map(([what, way]) => `${what}\n    ${way}`).join('\n')).toBe('');
    });
  });
