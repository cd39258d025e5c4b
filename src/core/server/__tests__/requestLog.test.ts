import { FakeServer, success } from '@/testing/fakeServer';
import { callServer } from '../call';
import { policies } from '../policies';
import { Global, resetGlobal } from '../../Global';
import { clearDatabase, fetchLatestLogsFromDb } from '../requestLog';

let server: FakeServer;
beforeEach(async () => {
  resetGlobal();
  await clearDatabase();
  Object.assign(Global, { TOKEN: 'secret-1', BLN_DEBUG: true });
  server = new FakeServer();
});

const rows = async (count = 50) => {
  await new Promise((resolve) => setTimeout(resolve, 20));
  return fetchLatestLogsFromDb(count);
};

test('the log keeps requests with their replies, but no secret', async () => {
  const secrets = {
    code: 'secret-2',
    ic_passport: 'secret-3',
    new_password: 'secret-4',
    push_token: 'secret-5',
    id_no: 'secret-10',
  };
  const reply = { token: 'secret-6', name: 'Aina', link: 'https://page/?token=secret-7&id=1', users: [{ nric: 'secret-8' }] };
  server.answer('/x', success(reply));
  await callServer({ path: '/x', fields: { ...secrets, unit: 12, note: '{"password":"secret-9"}' } });
  await callServer({ path: '/x', fields: { ...secrets, unit: 12 }, form: 'multipart' });
  server.answer('/x', new Error('Line is down'));
  await callServer({ path: '/x', policy: policies.background });
  Global.BLN_DEBUG = false;
  await callServer({ path: '/x', policy: policies.background });

  const [failed, form, json, ...more] = await rows();
  expect(more).toEqual([]);
  expect(JSON.stringify([failed, form, json])).not.toContain('secret');
  expect(failed?.response).toBe('Line is down');
  expect(form?.logentry).toContain('"data[unit]":"12"');
  expect(json?.endpoint).toBe(`${Global.LINK}/x?token=***`);
  expect(json?.logentry).toContain('"unit":12');
  expect(JSON.parse(json?.response ?? '')).toMatchObject({ Data: { name: 'Aina', link: 'https://page/?token=***&id=1' } });
});

test('it holds the newest 25', async () => {
  server.answer('/x', success());
  for (let unit = 1; unit <= 27; unit++) await callServer({ path: '/x', fields: { unit } });
  const kept = await rows();
  expect(kept).toHaveLength(25);
  expect(kept[0]?.logentry).toContain('"unit":27');
  expect(await rows(6)).toEqual(kept.slice(0, 6));
});
