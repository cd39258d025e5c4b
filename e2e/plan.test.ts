import type { Page } from '@playwright/test';
import type { IssueFormParams } from '../src/defects/AddIssueScreen';
import { brands, expect, test, type App } from './app';
import { reads } from './hand';
import { addPhoto, choose, submit } from './onForm';
import { atRest, connect, middleOf, onPage, startInUnit, tapRoom, unit, unitId, width } from './onPlan';

async function pinStandsAt(page: Page, at: { x: number; y: number }) {
  const tip = async () => {
    const pin = (await page.getByTestId('pin').boundingBox())!;
    return Math.hypot(pin.x + pin.width / 2 - at.x, pin.y + pin.height - at.y);
  };
  await expect.poll(tip).toBeLessThan(2);
}

async function goNext(app: App): Promise<IssueFormParams> {
  await app.page.getByRole('button', { name: 'Next', exact: true }).click();
  await app.sees('AddIssueScreen');
  return app.phone(({ phone }) => phone.paramsInFront() as IssueFormParams);
}

for (const brand of brands) {
  test.describe(brand, () => {
    test.use({ brand });

    test('a defect is placed on the plan of a unit, with and without a connection', async ({ app, page, server }) => {
      await startInUnit(app);
      await app.open('PlanScreen', unit);
      await expect(page.getByText('Please select a location to add issue.')).toBeVisible();
      await app.shot('plan');
      await pinStandsAt(page, await tapRoom(app, unitId, 'Kitchen'));
      await expect(page.getByText('Kitchen')).toBeVisible();
      await app.shot('plan-selected');

      await tapRoom(app, unitId, 'Master Bedroom');
      await expect(page.getByText('Out Of Range')).toBeVisible();
      await app.answer('OK');

      // Enlarged around the kitchen, the pin still goes where the finger is.
      const middle = await onPage(app, unitId, middleOf(app, unitId, 'Kitchen'));
      await page.mouse.move(middle.x, middle.y);
      await page.mouse.wheel(0, -700);
      await pinStandsAt(page, await tapRoom(app, unitId, 'Kitchen', 60));
      await app.shot('plan-enlarged');

      const form = await goNext(app);
      const { id, x, y } = middleOf(app, unitId, 'Kitchen');
      const { width: planWidth, height } = server.world.plan(unitId);
      expect(form).toMatchObject({
        plan_id: unitId,
        location_id: id,
        location_name: 'Kitchen',
        title: 'Add Issue Details',
        unit_name: 'A-12-05',
        backPage: 'Home',
      });
      // 28 points of free strip, and the frame's width in place of its height.
      const tapY = (y / height) * ((width * height) / planWidth - 28) + 28;
      expect(Math.abs(Number(form.position_x) - (x + 60 - 6.67))).toBeLessThan(2);
      expect(Math.abs(Number(form.position_y) - ((tapY / width) * height - 10))).toBeLessThan(3);

      await connect(app, false);
      await app.open('PlanScreen', unit);
      await expect(page.getByText('Please select a location to add issue.')).toBeVisible();
      await tapRoom(app, unitId, 'Yard');
      expect(await goNext(app)).toMatchObject({ location_name: 'Yard', plan_id: unitId });
    });

    test('the tutorial opens after the first sign-in, and where it was left by the help button', async ({ app, page }) => {
      await startInUnit(app);
      await app.phone(({ phone }) => Object.assign(phone.Global, { FIRSTTIME: true }));
      await app.open('PlanScreen', unit);
      const turn = (control: string) => page.getByRole('button', { name: control, exact: true }).last().click();
      await expect(page.getByText('Tap the room', { exact: true })).toBeVisible();
      await app.shot('tutorial');
      await turn('Next');
      await turn('Skip');
      await expect(page.getByText(/How To Add Issue/)).toBeHidden();
      await turn('Help');
      await expect(page.getByText('Place the pin')).toBeVisible();
      await turn('Next');
      await app.shot('tutorial-end');
      await turn('Done');
      await turn('Help');
      await expect(page.getByText('Tap the room', { exact: true })).toBeVisible();
    });

    test('common areas open from one plan to the next and back', async ({ app, page, server }) => {
      const plan = (name: string) => server.world.plans.find((each) => each.name.includes(name))!;
      const [site, facilities, gymnasium] = [plan('Site'), plan('Facilities'), plan('Gymnasium')];
      const openNext = async (from: typeof site, to: typeof site) => {
        const link = from.drill!.find(({ link_plan_id }) => link_plan_id === to.id)!;
        const at = await onPage(app, from.id, { x: link.pos_x, y: link.pos_y });
        await page.mouse.click(at.x, at.y - 10);
      };
      await startInUnit(app);
      for (const online of [true, false]) {
        await connect(app, online);
        await app.open('PlanScreen', { ...unit, type: 'commonarea' });
        await expect(page.getByText(`${site.name},`)).toBeVisible();
        await app.shot('common-area');
        await expect(page.getByRole('button', { name: `Open ${facilities.name}` })).toBeVisible();
        await tapRoom(app, site.id, 'Playground');
        await expect(page.getByText('You have selected :')).toBeVisible();

        // The playground isn't on the next plan: the choice is gone.
        await openNext(site, facilities);
        await expect(page.getByText(`${site.name} > ${facilities.name}`)).toBeVisible();
        await expect(page.getByText('You have selected :')).toBeHidden();
        await openNext(facilities, gymnasium);
        await expect(page.getByText(`> ${gymnasium.name}`)).toBeVisible();
        await app.shot('common-area-deep');
        await page.getByRole('button', { name: 'Close' }).click();
        await expect(page.getByText(`${site.name} > ${facilities.name}`)).toBeVisible();
        await tapRoom(app, facilities.id, 'Wading Pool');
        expect(await goNext(app)).toMatchObject({ plan_id: facilities.id, location_name: 'Wading Pool' });
      }
    });
  });
}

test('an issue is edited where its pin stands; the next lodging begins anew', async ({ app, page, server }) => {
  const issue = server.world.issues.find(({ plan_id }) => plan_id === unitId)!;
  const room = server.world.plan(unitId).locations.find(({ id }) => id === issue.location_id)!;
  const edit = {
    ...unit,
    backPage: undefined,
    action: 'edit_issue',
    location_id: String(issue.location_id),
    location_name: room.name,
    issue_content: { id: 'temp', pos_x: issue.pos_x, pos_y: issue.pos_y },
  };
  await startInUnit(app);
  await app.open('PlanScreen', edit);
  await expect(page.getByText('Edit Issue')).toBeVisible();
  await expect(page.getByText(room.name, { exact: true })).toBeVisible();
  await expect(page.getByTestId('pin')).toBeVisible();
  await app.shot('plan-edit');
  const { position_x, position_y, title, action } = await goNext(app);
  expect({ position_x, position_y, title, action }).toEqual({
    position_x: issue.pos_x,
    position_y: issue.pos_y,
    title: 'Edit Details',
    action: 'edit_issue',
  });

  await app.open('PlanScreen', edit);
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Cancel edit issue?')).toBeVisible();
  await app.answer('NO');
  await page.getByRole('button', { name: 'Reselect' }).click();
  await expect(page.getByTestId('pin')).toBeHidden();
  // A tap beside all rooms leaves nothing to go on with.
  const corner = await onPage(app, unitId, { x: 5, y: 5 });
  await page.mouse.click(corner.x, corner.y);
  await expect(page.getByText('Please select a location to add issue.')).toBeVisible();
  await tapRoom(app, unitId, 'Yard');
  await expect(page.getByText('Edit Issue')).toBeVisible();

  await app.open('PlanScreen', unit);
  await expect(page.getByRole('heading', { name: 'Add Issue' })).toBeVisible();
  await expect(page.getByTestId('pin')).toBeHidden();
  // At once on the same spot it would count as the second half of a double tap.
  await tapRoom(app, unitId, 'Kitchen');
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page.getByText('Cancel add issue?')).toBeVisible();
  await app.answer('YES');
  await expect(page.getByTestId('plan')).toBeHidden();
});

/** The home asks for the plan of the chosen unit. */
const homeHasPlan = (app: App) =>
  expect.poll(() => app.phone(({ phone }, id) => phone.store.readData(`PLAN_UNIT_${id}`), unitId)).toBeTruthy();

test('what the server withholds never traps the owner on the plan', async ({ app, page, server }) => {
  const succeedWith = (path: string, reply: object) =>
    page.route(`**${path}*`, (route) => route.fulfill({ json: { AppData: { status: 'success' }, ...reply } }), { times: 1 });
  const [planPath, settingsPath] = ['/owner/plan/getLocationByUnit', '/issue/getGeneralSettingByLocation'];
  await startInUnit(app);
  await homeHasPlan(app);

  // Without a size or a room, or with something else in their place, there is nothing to select.
  const plans = [[], [{ width: '800', height: 600, image: 5, location: { id: 1 } }], [{ width: 800, height: 600, location: [] }]];
  for (const [index, Data] of plans.entries()) {
    await succeedWith(planPath, { Data });
    await app.open('PlanScreen', { ...unit, unit_id: index + 1, action: index < 2 ? 'edit_issue' : undefined });
    await expect(page.getByText('This location has not been configured yet.')).toBeVisible();
    await page.getByRole('button', { name: 'Close' }).click();
    await expect(page.getByText('This location has not been configured yet.')).toBeHidden();
  }

  await app.open('PlanScreen', unit);
  await expect(page.getByTestId('plan')).toBeVisible();
  server.faults.push({ path: planPath, kind: 'drop request' });
  await app.open('PlanScreen', { ...unit, unit_id: server.world.unit('A-15-08').id });
  await expect(page.getByText('Sorry.\nServer cannot be reached.')).toBeVisible();
  await app.answer('OK');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByTestId('plan')).toBeVisible();
  // Both taps ask ahead: what is refused then, only "Next" tells.
  server.faults.push({ path: settingsPath, kind: 'refuse', message: 'This unit is locked.', times: 3 });
  // On a bad line the plan that the phone keeps will do, and nobody waits long for a better one.
  for (const [kind, room] of [
    ['drop request', 'Kitchen'],
    ['slow', 'Yard'],
  ] as const) {
    server.faults.push({ path: planPath, kind, milliseconds: 20_000 });
    await app.open('PlanScreen', unit);
    await tapRoom(app, unitId, room);
  }

  await page.getByRole('button', { name: 'Next', exact: true }).click();
  await expect(page.getByText('This unit is locked.')).toBeVisible();
  await app.answer('OK');
  const roads = [
    () => server.faults.push({ path: settingsPath, kind: 'refuse', message: 'Sorry, LOCATION not found!' }),
    () => server.faults.push({ path: settingsPath, kind: 'drop reply' }),
    () => succeedWith(settingsPath, {}),
  ];
  for (const prepare of roads) {
    await prepare();
    expect(await goNext(app)).toMatchObject({ location_name: 'Yard' });
    await app.open('PlanScreen');
    await expect(page.getByTestId('pin')).toBeVisible();
  }
});

test('on a plan that the developer has replaced the pin is placed again; a new picture alone leaves it', async ({
  app,
  page,
  server,
}) => {
  const path = '/owner/plan/getLocationByUnit';
  const plan = server.world.plan(unitId);
  const hint = page.getByText('Please select a location to add issue.');
  const open = async () => {
    server.faults.push({ path, kind: 'slow', milliseconds: 3000 });
    await app.open('PlanScreen', unit);
    await tapRoom(app, unitId, 'Kitchen');
    await expect(hint).toBeHidden();
  };
  await startInUnit(app);
  await homeHasPlan(app);

  plan.image = server.world.plans.find(({ image }) => image !== plan.image)!.image;
  await open();
  await expect
    .poll(() => page.getByTestId('plan').locator('img').first().getAttribute('src'), { timeout: 6000 })
    .toContain(plan.image);
  await expect(page.getByTestId('pin')).toBeVisible();

  plan.width += 50;
  await app.open('HomeScreen');
  await open();
  await expect(page.getByText('Please place the pin again.')).toBeVisible({ timeout: 6000 });
  await expect(hint).toBeVisible();

  // It comes when the form is open already.
  plan.width += 50;
  await app.open('HomeScreen');
  await open();
  await goNext(app);
  await choose(app, 'Built-in Cabinet', 'Kitchen Cabinet', 'Door misaligned');
  await addPhoto(app);
  await expect
    .poll(() => app.phone(({ phone }, id) => phone.store.readRecord<{ width: number }>(`PLAN_UNIT_${id}`)?.width, unitId))
    .toBe(plan.width);
  await page.getByRole('button', { name: 'Submit' }).click();
  await reads(app, 'The plan has changed. Please place the pin again.');
  await expect(hint).toBeVisible();
  await tapRoom(app, unitId, 'Kitchen');
  await goNext(app);
  await submit(app, 'Are you sure to add this issue?');
  await reads(app, 'Issue created successfully');
});

test('a tall common area goes on below the screen', async ({ app, page, server }) => {
  const site = server.world.plans.find(({ name }) => name.includes('Site'))!;
  site.height *= 3;
  for (const room of site.locations) {
    room.pos_y *= 3;
    for (const point of room.points) point.y *= 3;
  }
  await startInUnit(app);
  await app.open('PlanScreen', { ...unit, type: 'commonarea' });
  const frame = page.getByTestId('plan');
  const top = (await atRest(frame)).y;
  await page.mouse.move(200, 600);
  await page.mouse.down();
  await page.mouse.move(200, 300, { steps: 5 });
  await page.mouse.up();
  await expect.poll(async () => (await frame.boundingBox())!.y).toBeLessThan(top - 200);
  await page.waitForTimeout(300);
  await pinStandsAt(page, await tapRoom(app, site.id, 'Playground'));
  await expect(page.getByText('Playground')).toBeInViewport();
});

test('a foldable that opens shows the plan as large as it has room, and pins go where the finger is', async ({ app, page }) => {
  await startInUnit(app);
  await app.open('PlanScreen', unit);
  const plan = page.getByTestId('plan');
  await tapRoom(app, unitId, 'Kitchen');
  const before = (await plan.boundingBox())!;
  await page.setViewportSize({ width: 2 * width, height: 1300 });
  await expect.poll(async () => (await plan.boundingBox())!.width).toBeGreaterThan(1.5 * before.width);
  await pinStandsAt(page, await tapRoom(app, unitId, 'Kitchen', 40));
});

test('the plan of the chosen unit is there without a connection, though it was never opened', async ({ app, page, server }) => {
  await app.startAtHome();
  await homeHasPlan(app);
  await page.waitForLoadState('networkidle');
  await connect(app, false);
  const before = server.received.length;
  await page.getByRole('button', { name: 'Add Issue' }).click();
  await tapRoom(app, unitId, 'Kitchen');
  await expect(page.getByRole('button', { name: 'Next', exact: true })).toBeVisible();
  await expect(page.getByTestId('plan').locator('img').first()).toHaveAttribute('src', /^blob:/);
  expect(server.received).toHaveLength(before);
});
