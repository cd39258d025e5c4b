import { takeAlerts } from '@/testing/alerts';
import { FakeServer, refusal, success } from '@/testing/fakeServer';
import { callingScreen } from '@/testing/screen';
import { Global, resetGlobal } from '../../Global';
import { clearStore, readList } from '../../storage/store';
import { changeKeptIssue, fetchData, isOutdated, keptData, noteOutdated } from '../data';
import { fetchProjectList } from '../projects';

beforeEach(() => {
  resetGlobal();
  clearStore();
});

const soon = (answer: object, milliseconds: number) => () =>
  new Promise((resolve) => setTimeout(() => resolve(answer), milliseconds));

test('an older answer replaces neither a newer one nor what was changed since', async () => {
  const server = new FakeServer().answer(Global.GET_ISSUES, soon(success([{ id: 1 }]), 20));
  const older = fetchData('issues', 7);
  server.answer(Global.GET_ISSUES, success([{ id: 1 }, { id: 2 }]));
  await fetchData('issues', 7);
  expect((await older).ok && keptData('issues', 7)).toHaveLength(2);

  server.answer(Global.GET_ISSUES, soon(success([{ id: 1, status: 'New' }]), 20));
  const before = fetchData('issues', 7);
  changeKeptIssue(7, 1, (issue) => ({ ...issue, status: 'Void' }));
  expect(await before).toMatchObject({ data: expect.arrayContaining([{ id: 1, status: 'Void' }]) as object });

  // Some servers refuse an empty list.
  server.answer(Global.GET_ISSUES, soon(refusal('No record found.'), 20));
  noteOutdated('issues', 8);
  const none = fetchData('issues', 8, { rules: { refusal: 'silent' } });
  noteOutdated('issues', 8);
  await none;
  expect(isOutdated('issues', 8)).toBe(true);
});

test('what the server has refused makes no answer old, and nothing up to date that else has gone out', async () => {
  new FakeServer().answer(Global.GET_ISSUES, soon(success([{ id: 1 }]), 20));
  const asked = fetchData('issues', 7);
  noteOutdated('issues', 7)();
  expect(await asked).toMatchObject({ data: [{ id: 1 }] });

  const takeBack = noteOutdated('issues', 7);
  noteOutdated('issues', 7);
  takeBack();
  expect(isOutdated('issues', 7)).toBe(true);
});

test('a success that says nothing of the units takes none away; that there are none, it has to say', async () => {
  const server = new FakeServer().answer(Global.PROJECT_LIST, success([{ id: 1, unit: [{ id: 7 }] }]));
  await fetchProjectList({});
  server.answer(Global.PROJECT_LIST, success());
  await fetchProjectList({});
  expect(readList('PROJECT_LIST')).toHaveLength(1);
  server.answer(Global.PROJECT_LIST, success([]));
  await fetchProjectList({});
  expect(readList('PROJECT_LIST')).toEqual([]);
});

test('whoever is told that the list could not come reads the speed, and not the name of the request', async () => {
  new FakeServer().answer(Global.PROJECT_LIST, 'Bad gateway');
  await fetchProjectList({ screen: callingScreen(), rules: { network: 'speed' } });
  expect(takeAlerts()).toEqual([expect.stringMatching(/Internet Speed: \S+ MBps$/)]);
});
