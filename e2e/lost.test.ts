import { isoDay } from '../server/data/dates';
import { stateHoliday } from '../server/data/facilities';
import { photo } from '../server/data/issues';
import { sampleServices } from '../server/data/marketplace';
import { clientAnnouncements } from '../server/data/notices';
import { sampleFavourites, sampleVisits, type Visit } from '../server/data/visitors';
import type { Brand, Fault } from '../server/frame';
import type { Slot, World } from '../server/world';
import type { RouteName } from '../src/core/navigation/routeTable';
import { expect, test, type App } from './app';
import { press, reads } from './hand';
import { chooseCourt, confirm, openBookings, takeSlot } from './onFacility';
import { addPhoto, record, submit } from './onForm';
import { addPicture, draw } from './pictures';

/**
 * Every form on a line that loses answers, and with a server that refuses everything. A first press sends what the page
 * shows; what the next one does after a try without an answer, `next` says. A new form of the app gets an entry here.
 */
interface Form {
  /**
   * What changes or ends something `goes out` again, without a question. What adds something `asks` first; where a second
   * one costs money or can't be taken back, it `looks` through the server's list before that. Issues, payments and
   * passwords have ways of their own in which the app `knows` what has become of the last try.
   */
  next: 'goes out' | 'asks' | 'looks' | 'knows';
  /** What the user reads when the server refuses to do again what it has done. */
  saysAgain?: string;
  /** Of what it `looks` for: there can only be one. */
  onlyOne?: true;
  /** Empty for nobody: a guest, or who has no account yet. */
  user?: string;
  brand?: Brand;
  /** The request that may lose its answer. */
  path: string;
  /** Opens the form and fills it in with the first entry. */
  open: (app: App) => Promise<unknown>;
  /** Makes the second entry of it. */
  change?: (app: App) => Promise<unknown>;
  /** Presses "Submit", and answers its question. */
  submit: (app: App) => Promise<unknown>;
  /** What else is asked after a lost answer. */
  afterLoss?: (app: App) => Promise<unknown>;
  /** What the user reads when the server has it. */
  says?: string;
  /** A text that stands on the page then. */
  shows?: string;
  /** Where the app leads then. */
  leadsTo?: RouteName;
  /** Where it leads instead when the last try was found. */
  foundLeadsTo?: RouteName;
  /** What the server has of it, each by what tells them apart. */
  stored: (world: World) => unknown[];
  first?: unknown;
  second?: unknown;
  /** Somebody else enters what looks the same. */
  byAnother?: (world: World) => void;
  /** Theirs leaves no room for this user's own: what is read then. */
  refused?: string;
  /** What the user reads when the server refuses it without a word, where that isn't the usual text. */
  saysNo?: string;
}

/** The home screen has chosen its unit. */
const hasUnit = ({ page }: App) => expect(page.getByTestId('chosen-unit')).toContainText('A-12-05');

/** Fills in the form for moving in. */
async function fillForm(app: App, plate: string): Promise<void> {
  const { page } = app;
  await hasUnit(app);
  await app.open('EformDetails', { eform_config_id: 502 });
  await page.getByRole('radio', { name: 'Moving in' }).click();
  await page.getByRole('button', { name: /^Date and Time/ }).click();
  await page.getByRole('button', { name: /, 5 \w+ \d{4}/ }).click();
  await page.getByRole('radio', { name: '05' }).last().click();
  await press(app, 'Confirm');
  await fill('Lorry Plate No.:', plate)(app);
}

function addLink({ links }: World, title: string): void {
  const link = { id: 1, username: 'owner', unit_id: 1001, title, url_code: 'L1', created_at: '09-03-2025' };
  links.push({ ...link, status: 1 });
}

async function openLink(app: App): Promise<void> {
  const { world, origin } = app.server;
  addLink(world, 'Painter');
  await app.open('ThirdPartyDetailsScreen', { item: { ...world.links[0], path: `${origin}/defects` } });
}

/** Opens the last step of a booking, and accepts its terms. */
async function book(app: App, appointment_type: Slot['type'], unit_name: string, start_time: string, names: string[] = []) {
  const { world } = app.server;
  const { id: drawing_plan_id, project_id } = world.unit(unit_name);
  const isFree = (each: Slot) => each.type === appointment_type && each.start_time === start_time && each.taken < each.created;
  const { id: slot_id, day: start_date } = world.slots.find(isFree)!;
  const representative_list = names.map((name) => world.user(name));
  const appointment = { project_id, drawing_plan_id, unit_name, appointment_type, slot_id, start_date, start_time };
  await app.open('AppointmentConfirmationScreen', { appointment_info: { ...appointment, representative_list } });
  await app.page.getByRole('checkbox', { name: /^I accept/ }).check();
}

const openExtension = (app: App) => app.open('EOTRequestDetailsScreen', { data: app.server.world.eotRequests[0] });
const extension = ({ eotRequests }: World) =>
  eotRequests.slice(0, 1).flatMap(({ status }) => (status === 'Pending' ? [] : status));

/** An issue that can still be changed. */
const lodged = ({ issues }: World) => issues.find(({ id }) => id === 7001);

const fill = (label: string, text: string) => (app: App) => app.page.getByLabel(label, { exact: true }).fill(text);

const pressSurely =
  (button: string, yes = 'YES') =>
  async (app: App) => {
    await press(app, button);
    await app.answer(yes);
  };

const unit = { unit_id: 1001, project_id: 101 };

/** The 12th of the next month. */
async function chooseDay(app: App, field: string | RegExp = /^Date/) {
  await press(app, field);
  await press(app, 'Next month');
  await press(app, /, 12 \w+ \d{4}/);
}

function visitOfAnn() {
  const [visit] = sampleVisits() as [Visit];
  const today = new Date();
  const expected_arrival_date = isoDay(new Date(today.getFullYear(), today.getMonth() + 1, 12));
  return { ...visit, expected_arrival_date, visitors: [{ ...visit.visitors[0]!, name: 'Ann' }] };
}

/** For what a form takes away or ends: 'gone', once it is. */
const without = (isThere: boolean) => (isThere ? [] : ['gone']);

/** The names that differ from those of the sample data. */
const changesOf = (now: { name: string }[], before: { name: string }[]) =>
  now.map(({ name }) => name).filter((name, index) => name !== before[index]?.name);

const enterHousemate = (type: 'Resident' | 'Tenant', ic: string) => async (app: App) => {
  await app.open('EusersMainScreen');
  await app.open(`Add${type}DetailsScreen`, { type, ic, item: {}, unit_id: 1001 });
  await fill('Name', 'Ann')(app);
  await fill('Email', 'ann@example.com')(app);
  await app.page.getByRole('checkbox').click();
};

function openHousemate(app: App) {
  const [user] = app.server.world.household;
  return app.open('EditUserDetailsScreen', { unit_id: 1001, item: { ...user, user_name: user?.name } });
}

const enterNominee = (name: string) => async (app: App) => {
  await fill('Full Name as per NRIC', name)(app);
  await fill('NRIC (I/C) No. or Passport No.', `A1234567 ${name}`)(app);
  await fill('Contact No.', '0125550100')(app);
  await fill('Email Address', 'someone@example.com')(app);
};

async function registerForEvent(app: App) {
  const eventDetails = clientAnnouncements('lumo').find(({ id }) => id === 302);
  await app.open('EventRegisterScreen', { eventDetails });
  await app.page.getByRole('checkbox').click();
}

async function enterCode({ page, server }: App, key: string) {
  await expect.poll(() => server.world.codes.get(key)).toBeTruthy();
  await page.getByLabel('One-time code').fill(server.world.codes.get(key)!);
}

const enterUsername = (name: string) => (app: App) => app.page.getByPlaceholder('e.g. EliVance123').fill(name);

const ownService = ({ server }: App) => server.world.services.find((each) => each.username === 'owner')?.id;

const forms: Record<string, Form> = {
  'a new e-form': {
    next: 'asks',
    path: '/owner/eForm/submitEForm',
    open: (app) => fillForm(app, 'Ann'),
    change: fill('Lorry Plate No.:', 'Ben'),
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully submitted this form',
    stored: ({ submissions }) => submissions.map(({ answers }) => answers[3]),
  },
  'an amendment of an e-form': {
    next: 'goes out',
    path: '/owner/eForm/updateEForm',
    open: async (app) => {
      await hasUnit(app);
      await app.open('EformMainScreen');
      await app.page.getByText('#EF-7003').click();
      await fill('Contractor Company:', 'Ann')(app);
    },
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully submitted this form',
    saysAgain: 'This form can no longer be changed.',
    stored: ({ submissions }) => submissions.flatMap(({ status, answers }) => (status === 'Resubmitted' ? answers[31]! : [])),
  },
  'an access link': {
    next: 'asks',
    path: '/third-party/auth/generateCode',
    open: async (app) => {
      // Another one of that name is wanted.
      addLink(app.server.world, 'Ann');
      await hasUnit(app);
      await app.phone(({ phone }) => phone.store.storeData('HAS_SEEN_3RD_PARTY_TUTORIAL', '1'));
      await app.open('ThirdPartyScreen');
      await app.page.getByText('Ann', { exact: true }).waitFor();
      await press(app, 'Add');
      await app.page.getByPlaceholder('Enter Link Name').fill('Ann');
    },
    change: ({ page }) => page.getByPlaceholder('Enter Link Name').fill('Ben'),
    submit: (app) => press(app, 'Create'),
    says: '3rd party link has been successfully created.',
    // The newest is the first.
    stored: ({ links }) => links.map(({ title }) => title).reverse(),
  },
  'the name of an access link': {
    next: 'goes out',
    path: '/third-party/auth/update',
    open: async (app) => {
      await openLink(app);
      await press(app, 'Change Link Name');
      await app.page.getByPlaceholder('Enter Link Name').fill('Ann');
    },
    change: ({ page }) => page.getByPlaceholder('Enter Link Name').fill('Ben'),
    submit: (app) => press(app, 'Update'),
    says: '3rd party link name has been successfully updated.',
    stored: ({ links }) => links.flatMap(({ title }) => (title === 'Painter' ? [] : title)),
  },
  'an access link that is blocked': {
    next: 'goes out',
    path: '/third-party/auth/update',
    open: openLink,
    submit: ({ page }) => page.getByRole('switch', { name: 'Link Access' }).click(),
    shows: 'Blocked',
    stored: ({ links }) => links.flatMap(({ status }) => (status ? [] : 'blocked')),
    first: 'blocked',
  },
  'an access link that is deleted': {
    next: 'goes out',
    saysAgain: 'Link not found.',
    path: '/third-party/auth/update',
    open: async (app) => {
      await openLink(app);
      await press(app, 'Delete Link');
    },
    // The question stays until it is done.
    submit: (app) => reads(app, 'Confirm to delete this 3rd party link?', 'Confirm'),
    // The list of the others begins with it.
    leadsTo: 'ThirdPartyTutorialScreen',
    stored: ({ links }) => without(links.length > 0),
    first: 'gone',
  },
  'a facility booking': {
    next: 'looks',
    path: '/owner/facilityV2/submitBooking',
    open: async (app) => {
      await openBookings(app);
      await chooseCourt(app);
      await takeSlot(app, '9:00 AM - 10:00 AM');
    },
    change: async (app) => {
      await press(app, 'Back');
      await takeSlot(app, '1:00 PM - 2:00 PM');
    },
    submit: confirm,
    says: 'Payment Pending',
    stored: ({ facilityBookings }) => facilityBookings.map(({ slots }) => slots.join()),
    first: '09:00 - 10:00',
    second: '13:00 - 14:00',
  },
  'the cancellation of a facility booking': {
    next: 'goes out',
    saysAgain: 'This booking can no longer be cancelled.',
    path: '/owner/facilityV2/cancelBooking',
    open: async (app) => {
      const { facilityBookings } = app.server.world;
      facilityBookings.push({ ...facilityBookings[0]!, batch_number: 4711, day: stateHoliday(), status: 'Approved' });
      await openBookings(app);
      await app.page.getByRole('button', { name: /4711/ }).click();
      await press(app, 'Cancel Booking');
      await app.page.getByPlaceholder('Cancellation reason...').fill('Ann');
    },
    submit: (app) => press(app, 'Submit'),
    leadsTo: 'FacilityBookingScreen',
    stored: ({ facilityBookings }) => facilityBookings.flatMap(({ status, remarks }) => (status === 'Cancelled' ? remarks : [])),
  },
  'a handover appointment': {
    next: 'looks',
    onlyOne: true,
    path: '/owner/appointment/makeAppointment',
    open: async (app) => {
      await book(app, 'handover', 'A-15-08', '11:00:00', ['agent', 'joint']);
      await app.page.getByText('Representative Attending ?').click();
      await press(app, app.server.world.user('agent').name);
    },
    change: async (app) => {
      await press(app, 'Reselect');
      await press(app, app.server.world.user('joint').name);
    },
    submit: async (app) => {
      await press(app, 'Confirm');
      await reads(app, 'Confirm submit appointment?', 'YES');
    },
    says: 'You have successfully made an appointment.',
    stored: ({ appointments }) => appointments.map(({ type, from }) => `${type} ${from}`),
    first: 'Handover 11:00 AM',
  },
  'a joint inspection': {
    next: 'looks',
    path: '/owner/appointment/makeAppointment',
    open: (app) => book(app, 'joint_inspection', 'A-12-05', '11:00:00'),
    change: (app) => book(app, 'joint_inspection', 'A-12-05', '14:00:00'),
    submit: async (app) => {
      await press(app, 'Confirm');
      await reads(app, 'Do you have any representative attending?', 'NO');
      await reads(app, 'Confirm submit appointment?', 'YES');
    },
    says: 'You have successfully made an appointment.',
    leadsTo: 'AppointmentViewMoreScreen',
    stored: ({ appointments }) => appointments.map(({ type, from }) => `${type} ${from}`),
    first: 'Joint Inspection 11:00 AM',
    second: 'Joint Inspection 02:00 PM',
  },
  'the cancellation of an appointment': {
    next: 'goes out',
    saysAgain: 'This appointment can no longer be cancelled.',
    path: '/owner/appointment/cancelAppointment',
    open: async (app) => {
      await app.open('AppointmentViewMoreScreen', { unit_id: 1001, title: 'Listing' });
      await app.page.getByText('02:00 PM').click();
      await press(app, 'Cancel Appointment');
      await app.answer('YES');
      await app.page.getByPlaceholder('Reason').fill('Ann');
    },
    submit: (app) => press(app, 'OK'),
    says: 'Appointment has been cancelled.',
    stored: ({ appointments }) => appointments.flatMap(({ id, reason }) => (id === 803 && reason) || []),
  },
  'the sign-off of what was put right': {
    next: 'looks',
    onlyOne: true,
    path: '/owner/issue/oaSignOff',
    open: async (app) => {
      await app.open('POAScreen', { drawing_plan_id: 1001 });
      await app.page.getByRole('button', { name: 'Accept' }).first().click();
      await press(app, 'Next');
      await press(app, 'Next');
      await app.page.getByRole('checkbox', { name: /^I accept/ }).click();
      await app.page.getByPlaceholder('Name').fill('Ann');
      await press(app, 'Sign here');
      await draw(app, 'Signature', [0.2, 0.2], [0.8, 0.8]);
      await press(app, 'Confirm');
    },
    change: ({ page }) => page.getByPlaceholder('Name').fill('Ben'),
    submit: async (app) => {
      await press(app, 'Submit');
      await reads(app, 'Confirm to submit 1 issues');
    },
    says: 'You have successfully submitted 1 issue(s)',
    stored: ({ signOffs }) => signOffs.map(({ name }) => name),
  },
  'an extension of time that is accepted': {
    next: 'goes out',
    saysAgain: 'This request was answered already.',
    path: '/owner/eot/acceptEOTRequest',
    open: async (app) => {
      await openExtension(app);
      await press(app, 'Accept');
      await draw(app, 'Signature', [0.25, 0.25], [0.75, 0.75]);
    },
    submit: async (app) => {
      await press(app, 'Submit');
      await app.answer('YES');
    },
    says: 'You have successfully accepted this extension of time request.',
    stored: extension,
    first: 'Accepted',
  },
  'an extension of time that is refused': {
    next: 'goes out',
    saysAgain: 'This request was answered already.',
    path: '/owner/eot/rejectEOTRequest',
    open: async (app) => {
      await openExtension(app);
      await press(app, 'Reject');
      await app.answer('YES');
      await app.page.getByPlaceholder('Reason').fill('We move in that week');
    },
    submit: (app) => press(app, 'OK'),
    says: 'Extension of time request has been rejected.',
    stored: extension,
    first: 'Rejected',
  },
  'a rating': {
    next: 'goes out',
    saysAgain: 'This issue cannot be rated.',
    brand: 'lumo',
    path: '/owner/issue/submitRating',
    open: async (app) => {
      await hasUnit(app);
      await app.open('RateIssueListScreen', { refreshing: true });
      await app.page.getByRole('button', { name: 'Rate' }).first().click();
      for (const [question, stars] of [4, 5, 3].entries())
        await app.page
          .getByRole('radio', { name: `${stars} stars` })
          .nth(question)
          .click();
    },
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully submitted your rating.',
    leadsTo: 'RateIssueListScreen',
    stored: ({ issues }) => issues.flatMap(({ answers }) => answers?.map(({ stars }) => stars).join() ?? []),
    first: '4,5,3',
  },
  'an issue that is deleted': {
    next: 'goes out',
    saysAgain: 'Issue not found.',
    path: '/owner/issue/deleteIssue',
    open: async (app) => {
      const { id: issue_id, plan_id } = lodged(app.server.world)!;
      await app.open('VoidIssueScreen', { issue_id, plan_id, unit_name: 'A-12-05' });
      await app.page.getByLabel('Reason').fill('Mended by myself');
    },
    submit: (app) => submit(app, 'Confirm to submit?'),
    says: 'Issue deleted successfully',
    stored: (world) => without(!!lodged(world)),
    first: 'gone',
  },
  'an edit of an issue': {
    next: 'knows',
    path: '/owner/issue/updateIssue',
    open: async (app) => {
      await hasUnit(app);
      await app.phone(({ phone }) => void (phone.Global.CLEARANCE_LETTER = true));
      await app.open('IssueDetailsScreen', { data: record(app, lodged(app.server.world)!) });
      await press(app, 'Edit Issue');
      await press(app, 'Next');
      await app.page.getByRole('button', { name: 'Photo 1' }).waitFor();
      await addPhoto(app);
      await fill('Remark(s)', 'Ann')(app);
    },
    change: fill('Remark(s)', 'Ben'),
    submit: (app) => submit(app, 'Are you sure to edit this issue?'),
    says: 'Issue edited successfully',
    // By the photos that were added.
    stored: (world) => {
      const { remarks, before } = lodged(world)!;
      return before.slice(2).map(({ id }) => (id === 1 ? 'theirs' : remarks));
    },
    byAnother: (world) => lodged(world)!.before.push(photo(1, 'wall-fixed')),
  },
  'a payment that is cancelled': {
    next: 'goes out',
    saysAgain: 'This payment can no longer be cancelled.',
    path: '/bms/cancelPaymentTransaction',
    open: async (app) => {
      await app.open('BillingManagementScreen', unit);
      await app.page.getByRole('tab', { name: 'Payment' }).click();
      await app.page.getByRole('button', { name: /PAY-1203/ }).click();
      await press(app, 'Cancel Payment');
      await app.page.getByPlaceholder('Enter cancellation reason...').fill('Wrong amount');
    },
    submit: (app) => press(app, 'Submit'),
    says: 'Your payment has been successfully cancelled.',
    stored: ({ payments }) =>
      payments.flatMap(({ reference_number, status }) =>
        reference_number === 'PAY-1203' && status === 'Cancelled' ? status : [],
      ),
    first: 'Cancelled',
  },
  'a proof of payment': {
    next: 'knows',
    path: '/bms/makePaymentTransaction',
    open: async (app) => {
      await app.open('BillingManagementScreen', unit);
      await press(app, 'Deselect All');
      await app.page.getByRole('checkbox', { name: 'Pay #INV-2051' }).click();
      await press(app, 'Payment');
      await press(app, 'Manual Payment');
      await app.page.getByRole('button', { name: /^Payment Type/ }).click();
      await app.page.getByText('Cheque').click();
      await addPicture(app, 'Upload Image', 'Choose From Library');
      await app.page.getByRole('button', { name: 'Replace' }).waitFor();
    },
    submit: (app) => press(app, 'Submit'),
    says: 'Your proof of payment has been successfully submitted.',
    saysAgain: 'Your bills have changed in the meantime.',
    stored: ({ payments }) => payments.flatMap(({ invoices, status }) => (invoices.includes('INV-2051') ? status : [])),
    first: 'Under Review',
    byAnother: ({ bills }) => (bills.find(({ invoice_number }) => invoice_number === 'INV-2051')!.status = 'Paid'),
    refused: 'Your bills have changed in the meantime.',
  },
  'the arrival of help': {
    next: 'goes out',
    path: '/panic/panicHelp',
    open: async (app) => {
      await hasUnit(app);
      await app.open('PanicButtonScreen');
      await press(app, 'Panic Button');
      // A locked phone sends the alert at once.
      await app.phone(({ phone }) => phone.changeAppState('background'));
      await app.page.getByRole('button', { name: 'Confirm Arrival' }).waitFor();
      await app.phone(({ phone }) => phone.changeAppState('active'));
    },
    submit: pressSurely('Confirm Arrival'),
    leadsTo: 'HomeScreen',
    stored: ({ panics }) => panics.flatMap(({ id, guard_name }) => (id > 90_000 && guard_name ? 'arrived' : [])),
    first: 'arrived',
  },
  'a favourite visitor': {
    next: 'asks',
    path: '/visitor/addFavouriteVisitor',
    open: async (app) => {
      await app.open('AddFavouriteVisitorScreen');
      await fill('Name', 'Ann ')(app);
    },
    change: fill('Name', 'Ben'),
    submit: (app) => press(app, 'Save'),
    leadsTo: 'FavouriteVisitorListScreen',
    stored: ({ favourites }) => favourites.map(({ name }) => name),
  },
  'a visit': {
    next: 'asks',
    path: '/visitor/addVisitor',
    open: async (app) => {
      // The same person is expected already, and shall come twice.
      app.server.world.visits = [visitOfAnn()];
      await app.open('VisitorManagementScreen');
      await app.page.getByText('Ann').waitFor();
      await app.open('RegisterNewVisitorScreen', unit);
      await fill('Name', 'Ann ')(app);
      await chooseDay(app);
    },
    change: fill('Name', 'Ben'),
    submit: pressSurely('Submit'),
    says: 'You have successfully submitted your visitor registration.',
    stored: ({ visits }) => visits.map(({ visitors }) => visitors[0]?.name),
  },
  'the visit of a favourite': {
    next: 'asks',
    path: '/visitor/addVisitor',
    open: async (app) => {
      const { server } = app;
      server.world.visits = [];
      server.refusesEmpty = true;
      await app.open('VisitorManagementScreen');
      await reads(app, 'No record found.');
      await expect(app.page.getByText('There are no upcoming visitor at this moment')).toBeVisible();
      await app.open('RegisterFromFavouriteScreen', { ...unit, item: { id: 1, name: 'Ann' } });
      await chooseDay(app);
    },
    change: fill('Remarks', 'With a cake'),
    submit: pressSurely('Submit'),
    says: 'You have successfully submitted your visitor registration.',
    stored: ({ visits }) => visits.map(({ visitors, remarks }) => `${visitors[0]?.name} ${remarks}`),
    first: 'Ann ',
    second: 'Ann With a cake',
  },
  'the end of a visit': {
    next: 'goes out',
    saysAgain: 'This visit has been cancelled already.',
    path: '/visitor/cancelVisitor',
    open: (app) => app.open('VisitorDetailsScreen', { item: app.server.world.visits[1], title: 'Upcoming', unit_id: 1001 }),
    submit: pressSurely('Cancel visit'),
    says: 'You have successfully cancel this visit session.',
    stored: ({ visits }) => without(visits[1]?.status !== 'Cancelled'),
    first: 'gone',
  },
  'a change of a favourite visitor': {
    next: 'goes out',
    path: '/visitor/updateFavouriteVisitor',
    open: async (app) => {
      await app.open('EditFavouriteVisitorScreen', { ...unit, item: app.server.world.favourites[0] });
      await fill('Name', 'Ann')(app);
    },
    change: fill('Name', 'Ben'),
    submit: (app) => press(app, 'Update'),
    says: 'Favorite visitor details updated successfully.',
    stored: ({ favourites }) => changesOf(favourites, sampleFavourites()),
  },
  'the removal of a favourite visitor': {
    next: 'goes out',
    saysAgain: 'Visitor not found.',
    path: '/visitor/deleteFavouriteVisitor',
    open: (app) => app.open('EditFavouriteVisitorScreen', { ...unit, item: app.server.world.favourites[0] }),
    submit: pressSurely('Remove visitor'),
    leadsTo: 'FavouriteVisitorListScreen',
    stored: ({ favourites }) => without(favourites.some(({ id }) => id === sampleFavourites()[0]?.id)),
    first: 'gone',
  },
  'a resident': {
    next: 'asks',
    path: '/owner/eusers/createUser',
    open: enterHousemate('Resident', 'A11111111'),
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully added a new resident.',
    stored: ({ household }) => household.map(({ ic_no }) => ic_no),
    first: 'A11111111',
  },
  'a tenant': {
    next: 'asks',
    path: '/owner/eusers/createUser',
    open: async (app) => {
      await enterHousemate('Tenant', 'A11111111')(app);
      await chooseDay(app, /^Start/);
    },
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully added a new tenant.',
    stored: ({ household }) => household.map(({ name }) => name),
  },
  'a change of a household user': {
    next: 'goes out',
    path: '/owner/eusers/updateUser',
    open: async (app) => {
      await openHousemate(app);
      await app.page.getByPlaceholder('Phone No.').fill('125550199');
    },
    submit: (app) => press(app, 'Update'),
    leadsTo: 'EusersMainScreen',
    stored: ({ household }) => household.map(({ contact }) => contact).filter((contact) => contact === '125550199'),
    first: '125550199',
  },
  'the removal of a household user': {
    next: 'goes out',
    saysAgain: 'User not found.',
    path: '/owner/eusers/deleteUser',
    open: openHousemate,
    submit: pressSurely('Remove user'),
    leadsTo: 'EusersMainScreen',
    stored: ({ household }) => without(household.length > 1),
    first: 'gone',
  },
  'a service': {
    next: 'asks',
    brand: 'lumo',
    user: 'tenant',
    path: '/service/createService',
    open: async (app) => {
      await app.open('ThirdServicesAddScreen');
      await press(app, /^Category/);
      await press(app, 'Others');
      await fill('Service Name', 'Ann')(app);
      await app.page.getByPlaceholder('Enter Mobile No.').fill('010-555 7788');
    },
    change: fill('Service Name', 'Ben'),
    submit: pressSurely('Submit', 'Yes'),
    says: 'Pending Review',
    stored: ({ services }) => services.map(({ name }) => name),
  },
  'a change of a service': {
    next: 'goes out',
    brand: 'lumo',
    path: '/service/serviceEdit',
    open: async (app) => {
      await app.open('EditServiesScreen', { id: ownService(app) });
      await fill('Title', 'Ann')(app);
    },
    change: fill('Title', 'Ben'),
    submit: pressSurely('Update', 'Yes'),
    says: 'Pending Review',
    stored: ({ services }) => changesOf(services, sampleServices()),
  },
  'a new picture of a service': {
    next: 'looks',
    brand: 'lumo',
    path: '/service/serviceEdit',
    open: async (app) => {
      await app.open('EditServiesScreen', { id: ownService(app) });
      const photos = app.page.getByRole('button', { name: /^Photo \d/ });
      await photos.first().waitFor();
      const before = await photos.count();
      await addPicture(app, 'Upload Service Images', 'Choose From Library');
      await expect(photos).toHaveCount(before + 1);
    },
    submit: pressSurely('Update', 'Yes'),
    says: 'Pending Review',
    stored: ({ services }) =>
      services.flatMap(({ service_images }, index) =>
        service_images.slice(sampleServices()[index]!.service_images.length).map(() => 'picture'),
      ),
    first: 'picture',
  },
  'the removal of a service': {
    next: 'goes out',
    brand: 'lumo',
    path: '/service/serviceDelete',
    open: async (app) => {
      await app.open('EditServiesScreen', { id: ownService(app) });
      await app.page.getByRole('button', { name: 'Delete service' }).waitFor();
    },
    submit: pressSurely('Delete service', 'Yes'),
    says: 'Services has been deleted',
    saysAgain: 'Service not found.',
    leadsTo: 'ProfileScreen',
    stored: ({ services }) => without(services.length === sampleServices().length),
    first: 'gone',
  },
  'a nominee': {
    next: 'looks',
    path: '/owner/medicalNominee/submitMedicalNominee',
    open: async (app) => {
      app.server.world.nominees = [];
      await app.open('MedicalNomineeAddScreen', { ...unit, year_label: 'Year 1', slot_index: 1 });
      await enterNominee('Ann')(app);
    },
    change: enterNominee('Ben'),
    submit: pressSurely('Submit', 'Yes'),
    shows: 'Nominee 1',
    stored: ({ nominees }) => nominees.map(({ name }) => name),
  },
  'a registration for an event': {
    next: 'asks',
    brand: 'lumo',
    path: '/owner/events/registerEvent',
    open: async (app) => {
      await registerForEvent(app);
      await fill('Phone No.', '0123456780')(app);
    },
    change: fill('Phone No.', '0123456789'),
    submit: (app) => press(app, 'Submit'),
    says: 'You are successfully registered for event',
    stored: ({ registrations }) => registrations.map(({ phone }) => phone),
    first: '+60123456780',
    second: '+60123456789',
  },
  'a guest’s registration for an event': {
    next: 'asks',
    brand: 'lumo',
    user: '',
    path: '/owner/events/registerEvent',
    open: async (app) => {
      await registerForEvent(app);
      await fill('Name', 'Ann')(app);
      await fill('Email Address', 'ann@example.com')(app);
      await fill('Phone No.', '0123456780')(app);
    },
    submit: (app) => press(app, 'Submit'),
    says: 'You are successfully registered for event',
    // The server refuses the number that it has.
    saysAgain: 'You are successfully registered for event',
    stored: ({ registrations }) => registrations.map(({ name }) => name),
  },
  'an owner’s new account': {
    next: 'looks',
    user: '',
    path: '/owner/auth/assign_username',
    open: async (app) => {
      await app.open('SignUpScreen');
      await app.page.getByPlaceholder(/^e\.g\./).fill('920318105533');
      await press(app, 'Next');
      await enterCode(app, '920318105533');
      await press(app, 'Next');
      await enterUsername('Ann1990')(app);
    },
    change: enterUsername('Ben1990'),
    submit: (app) => press(app, 'Confirm'),
    says: 'Username successfully registered.',
    foundLeadsTo: 'LoginOTPScreen',
    stored: ({ users }) => users.map((user) => user.username),
    first: 'ann1990',
    onlyOne: true,
  },
  'a new account of the public': {
    next: 'looks',
    brand: 'lumo',
    user: '',
    path: '/owner/auth/public_register',
    open: async (app) => {
      const { page } = app;
      await app.open('SignUpScreen');
      await page.getByPlaceholder('Enter Name').fill('Ann');
      await page.getByPlaceholder('Enter Email Address').fill('ann@example.com');
      await page.getByPlaceholder('Enter Contact Number').fill('0123456789');
      await page.getByRole('checkbox').click();
      await press(app, 'Next');
      await reads(app, 'has been sent to your email address.');
      await enterCode(app, 'ann@example.com');
      await press(app, 'Next');
      await enterUsername('Ann1990')(app);
    },
    submit: pressSurely('Confirm', 'Yes'),
    says: 'Username successfully registered.',
    foundLeadsTo: 'LoginOTPScreen',
    stored: ({ users }) => users.map((user) => user.username),
    first: 'ann1990',
  },
  'the claim of a purchase': {
    next: 'looks',
    brand: 'lumo',
    user: 'public',
    path: '/owner/auth/validate_and_merge',
    open: async (app) => {
      await app.open('ClaimAccount');
      await app.page.getByPlaceholder(/^e\.g\./).fill('K1234567X');
      await press(app, 'Next');
      await reads(app, 'has been sent to your email address.');
      await enterCode(app, 'K1234567X');
    },
    submit: (app) => press(app, 'Next'),
    saysNo: 'Server cannot be reached.',
    says: 'You have successfully registered as purchaser.',
    stored: (world) => [world.user('public').role].filter((role) => role === 'Owner'),
    first: 'Owner',
  },
  'a call from customer support': {
    next: 'asks',
    user: '',
    path: '/owner/auth/contact_user',
    open: async (app) => {
      await app.open('SignUpScreen');
      await app.page.getByPlaceholder(/^e\.g\./).fill('123');
      await press(app, 'Next');
      await press(app, 'Yes');
      await app.page.getByPlaceholder(/^Name/).fill('Ann');
      await app.page.getByPlaceholder(/^Contact No/).fill('0123456');
    },
    submit: (app) => press(app, 'Submit'),
    saysNo: 'ERROR!',
    says: 'Our Customer Support Team will contact you accordingly.',
    leadsTo: 'LoginScreen',
    stored: ({ enquiries }) => [...enquiries],
  },
  'an enquiry': {
    next: 'asks',
    path: '/feedback/addFeedback',
    open: async (app) => {
      await app.open('ContactUsScreen');
      await press(app, /^Enquiry Type/);
      await press(app, 'Customer Care');
      await fill('Remarks', 'Ann')(app);
      await app.page.getByRole('checkbox').click();
    },
    change: fill('Remarks', 'Ben'),
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully submitted an enquiry.',
    stored: ({ enquiries }) => [...enquiries],
  },
  'another name': {
    next: 'goes out',
    path: '/owner/auth/editUser',
    open: (app) => app.open('ProfileScreen'),
    submit: async (app) => {
      await press(app, 'Edit Display Name');
      await fill('Display name', 'Ann')(app);
      await press(app, 'Update');
    },
    says: 'The information was updated successfully.',
    stored: (world) => [world.user('owner').name].filter((name) => name === 'Ann'),
  },
  'another password': {
    next: 'knows',
    user: 'first',
    path: '/owner/auth/changePassword',
    open: async (app) => {
      await reads(app, 'Please change your password to continue.');
      await app.page.getByPlaceholder('Old Password').fill(app.server.world.firstPassword);
      await app.page.getByPlaceholder('New Password').fill('Harbour27');
      await app.page.getByPlaceholder('Confirm Password').fill('Harbour27');
    },
    submit: (app) => press(app, 'SAVE'),
    afterLoss: (app) => reads(app, 'may have been changed already', 'Not Now'),
    says: 'Your password has been changed successfully.',
    saysAgain: 'The old password is not correct.',
    stored: ({ passwords }) => [...passwords.values()],
    first: 'Harbour27',
  },
  'the end of an account': {
    next: 'knows',
    path: '/owner/auth/accDeleteRequest',
    open: (app) => app.open('ProfileScreen'),
    submit: pressSurely('Request Delete Account', 'Confirm'),
    says: 'Delete Account Request Submitted',
    saysAgain: 'Your request to delete your account seems to have arrived.',
    leadsTo: 'LoginScreen',
    foundLeadsTo: 'LoginScreen',
    stored: (world) => without(!world.user('owner').blocked),
    first: 'gone',
  },
};

const unsure = "We don't know if your last submission arrived. Sending again may submit it twice.";

for (const [name, form] of Object.entries(forms)) {
  const { path, next, first = 'Ann', second = 'Ben', change, stored, says, saysAgain, shows, leadsTo } = form;
  const adds = next === 'asks' || next === 'looks';
  const begin = async (app: App) => {
    await (form.user === '' ? app.start() : app.startAtHome(form.user));
    await form.open(app);
    return stored(app.server.world);
  };
  const getsNoAnswer = async (app: App, fault: Omit<Fault, 'path'>) => {
    app.server.faults.push({ path, ...fault });
    await form.submit(app);
    await reads(app, fault.message ?? 'Server cannot be reached');
    await form.afterLoss?.(app);
  };
  const succeeds = async (app: App) => {
    if (says) await reads(app, says);
    if (shows) await expect(app.page.getByText(shows)).toBeVisible();
    if (leadsTo) await app.sees(leadsTo);
  };

  test.describe(name, () => {
    test.use({ brand: form.brand ?? 'tenvara' });

    test(`never arrived: the next press ${next}`, async ({ app, server }) => {
      const before = await begin(app);
      await getsNoAnswer(app, { kind: 'drop request' });
      form.byAnother?.(server.world);
      const theirs = stored(server.world).slice(before.length);
      await form.submit(app);
      if (adds) await reads(app, unsure, 'YES');
      await (form.refused ? reads(app, form.refused) : succeeds(app));
      expect(stored(server.world)).toEqual([...before, ...theirs, ...(form.refused ? [] : [first])]);
    });

    const faults: Record<string, Omit<Fault, 'path'>> = { 'without an answer': { kind: 'drop reply' } };
    if (next === 'knows') faults['before the server failed'] = { kind: 'code', late: true, message: 'Oops' };
    for (const [how, fault] of Object.entries(faults))
      test(`arrived ${how}: the next press ${next}`, async ({ app, server }) => {
        const before = await begin(app);
        await getsNoAnswer(app, fault);
        await form.submit(app);
        if (next === 'asks') {
          await reads(app, unsure, 'NO');
          // Nothing that was entered is lost, and nothing goes out.
          await form.submit(app);
          await reads(app, unsure, saysAgain ? 'YES' : 'NO');
        }
        if (next === 'looks') await reads(app, 'Your last try has arrived.');
        if (saysAgain) await reads(app, saysAgain);
        if (form.foundLeadsTo) await app.sees(form.foundLeadsTo);
        else if (!saysAgain && next !== 'asks') await succeeds(app);
        expect(stored(server.world)).toEqual([...before, first]);
      });

    test('refused, with words and without: each refusal is told once, and nothing that was entered is lost', async ({
      app,
      server,
    }) => {
      const before = await begin(app);
      for (const message of ['This is closed today.', '']) {
        server.faults.push({ kind: 'refuse', message, times: Infinity });
        await form.submit(app);
        await reads(app, message || (form.saysNo ?? 'The server has refused this without giving a reason.'));
        server.faults.length = 0;
      }
      await form.submit(app);
      await succeeds(app);
      expect(stored(server.world)).toEqual([...before, first]);
    });

    if (change)
      test(`arrived without an answer, and was changed: the next press ${next}`, async ({ app, server }) => {
        const before = await begin(app);
        await getsNoAnswer(app, { kind: 'drop reply' });
        await change(app);
        await form.submit(app);
        if (next === 'asks') await reads(app, unsure, 'YES');
        if (next === 'looks') await reads(app, 'Your last try has arrived: ', form.onlyOne ? 'OK' : 'YES');
        if (!form.onlyOne) await succeeds(app);
        const there = form.onlyOne ? [first] : adds ? [first, second] : [second];
        expect(stored(server.world)).toEqual([...before, ...there]);
      });
  });
}
