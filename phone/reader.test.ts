import { expect, test } from './app';
import { tapRoom } from './onPlan';

test('a screen reader goes to the sheet that opens, finds nothing behind it, and comes back', async ({ phone }) => {
  await phone.startAtHome();
  await phone.press('chosen-unit');
  await expect.poll(() => phone.reads().at(-1)).toBe('Select Property');
  expect([phone.hears('Close'), phone.hears('Menu')]).toEqual([true, false]);
  await phone.press('Close');
  await expect.poll(() => phone.reads().at(-1)).toBe('chosen-unit');
  expect(phone.hears('Menu')).toBe(true);
});

test('each press sends a screen reader to one place: what has opened, or where it was before', async ({ phone }) => {
  await phone.startAtHome();
  const places = ['Home'];
  await expect.poll(phone.reads).toEqual(places);
  const leadsTo = async (...steps: [button: string | RegExp, place: string][]) => {
    for (const [button, place] of steps) {
      await phone.press(button);
      places.push(place);
      await expect.poll(phone.reads).toEqual(places);
    }
  };
  await leadsTo(['Menu', 'Side menu'], ['Inbox', 'Inbox'], ['Back', 'Menu'], [/^Add\s+Issue$/, 'Add Issue']);
  await tapRoom(phone, 1001, 'Kitchen');
  await leadsTo(
    [/^next$/i, 'Add Issue Details'],
    [/^Category/, 'Category'],
    ['Plumbing & Sanitary', 'Issue Type'],
    ['Basin', 'Issue'],
    ['Slow drainage', 'Category Plumbing & Sanitary'],
    ['Upload Image', 'Select a Photo'],
    ['Choose From Library', 'Draw on the photo'],
    ['SAVE', 'Upload Image'],
    ['Photo 1', 'Select a Photo'],
    ['View Image', 'Picture'],
    ['Close', 'Photo 1'],
  );
  phone.open('VisitorManagementScreen');
  places.push('Visitor Management');
  await expect.poll(phone.reads).toEqual(places);
  await leadsTo(['Add Visitor', 'Select an action'], ['Register New Visitor', 'Register New Visitor']);
  phone.open('EformDetails', { eform_config_id: 502 });
  await leadsTo(['Submit', 'Alert Please fill Direction'], ['OK', '* Direction:']);

  phone.open('ForgotScreen');
  places.push('Forgot Password');
  await expect.poll(phone.reads).toEqual(places);
  await phone.fill('Email :', 'ann@example');
  await phone.gesture('Email :', 'onSubmitEditing', () => ({}));
  places.push('Alert Email is not valid.');
  await expect.poll(phone.reads).toEqual(places);
  await leadsTo(['OK', 'Email :']);
});

test('iPhones say once that nothing was signed, and that the connection is gone', async ({ phone }) => {
  test.skip(phone.system === 'android', 'Android says by itself what changes on the page');
  const said = () => phone.calls.flatMap(({ method, values }) => (/\.announceFor/.test(method) ? values[0] : []));
  await phone.startAtHome();
  phone.open('EformDetails', { eform_config_id: 501 });
  await phone.press('Sign here', 'Confirm');
  await expect.poll(said).toEqual(['Nothing was signed.']);
  phone.open('DashboardScreen', { unit_id: 1001, unit_name: 'A-12-05' });
  await phone.sees('DashboardScreen');
  phone.open('SyncScreen');
  await phone.sees('SyncScreen');
  phone.cutConnection();
  await expect.poll(said).toEqual(['Nothing was signed.', 'You are currently in offline mode']);
});
