import { pressAlert, takeAlerts } from '@/testing/alerts';
import { appDialogs } from '../../dialogs';
import { Global, resetGlobal } from '../../Global';
import type { Id } from '../../records';
import { clearStore } from '../../storage/store';
import type { Outcome } from '../call';
import { sendOnce, type Once } from '../sendOnce';

const taken = { ok: true, reply: { AppData: { status: 'success' } } } as Outcome<unknown>;
const lost: Outcome<unknown> = { ok: false, why: 'network', message: '' };
const afterStoring: Outcome<unknown> = { ok: false, why: 'failed', code: 500, message: 'Oops' };
/** The server has it, but its reply lacks what the screen needs. */
const toldAsFailure = { ...taken, ok: false, why: 'refused', message: '' } as Outcome<unknown>;

/** Each test begins with a try whose answer was lost. */
let server: string[];
let isDown: boolean;
beforeEach(() => {
  resetGlobal();
  clearStore();
  takeAlerts();
  Object.assign(Global, { USER_ID: 1, INTERNET: true });
  server = [];
  isDown = false;
});

function visit(entry: string, form: string, outcome = taken, more?: Partial<Once<string>>): Promise<boolean> {
  return sendOnce(appDialogs, {
    what: 'visit',
    entry,
    form,
    changed: 'may follow',
    send: async () => {
      server.push(entry.trim());
      return outcome;
    },
    hasArrived: async (sent: string, _known: Id[]) => (isDown ? undefined : server.includes(sent.trim())),
    ...more,
  });
}

test.each<[string, first: Outcome<unknown>, entry: string, form: string, answer: string | undefined, there: string[]]>([
  ['the same again, later', lost, 'Ann ', 'another form', undefined, ['Ann']],
  ['the same after a failure that came too late', afterStoring, 'Ann', 'form', undefined, ['Ann']],
  ['the same after a success that was told as a failure', toldAsFailure, 'Ann', 'form', undefined, ['Ann']],
  ['a changed one, not wanted as well', lost, 'Anna', 'form', 'NO', ['Ann']],
  ['a changed one, wanted as well', lost, 'Anna', 'form', 'YES', ['Ann', 'Anna']],
  ['somebody else, later', lost, 'Ben', 'another form', undefined, ['Ann', 'Ben']],
  ['the same once more, after an answer', taken, 'Ann', 'form', undefined, ['Ann', 'Ann']],
])('%s', async (_name, first, entry, form, answer, there) => {
  expect(await visit('Ann', 'form', first)).toBe(first === taken);
  const again = visit(entry, form);
  await new Promise(setImmediate);
  if (answer) await pressAlert(answer);
  expect(await again).toBe(true);
  expect(server).toEqual(there);
  expect(takeAlerts()).toEqual([]);
});

test('a changed one that was wanted as well, and got no answer either, is there once', async () => {
  await visit('Ann', 'form', lost);
  const second = visit('Anna', 'form', lost);
  await new Promise(setImmediate);
  await pressAlert('YES');
  expect(await second).toBe(false);
  expect(await visit('Anna', 'form')).toBe(true);
  expect(server).toEqual(['Ann', 'Anna']);
});

test('what never arrived goes out again; where nobody can tell, the user decides; another user is not concerned', async () => {
  await visit('Ann', 'form', lost);
  server = [];
  isDown = true;
  const refused = visit('Ann', 'form');
  await new Promise(setImmediate);
  await pressAlert('NO');
  expect([await refused, server]).toEqual([false, []]);
  Global.INTERNET = false;
  expect(await visit('Ann', 'form')).toBe(false);
  Object.assign(Global, { INTERNET: true, USER_ID: 2 });
  expect(await visit('Ann', 'form')).toBe(true);
  Object.assign(Global, { USER_ID: 1 });
  isDown = false;
  server = [];
  expect([await visit('Ann', 'form'), server]).toEqual([true, ['Ann']]);
});

test('two rows of one list are told apart', async () => {
  await visit('', '', lost, { what: 'cancel 1' });
  await visit('', '', lost, { what: 'cancel 2' });
  const count = server.length;
  expect(await visit('', '', taken, { what: 'cancel 1' })).toBe(true);
  expect(server).toHaveLength(count);
});

test('of two forms without an answer, the one that is found leaves the other to be looked for', async () => {
  await visit('Ann', 'form', lost);
  await visit('Ben', 'another form', lost);
  expect(await visit('Ben', 'another form')).toBe(true);
  expect(await visit('Ann', 'a third form')).toBe(true);
  expect(server).toEqual(['Ann', 'Ben']);
});

test('what the user sent all the same, and the server took, stands in no later one’s way', async () => {
  const more = { changed: 'stays' } as const;
  await visit('Monday', 'form', lost, more);
  isDown = true;
  const again = visit('Monday', 'form', taken, more);
  await new Promise(setImmediate);
  await pressAlert('YES');
  expect(await again).toBe(true);
  isDown = false;
  expect(await visit('Friday', 'form', taken, more)).toBe(true);
  expect(server.at(-1)).toBe('Friday');
  expect(takeAlerts()).toEqual([]);
});

test('where the earlier ones never came, one that is alike may be old: the user decides', async () => {
  server = ['Ann'];
  const never = { known: () => undefined, send: async () => lost };
  await visit('Ann', 'form', lost, never);
  await visit('Ben', 'another form', lost, never);
  const again = visit('Ann', 'form');
  await new Promise(setImmediate);
  await pressAlert('YES');
  expect(await again).toBe(true);
  expect(await visit('Ben', 'another form')).toBe(true);
  expect(server).toEqual(['Ann', 'Ann', 'Ben']);
});
