import { pressAlert, takeAlerts } from '@/testing/alerts';
import { currentDialog, dialogsOf } from '../../dialogs';
import { Global, resetGlobal } from '../../Global';
import type { Outcome } from '../call';
import { forgetLastTry, sendEntry, type EntryToSend } from '../sendEntry';

const refused = (why: 'network' | 'refused' | 'maintenance' | 'offline' | 'failed', code?: number): Outcome<unknown> => ({
  ok: false,
  why,
  message: '',
  code,
});
const answers = {
  taken: { ok: true, data: undefined, appData: {}, reply: { AppData: { status: 'success' } } } as Outcome<unknown>,
  lost: refused('network'),
  'failed with 500': refused('failed', 500),
  'failed with 400': refused('failed', 400),
  refused: refused('refused'),
  'in maintenance': refused('maintenance'),
  offline: refused('offline'),
};

const kept = { keepTry: () => undefined, forgetEntered: () => undefined };
const form = { formKey: 'booking', ...dialogsOf(), ...kept, answerSoon: <T>(answer: Promise<T>) => answer };
let sent: string[];
const press = (entry: string, answer: keyof typeof answers = 'taken', more?: Partial<EntryToSend<string>>) =>
  sendEntry(form, { entry, send: async () => (sent.push(entry), answers[answer]), ...more });

beforeEach(() => {
  resetGlobal();
  Global.INTERNET = true;
  forgetLastTry('booking');
  takeAlerts();
  sent = [];
});

const unsure = "We don't know if your last submission arrived. Sending again may submit it twice.\n\nSend again?";

test.each<[first: keyof typeof answers, told: string | undefined]>([
  ['lost', unsure],
  ['failed with 500', unsure],
  ['failed with 400', undefined],
  ['refused', undefined],
  ['in maintenance', undefined],
  ['offline', undefined],
  ['taken', undefined],
])('a press goes out at once; what the next one asks after one that was %s', async (first, told) => {
  await press('Ann', first);
  expect(sent).toEqual(['Ann']);
  const next = press('Ben');
  await new Promise(setImmediate);
  const question = currentDialog();
  expect(question?.kind === 'alert' ? question.message : undefined).toBe(told);
  expect(sent).toEqual(told ? ['Ann'] : ['Ann', 'Ben']);
  if (told) await pressAlert('YES');
  expect(await next).toBe(true);
  expect(sent).toEqual(['Ann', 'Ben']);
});

test('a refusal says nothing of the lost try before it', async () => {
  await press('Ann', 'lost');
  const second = press('Ben', 'refused');
  await new Promise(setImmediate);
  await pressAlert('YES');
  await second;
  void press('Ann');
  await new Promise(setImmediate);
  expect(sent).toEqual(['Ann', 'Ben']);
});

test.each<
  [name: string, entry: string, more: Partial<EntryToSend<string>>, news: string, answer: string, there: string[], ok: boolean]
>([
  ['the same', 'Ann', {}, 'Your last try has arrived.', 'OK', ['Ann'], true],
  [
    'another one, wanted too',
    'Ben',
    {},
    'Your last try has arrived: Ann.\n\nSend this one as well?',
    'YES',
    ['Ann', 'Ben'],
    true,
  ],
  ['another one, not wanted', 'Ben', {}, 'Your last try has arrived: Ann.\n\nSend this one as well?', 'NO', ['Ann'], false],
  ['another one, where one is all', 'Ben', { onlyOne: () => undefined }, 'Your last try has arrived: Ann.', 'OK', ['Ann'], false],
  ['what is not found', 'Ann', { hasArrived: async () => false }, unsure, 'NO', ['Ann'], false],
  ['what nobody can tell', 'Ann', { hasArrived: async () => undefined }, unsure, 'YES', ['Ann', 'Ann'], true],
])('what costs money is looked for: %s', async (_name, entry, more, news, answer, there, ok) => {
  const look = { hasArrived: async () => true, nameOf: (name: string) => name, ...more };
  await press('Ann', 'lost', look);
  const next = press(entry, 'taken', look);
  await new Promise(setImmediate);
  expect(currentDialog()).toMatchObject({ message: news });
  await pressAlert(answer);
  expect(await next).toBe(ok);
  expect(sent).toEqual(there);
});
