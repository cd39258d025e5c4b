import { brands, expect, test, type App } from './app';
import { press, reads } from './hand';

const call = {
  type: 'intercom',
  uuid: 'call-1',
  caller_name: 'Guard House',
  session_id: 'audio-1',
  project_id: '101',
  drawing_plan_id: '1001',
};
const second = { ...call, uuid: 'call-2', session_id: 'audio-2', caller_name: 'Lobby' };

/** Stands in for the service that carries the audio of calls, and notes what the app does with it. */
async function hearCalls(app: App) {
  await app.phone(({ phone }) => {
    const heard: string[] = [];
    const session = (_key: string, id: string) => ({
      on: () => undefined,
      connect(token: string, done: (error?: Error) => void) {
        if (id === 'over') return done(new Error('The session is over'));
        heard.push(`joined ${id} with ${token}`);
        done();
      },
      publish: ({ videoSource }: { videoSource: null }) => heard.push(videoSource === null ? 'speaks' : 'films'),
      disconnect: () => heard.push(`left ${id}`),
    });
    const publisher = (_place: unknown, options: object) => ({ ...options, destroy: () => undefined });
    phone.mediaService.load = async () => ({ initSession: session, initPublisher: publisher }) as never;
    Object.assign(phone, { heard });
  });
  return () => app.phone(({ phone }) => (phone as unknown as { heard: string[] }).heard);
}

const deliver = (app: App, data: Record<string, string>) =>
  app.phone(({ phone }, message) => phone.push.deliver({ data: message }, 'foreground'), data);

for (const brand of brands)
  test.describe(brand, () => {
    test.use({ brand });

    test('a resident calls the guards', async ({ app, page, server }) => {
      const told = (path: string) => server.received.filter((each) => each.path === path).map(({ fields }) => fields);
      await app.startAtHome();
      const heard = await hearCalls(app);
      server.faults.push({ path: '/intercom/getUserGroup', kind: 'code', code: 502, message: 'Bad gateway' });
      await app.open('IntercomListScreen');
      await app.answer('OK');
      await page.getByRole('button', { name: 'Try again' }).click();
      await expect(page.getByText('Management Office')).toBeVisible();
      await app.shot('intercom-list');
      await page.getByPlaceholder('Search name...').fill('(BLOCK');
      await expect(page.getByText('Management Office')).toBeHidden();
      await page.getByText('Lobby Concierge (Block A)').click();
      await app.sees('IntercomDetailsScreen');
      await app.shot('intercom-details');
      await page.getByRole('button', { name: 'Call', exact: true }).click();
      await app.shot('intercom-question');
      // Lost on its way, the call goes out again by itself.
      server.faults.push({ path: '/intercom/makeCall', kind: 'drop request' });
      await app.answer('Call');
      await app.sees('IntercomCallScreen');
      await reads(app, 'Server cannot be reached');
      await expect.poll(() => told('/intercom/makeCall')).toMatchObject([{ caller_unit: 1001, receiver_type: 'management' }]);
      const { session_id } = told('/intercom/makeCall')[0] as { session_id: string };
      await expect.poll(heard).toEqual([`joined ${session_id} with T1==${session_id}`, 'speaks']);
      await app.shot('intercom-call');

      // Nobody stays in a call that the server doesn't end.
      server.faults.push({ path: '/intercom/cancelCall', kind: 'code', code: 502, message: 'Bad gateway' });
      await page.getByText('End Call').click();
      await expect.poll(heard).toContain(`left ${session_id}`);
      await app.answer('OK');
      await app.sees('IntercomCallScreen');
      await expect(page.getByText('Call ended')).toBeVisible();
      await page.getByText('End Call').click();
      await app.sees('IntercomDetailsScreen');
      expect(told('/intercom/cancelCall')).toMatchObject([{ session_id, project_id: '101' }]);
    });

    test('calls are answered, declined and missed, and nobody is moved', async ({ app, page, server }) => {
      const told = (path: string) =>
        server.received.filter((each) => each.path === path).map(({ fields }) => String(fields.session_id));
      const card = page.getByRole('dialog', { name: 'Incoming call' });
      await app.startAtHome();
      const heard = await hearCalls(app);
      await app.open('AddIssueScreen');
      await deliver(app, call);
      await app.shot('call');
      await card.getByText('Answer').click();
      await app.sees('IntercomAnswerScreen');
      await expect.poll(heard).toEqual(['joined audio-1 with T1==audio-1', 'speaks']);
      await app.shot('intercom-answer');
      // Another one rings meanwhile, and is missed.
      await deliver(app, second);
      await expect(card).toContainText('Lobby');
      await deliver(app, { ...second, type: 'intercom_missed_call' });
      await expect(card).toBeHidden();
      await app.sees('IntercomAnswerScreen');
      await page.goBack();
      await app.sees('AddIssueScreen');
      await expect.poll(heard).toContain('left audio-1');
      expect(told('/intercom/cancelCall')).toEqual(['audio-1']);

      await deliver(app, { ...second, uuid: 'call-3', session_id: 'audio-3' });
      await card.getByText('Decline').click();
      await expect.poll(() => told('/intercom/rejectCall')).toEqual(['audio-3']);
      await app.sees('AddIssueScreen');
    });
  });

test('a project without groups to call says so, also where the server writes an empty text for none', async ({ app, page }) => {
  const none = { AppData: { status: 'success' }, Data: { intercom_user_groups: '' } };
  await page.route('**/intercom/getUserGroup*', (route) => route.fulfill({ json: none }));
  await app.startAtHome();
  await app.open('IntercomListScreen');
  await expect(page.getByText('There is no intercom at this moment.')).toBeVisible();
});

test('a caller who hangs up closes the screen of the call alone; who answers another leaves the first', async ({
  app,
  page,
  server,
}) => {
  const card = page.getByRole('dialog', { name: 'Incoming call' });
  await app.startAtHome();
  const heard = await hearCalls(app);
  await deliver(app, call);
  await card.getByText('Answer').click();
  await expect.poll(heard).toHaveLength(2);
  await deliver(app, second);
  await card.getByText('Answer').click();
  await expect
    .poll(heard)
    .toEqual(['joined audio-1 with T1==audio-1', 'speaks', 'left audio-1', 'joined audio-2 with T1==audio-2', 'speaks']);
  await expect(page.getByText('You may not hear each other.')).toBeHidden();
  await app.open('PanicButtonScreen');
  await deliver(app, { ...call, type: 'intercom_end_call' });
  await deliver(app, { ...second, type: 'intercom_end_call' });
  await expect.poll(heard).toContain('left audio-2');
  await app.sees('PanicButtonScreen');
  await page.goBack();
  await app.answer('YES');
  await app.sees('HomeScreen');
  expect(server.received.filter(({ path }) => path === '/intercom/cancelCall')).toHaveLength(1);
});

test.describe('lumo', () => {
  test.use({ brand: 'lumo' });

  test('nothing lies over an answered call', async ({ app, page }) => {
    const card = page.getByRole('dialog', { name: 'Incoming call' });
    const message = () =>
      app.phone(({ phone }) => phone.push.deliver({ title: 'Water supply', data: { type: 'announcement' } }, 'foreground'));
    await app.startAtHome();
    await hearCalls(app);
    for (const [name, cover] of Object.entries({
      menu: () => page.getByLabel('Menu', { exact: true }).click(),
      code: () => app.phone(({ phone }) => phone.eventEmitter.emit('toggleQRCode')),
    })) {
      await cover();
      await deliver(app, { ...call, uuid: name, session_id: name });
      await card.getByText('Answer').click();
      await message();
      await app.sees('IntercomAnswerScreen');
      await expect(page.getByText('Water supply')).toBeHidden();
      await page.getByRole('button', { name: 'End Call' }).click({ timeout: 5000 });
      await app.sees('HomeScreen');
      await expect(page.getByText('Water supply')).toBeVisible();
      await expect(page.getByText('Water supply')).toBeHidden();
    }
  });
});

test('a call that was answered before the app ran is joined, on a bad line a moment later', async ({ app, page, server }) => {
  const path = '/intercom/answerCall';
  server.faults.push({ path, kind: 'drop request' }, { path, kind: 'code', code: 502, message: 'Bad gateway' });
  await app.signIn();
  await app.start({ answeredCall: call });
  const heard = await hearCalls(app);
  await app.sees('IntercomAnswerScreen');
  await app.answer('OK');
  await expect.poll(heard).toContain('joined audio-1 with T1==audio-1');
  const asked = server.received.find(({ path }) => path === '/intercom/answerCall');
  expect(asked?.fields).toMatchObject({ project_id: '101', drawing_plan_id: '1001', session_id: 'audio-1' });

  // Nor does one that hangs keep the caller waiting.
  server.faults.push({ path, kind: 'slow', milliseconds: 15_000 });
  await deliver(app, second);
  await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
  await expect.poll(heard).toContain('joined audio-2 with T1==audio-2');
});

test('a grant that comes after the end of the call joins nothing; who answers second ends nothing', async ({
  app,
  page,
  server,
}) => {
  const answer = page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer');
  await app.startAtHome();
  const heard = await hearCalls(app);
  server.faults.push({ path: '/intercom/answerCall', kind: 'slow', milliseconds: 1000 });
  server.faults.push({ path: '/intercom/cancelCall', kind: 'slow', milliseconds: 2000 });
  await deliver(app, call);
  await answer.click();
  await page.getByText('End Call').click();
  await app.sees('HomeScreen');
  expect(await heard()).toEqual([]);

  server.faults.push({ path: '/intercom/answerCall', kind: 'refuse', message: 'Somebody has answered this call.' });
  await deliver(app, second);
  await answer.click();
  await reads(app, 'Somebody has answered this call.');
  await app.sees('HomeScreen');
  const ended = server.received.filter(({ path }) => /cancelCall|rejectCall/.test(path));
  expect(ended.map(({ fields }) => fields.session_id)).toEqual(['audio-1']);
});

test('whoever answers a call while their own is being set up is in one call', async ({ app, page, server }) => {
  await app.startAtHome();
  const heard = await hearCalls(app);
  await app.open('IntercomListScreen');
  server.faults.push({ path: '/intercom/getSession', kind: 'slow', milliseconds: 2000 });
  const granted = page.waitForResponse(/getSession/);
  await page.getByRole('button', { name: 'Call Management Office' }).click();
  await app.answer('Call');
  await deliver(app, call);
  await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
  await (await granted).finished();
  await page.waitForTimeout(300);
  await app.sees('IntercomAnswerScreen');
  expect(await heard()).toEqual(['joined audio-1 with T1==audio-1', 'speaks']);
});

test('a call that is being set up locks nothing: the next one replaces it, and who leaves has given it up', async ({
  app,
  page,
  server,
}) => {
  const call = async (name: string) => {
    await page.getByRole('button', { name: `Call ${name}` }).click();
    await app.answer('Call');
  };
  const slow = (milliseconds: number) => server.faults.push({ path: '/intercom/getSession', kind: 'slow', milliseconds });
  await app.startAtHome();
  await hearCalls(app);
  server.faults.push({ path: '/intercom/getUserGroup', kind: 'refuse', message: 'The intercom is being repaired.' });
  await app.open('IntercomListScreen');
  await reads(app, 'The intercom is being repaired.');
  await app.open('HomeScreen');
  await app.open('IntercomListScreen');
  const busy = page.locator('[aria-busy=true]');
  slow(1500);
  await call('Management Office');
  await expect(busy).toHaveAccessibleName('Call Management Office');
  await app.shot('intercom-connecting');
  await page.getByText('Lobby Concierge (Block A)').click();
  await app.sees('IntercomDetailsScreen');
  await page.goBack();
  await expect(busy).toHaveCount(0);
  slow(3000);
  slow(500);
  await call('Management Office');
  await call('Guard House');
  await app.sees('IntercomCallScreen');
  await expect(page.getByTestId('page Intercom Call').getByText('Guard House')).toBeVisible();
  await page.waitForTimeout(3000);
  await page.getByText('End Call').click();
  await app.sees('IntercomListScreen');
  expect(server.received.filter(({ path }) => path === '/intercom/makeCall')).toHaveLength(1);
});

test('a call without sound says so', async ({ app, page }) => {
  await app.startAtHome();
  await hearCalls(app);
  await deliver(app, { ...call, session_id: 'over' });
  await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
  await expect(page.getByText('You may not hear each other.')).toBeVisible();
  await app.shot('call-silent');
});

test('answers that hang keep nobody from the guards, nor from the number for medical help', async ({ app, page, server }) => {
  const home = [
    '/owner/project/listProject',
    '/owner/issue/getIssue',
    '/owner/auth/user',
    '/owner/plan/getIssueUpdateAppointmentInfo',
  ];
  const hanging = [...home, '/visitor/upcomingVisitor', '/visitor/historyVisitor'];
  /** As many as a browser asks for at a time. */
  const hang = async () => {
    server.faults.push(...hanging.map((path) => ({ path, kind: 'slow' as const, milliseconds: 30_000 })));
    await app.open('HomeScreen', { refreshing: true });
    await expect.poll(() => server.faults.length).toBeLessThanOrEqual(2);
    await app.open('VisitorManagementScreen', { unit_id: 1001 });
    await expect.poll(() => server.faults.length).toBe(0);
  };
  await app.startAtHome();
  await page.waitForLoadState('networkidle');
  const numbers = await app.addressesOpened();
  const heard = await hearCalls(app);
  await hang();
  await app.open('MedicalCallScreen', { unit_id: 1001 });
  await press(app, 'Call the emergency medical team');
  await expect.poll(numbers).toHaveLength(1);

  await hang();
  await deliver(app, call);
  await page.getByRole('dialog', { name: 'Incoming call' }).getByText('Answer').click();
  await expect.poll(heard).toContain('joined audio-1 with T1==audio-1');
  await press(app, 'End Call');

  await hang();
  await app.open('IntercomDetailsScreen', { item: { id: 1, name: 'Guard House' } });
  await press(app, 'Call');
  await app.answer('Call');
  await app.sees('IntercomCallScreen');
});
