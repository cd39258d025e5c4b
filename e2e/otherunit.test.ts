import { type App, expect, test } from './app';
import { press, reads, says } from './hand';

/** While a unit of one project is chosen, each message and each row about a unit of another one stays with its own. */

const own = { unit_id: 1001, project_id: 101 };
const other = { UNIT_ID: 1012, UNIT_NAME: 'No. 29', PROJECT_ID: '102', USER_ROLE: 'representative', CLEARANCE_LETTER: false };
const unitNames = ['drawing_plan_id', 'plan_id', 'unit_id'];

const message = (text: string) => async (app: App) => {
  await app.open('InboxScreen');
  await app.page.getByTestId('page Inbox').getByText(text).click();
};

const row = (route: Parameters<App['open']>[0], name: string | RegExp) => async (app: App) => {
  await app.open(route, { ...own, unit_name: 'A-12-05' });
  await app.page.getByRole('button', { name }).first().click();
};

const cancelAppointment = async (app: App) => {
  await press(app, 'Cancel Appointment');
  await app.answer('YES');
  await app.page.getByPlaceholder('Reason').fill('We travel');
  await press(app, 'OK');
  await says(app, 'Appointment has been cancelled.');
};

const deleteIssue = async (app: App) => {
  await press(app, 'Delete Issue');
  await app.answer('YES');
  await app.page.getByLabel('Reason').fill('It is none');
  await press(app, 'Submit');
  await app.answer('YES');
  await says(app, 'Issue deleted successfully');
};

const editIssue = async (app: App) => {
  await press(app, 'Edit Issue');
  await press(app, 'Next');
  await app.sees('AddIssueScreen');
};

const payOnline = async (app: App) => {
  await press(app, 'Payment');
  await press(app, 'Online Payment');
  await press(app, 'Confirm');
  await app.sees('BillingGatewayScreen');
};

const cancelPayment = async (app: App) => {
  await press(app, 'Cancel Payment');
  await app.page.getByPlaceholder('Enter cancellation reason...').fill('Wrong amount');
  await press(app, 'Submit');
  await reads(app, 'Your payment has been successfully cancelled.');
  await app.sees('BillingManagementScreen');
};

const bookInspection = async (app: App) => {
  const { page } = app;
  await page.getByText('one hour').scrollIntoViewIfNeeded();
  await press(app, 'Agree and Next');
  await page.getByRole('button', { name: 'Next month' }).click();
  const day = page.getByRole('button', { name: /, Available$/ });
  await day.first().click();
  await press(app, 'Next');
  await page.getByRole('radio').first().click();
  await press(app, 'Next');
  await page.getByRole('checkbox', { name: /^I accept/ }).click();
  await press(app, 'Confirm');
  await app.answer('NO');
  await app.answer('YES');
  await says(app, 'You have successfully made an appointment.');
};

const cancelAccess = async (app: App) => {
  await app.page.getByRole('button', { name: /^Rectification Appointment/ }).click();
  await press(app, 'Cancel Appointment');
  await app.page.getByPlaceholder('Cancellation reason...').fill('Not at home');
  await press(app, 'Submit');
  await app.answer('YES');
  await says(app, 'Appointment has been cancelled.');
};

const cancelVisit = async (app: App) => {
  await press(app, 'Cancel visit');
  await app.answer('YES');
  await reads(app, 'You have successfully cancel this visit session.');
  await app.sees('VisitorManagementScreen');
};

const startPlan = async (app: App) => {
  await press(app, 'Proceed');
  await app.sees('PlanScreen');
};

type Road = [open: (app: App) => Promise<void>, act: (app: App) => Promise<void>, path: string, fields?: Record<string, unknown>];

/** How it is opened, what is done there, and what the server gets of that. */
const roads: Record<string, Road> = {
  'message of an appointment': [
    message('Your rectification appointment'),
    cancelAppointment,
    '/owner/appointment/cancelAppointment',
  ],
  'message of an issue to edit': [message('has been Lodged'), editIssue, '/issue/getGeneralSettingByLocation'],
  'message of an issue to delete': [message('has been Lodged'), deleteIssue, '/owner/issue/deleteIssue'],
  'message of an invoice': [message('Invoice INV-2051 is ready'), payOnline, '/bms/makePaymentTransaction'],
  'message of a payment': [message('Your proof is here'), cancelPayment, '/bms/cancelPaymentTransaction'],
  'row of an appointment': [
    row('AppointmentViewMoreScreen', /02:00 PM/),
    cancelAppointment,
    '/owner/appointment/cancelAppointment',
  ],
  'row of an issue': [row('IssuesScreen', /101-7001/), deleteIssue, '/owner/issue/deleteIssue'],
  'row of a visit': [row('VisitorManagementScreen', /Tan Mei Ling/), cancelVisit, '/visitor/cancelVisitor'],
  'row of an access item': [row('DashboardScreen', 'View Access Item'), cancelAccess, '/owner/appointment/cancelAppointment'],
  'new issue': [row('DashboardScreen', 'Add Issue'), startPlan, '/owner/plan/getLocationByUnit'],
  'new appointment': [
    async (app) => {
      app.server.world.appointments = [];
      await row('DashboardScreen', 'Make Appointment')(app);
    },
    bookInspection,
    '/owner/appointment/makeAppointment',
    { appointment_attendee_type: 'owner' },
  ],
};

for (const [name, [open, act, path, fields = {}]] of Object.entries(roads))
  test(`${name} of another project`, async ({ app, page, server }) => {
    const { world } = server;
    const project = world.project(102).project_name;
    const lodged = world.issues.find(({ plan_id, status }) => plan_id === own.unit_id && status === 'Lodged')!;
    const news = { unit_id: own.unit_id, date_time: '2025-03-09 10:00:00', read_status: 0 } as const;
    world.notifications.unshift(
      { ...news, id: 1, type: 'status', issue_id: lodged.id },
      {
        ...news,
        id: 2,
        type: 'payment_received',
        title: 'We look at it',
        message: 'Your proof is here.',
        reference_number: 'PAY-1203',
      },
    );
    await app.startAtHome();
    await expect(page.getByLabel('Refreshing')).toBeHidden();
    await app.phone(({ phone }, chosen) => void Object.assign(phone.Global, chosen), { ...other, PROJECT_NAME: project });
    server.received.length = 0;
    await open(app);
    await act(app);
    await app.shot(`other-${name.replaceAll(' ', '-')}`);
    const inFront = page.locator('[data-testid^="page "]:visible').last();
    await expect(inFront).not.toContainText(project);
    await expect(inFront).not.toContainText(other.UNIT_NAME);
    const asked = server.received.filter((each) => each.path !== '/apilog/add');
    expect(asked.filter((each) => each.path === path).at(-1)?.fields).toMatchObject(fields);
    for (const each of asked)
      for (const [key, value] of Object.entries(each.fields)) {
        if (unitNames.includes(key)) expect([each.path, String(value)]).toEqual([each.path, '1001']);
        if (key === 'project_id') expect([each.path, String(value)]).toEqual([each.path, '101']);
      }
  });
