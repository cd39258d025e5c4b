import { endpoints } from '../endpoints';
import { startStandIn, type Fault, type StandIn } from '../frame';

let server: StandIn;
let token: string;

beforeEach(async () => {
  server = await startStandIn({ brand: 'tenvara', endpoints });
  token = server.world.signIn(server.world.user('owner'));
});
afterEach(() => server.close());

interface Reply {
  status_code?: number;
  message?: string;
  AppData?: { status: string; message: string; error_code?: number };
  Data?: unknown;
}

async function post(path: string, body: object, session = token): Promise<Reply> {
  const content = body instanceof FormData ? body : JSON.stringify({ data: body });
  const response = await fetch(`${server.origin}/api${path}?token=${session}`, { method: 'POST', body: content });
  return (await response.json()) as Reply;
}

const photo = Uint8Array.of(0xff, 0xd8, 0xff, 0xe0, 1, 2, 3, 4);

function defect(content: BlobPart = photo): FormData {
  const form = new FormData();
  const fields = {
    plan_id: 1001,
    location_id: 100102,
    issue_setting_id: 10101,
    position_x: 12.5,
    position_y: 33,
    comment: 'Here',
  };
  for (const [name, value] of Object.entries(fields)) form.append(`data[${name}]`, String(value));
  form.append('data[image][0]', new Blob([content], { type: 'image/jpeg' }), 'issue.jpg');
  return form;
}

test('a lodged defect is kept as it was sent, its photo is served again, and twice sent is twice lodged', async () => {
  const before = server.world.issues.length;
  const first = await post('/owner/issue/addIssue', defect());
  const second = await post('/owner/issue/addIssue', defect());
  expect([first.AppData?.status, second.AppData?.status]).toEqual(['success', 'success']);
  expect(server.world.issues.length).toBe(before + 2);
  expect(server.received.filter(({ path }) => path === '/owner/issue/addIssue')).toHaveLength(2);

  const { Data } = await post('/owner/issue/getIssue', { drawing_plan_id: 1001 });
  const last = (Data as { first: { image: string }[] }[]).at(-1);
  expect(last).toMatchObject({ pos_x: '12.5', remarks: 'Here', location_name: 'Living Room', status_external: 'Lodged' });
  const served = await fetch(last?.first[0]?.image ?? '');
  expect([...new Uint8Array(await served.arrayBuffer())]).toEqual([...photo]);
});

test('what a real server refuses is refused, and nothing is kept of it', async () => {
  const before = server.world.issues.length;
  const stranger = server.world.signIn(server.world.user('single'));
  const replies = [
    await post('/owner/issue/addIssue', defect('no picture')),
    await post('/owner/issue/addIssue', defect(), stranger),
    await post('/owner/issue/getIssue', { drawing_plan_id: 1004 }),
    await post('/owner/issue/getIssue', { drawing_plan_id: 1001 }, 'nobody'),
  ];
  expect(replies.map(({ AppData }) => AppData?.message)).toEqual([
    'The image must be a picture file.',
    'Unit not found.',
    'Unit not found.',
    'user_not_found',
  ]);
  server.world.expire('owner');
  expect(await post('/owner/issue/getIssue', { drawing_plan_id: 1001 })).toEqual({
    status_code: 500,
    message: 'Token has expired',
  });
  expect(server.world.issues.length).toBe(before);
});

test('signing in takes the code that was sent, once, and no blocked account', async () => {
  const signIn = (username: string, code?: string) => post('/owner/auth/passwordless_login', { username, code }, '');
  await post('/owner/auth/request_email_otp', { username: 'owner' }, '');
  const code = server.world.codes.get('owner');
  expect((await signIn('owner', 'none')).AppData?.status).toBe('failed');
  const { Data } = await signIn('owner', code);
  expect((await post('/owner/auth/user', {}, (Data as { token: string }).token)).AppData?.status).toBe('success');
  expect((await signIn('owner', code)).AppData?.status).toBe('failed');
  expect((await signIn('blocked', server.world.pregeneratedCode)).AppData?.message).toBe('user_blocked');
});

const success = { AppData: { status: 'success' } };
const broken = { broken: true };
const faults: [Fault, object, boolean][] = [
  [{ kind: 'drop request' }, broken, false],
  [{ kind: 'drop reply' }, broken, true],
  [{ kind: 'unreadable' }, broken, false],
  [{ kind: 'unreadable', late: true }, broken, true],
  [{ kind: 'code', late: true }, { status_code: 500 }, true],
  [{ kind: 'code', code: 422, message: 'No' }, { status_code: 422, message: 'No' }, false],
  [{ kind: 'expired' }, { status_code: 500, message: 'Token has expired' }, false],
  [{ kind: 'refuse', message: 'Not now' }, { AppData: { status: 'failed', message: 'Not now' } }, false],
  [{ kind: 'maintenance' }, { AppData: { status: 'failed', error_code: 503 } }, false],
  [{ kind: 'slow', milliseconds: 50 }, success, true],
];

test.each(faults)('the fault %j hits one call of its endpoint, a form too', async (fault, expected, acted) => {
  const before = server.world.issues.length;
  server.faults.push({ ...fault, path: '/owner/issue/addIssue' });
  expect(await post('/owner/auth/user', {})).toMatchObject(success);
  const reply = await post('/owner/issue/addIssue', defect()).catch(() => broken);
  expect(reply).toMatchObject(expected);
  expect(server.world.issues.length).toBe(before + Number(acted));
  expect(await post('/owner/issue/addIssue', defect())).toMatchObject(success);
});
