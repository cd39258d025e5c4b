import { isoDay } from '../server/data/dates';
import { sampleServices } from '../server/data/marketplace';
import { sampleNominees } from '../server/data/medical';
import { clientAnnouncements } from '../server/data/notices';
import { sampleFavourites, sampleVisits, type Visit } from '../server/data/visitors';
import type { Brand, Fault } from '../server/frame';
import type { World } from '../server/world';
import type { RouteName } from '../src/core/navigation/routeTable';
import { expect, test, type App } from './app';
import { press, reads } from './hand';

/**
 * Every form on a line that loses answers: what it sends is on the server once, and its user reads what is so.
 * A new form of the app gets an entry here.
 */
interface Form {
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
  /** What the user reads in its place when it is found to have arrived before. */
  saysFound?: string;
  /** A text that stands on the page then. */
  shows?: string;
  /** Where the app leads then. */
  leadsTo?: RouteName;
  /** What the server has of it, each by what tells them apart. */
  stored: (world: World) => unknown[];
  first?: unknown;
  second?: unknown;
  /**
   * When the first has arrived and the second is sent: the first `stays` alone; both `may follow`; it is `replaced`;
   * or the second is `another` thing, about which nothing is asked.
   */
  changed?: 'stays' | 'may follow' | 'replaced' | 'another';
  /** Somebody else enters what looks the same. */
  byAnother?: (world: World) => void;
  /** Theirs leaves no room for this user's own: what is read then. */
  refused?: string;
}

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
  'a favourite visitor': {
    path: '/visitor/addFavouriteVisitor',
    open: async (app) => {
      app.server.world.favourites = [];
      await app.open('FavouriteVisitorListScreen');
      await press(app, 'Add New Visitor');
      await fill('Name', 'Ann ')(app);
    },
    change: fill('Name', 'Ben'),
    submit: (app) => press(app, 'Save'),
    leadsTo: 'FavouriteVisitorListScreen',
    stored: ({ favourites }) => favourites.map(({ name }) => name),
    changed: 'may follow',
    byAnother: ({ favourites }) =>
      favourites.push({ id: 1, username: 'resident', name: 'Ann', display_name: 'Ann' } as (typeof favourites)[0]),
  },

  'a visit': {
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
    changed: 'may follow',
    // A joint owner expects the same person on the same day.
    byAnother: ({ visits }) => visits.push({ ...visitOfAnn(), id: 1, user_name: 'Faizal bin Osman' }),
  },
  'the visit of a favourite': {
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
    changed: 'may follow',
  },
  'the end of a visit': {
    path: '/visitor/cancelVisitor',
    open: (app) => app.open('VisitorDetailsScreen', { item: app.server.world.visits[1], title: 'Upcoming', unit_id: 1001 }),
    submit: pressSurely('Cancel visit'),
    says: 'You have successfully cancel this visit session.',
    stored: ({ visits }) => without(visits[1]?.status !== 'Cancelled'),
    first: 'gone',
  },
  'a change of a favourite visitor': {
    path: '/visitor/updateFavouriteVisitor',
    open: async (app) => {
      await app.open('EditFavouriteVisitorScreen', { ...unit, item: app.server.world.favourites[0] });
      await fill('Name', 'Ann')(app);
    },
    change: fill('Name', 'Ben'),
    submit: (app) => press(app, 'Update'),
    says: 'Favorite visitor details updated successfully.',
    stored: ({ favourites }) => changesOf(favourites, sampleFavourites()),
    changed: 'replaced',
  },
  'the removal of a favourite visitor': {
    path: '/visitor/deleteFavouriteVisitor',
    open: (app) => app.open('EditFavouriteVisitorScreen', { ...unit, item: app.server.world.favourites[0] }),
    submit: pressSurely('Remove visitor'),
    leadsTo: 'FavouriteVisitorListScreen',
    stored: ({ favourites }) => without(favourites.some(({ id }) => id === sampleFavourites()[0]?.id)),
    first: 'gone',
  },
  'a resident, and then another one': {
    path: '/owner/eusers/createUser',
    open: enterHousemate('Resident', 'A11111111'),
    change: enterHousemate('Resident', 'B22222222'),
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully added a new resident.',
    stored: ({ household }) => household.map(({ ic_no }) => ic_no),
    first: 'A11111111',
    second: 'B22222222',
    changed: 'another',
    byAnother: ({ household }) => household.push({ ...household[0]!, user_id: 1, name: 'Ann', ic_no: 'C33333333' }),
  },
  'a tenant': {
    path: '/owner/eusers/createUser',
    open: async (app) => {
      await enterHousemate('Tenant', 'A11111111')(app);
      await chooseDay(app, /^Start/);
    },
    change: fill('Name', 'Ben'),
    submit: (app) => press(app, 'Submit'),
    says: 'You have successfully added a new tenant.',
    stored: ({ household }) => household.map(({ name }) => name),
    changed: 'stays',
  },
  'a change of a household user': {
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
    path: '/owner/eusers/deleteUser',
    open: openHousemate,
    submit: pressSurely('Remove user'),
    leadsTo: 'EusersMainScreen',
    stored: ({ household }) => without(household.length > 1),
    first: 'gone',
  },
  'a service': {
    brand: 'lumo',
    user: 'tenant',
    path: '/service/createService',
    open: async (app) => {
      // Whoever has none is refused the list.
      app.server.refusesEmpty = true;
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
    changed: 'replaced',
    byAnother: ({ services }) => services.push({ ...services[0]!, id: 1, name: 'Ann', mobile_no: '010-555 7788' }),
  },
  'a change of a service': {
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
    changed: 'replaced',
  },
  'the removal of a service': {
    brand: 'lumo',
    path: '/service/serviceDelete',
    open: (app) => app.open('EditServiesScreen', { id: ownService(app) }),
    submit: pressSurely('Delete service', 'Yes'),
    says: 'Services has been deleted',
    stored: ({ services }) => without(services.length === sampleServices().length),
    first: 'gone',
  },
  'a nominee': {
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
    changed: 'may follow',
    byAnother: ({ nominees }) => nominees.push({ ...sampleNominees()[0]!, name: 'Ann', ic_number: 'B22222222' }),
  },
  'a registration for an event': {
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
    changed: 'stays',
    // The number can be registered once.
    byAnother: ({ registrations }) =>
      registrations.push({
        event_id: 302,
        uuid: 'n',
        user_type: 'USER',
        qr_code: '',
        name: 'Farah',
        email: '',
        phone: '+60123456780',
        claimed_at: '',
      }),
    refused: 'You have previously registered for this event!',
  },
  'a guest’s registration for an event': {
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
    stored: ({ registrations }) => registrations.map(({ name }) => name),
  },
  'an owner’s new account': {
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
    saysFound: 'The username Ann1990 is registered. Please log in with it.',
    stored: ({ users }) => users.map((user) => user.username),
    first: 'ann1990',
    byAnother: ({ users }) => users.push({ ...users[0]!, username: 'ann1990' }),
    refused: 'Username has been taken.',
    changed: 'stays',
  },
  'a new account of the public': {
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
    saysFound: 'The username Ann1990 is registered. Please log in with it.',
    stored: ({ users }) => users.map((user) => user.username),
    first: 'ann1990',
    byAnother: ({ users }) => users.push({ ...users[0]!, username: 'ann1990' }),
    refused: 'Username has been taken.',
  },
  'the claim of a purchase': {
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
    says: 'You have successfully registered as purchaser.',
    stored: (world) => [world.user('public').role].filter((role) => role === 'Owner'),
    first: 'Owner',
    byAnother: (world) => {
      const [purchaser] = world.purchasers.splice(1);
      world.user('single').ic_passport = purchaser!.ic_passport;
    },
    refused: 'Register failed. User is a valid owner.',
  },
  'another name': {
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
    saysFound: 'The old password is not correct.',
    stored: ({ passwords }) => [...passwords.values()],
    first: 'Harbour27',
  },
  'the end of an account': {
    path: '/owner/auth/accDeleteRequest',
    open: (app) => app.open('ProfileScreen'),
    submit: pressSurely('Request Delete Account', 'Confirm'),
    says: 'Delete Account Request Submitted',
    saysFound: 'Your request to delete your account seems to have arrived.',
    leadsTo: 'LoginScreen',
    stored: (world) => without(!world.user('owner').blocked),
    first: 'gone',
  },
};

for (const [name, form] of Object.entries(forms)) {
  const { first = 'Ann', second = 'Ben', changed, change, byAnother, refused, stored, says, saysFound = says } = form;
  const begin = async (app: App) => {
    await (form.user === '' ? app.start() : app.startAtHome(form.user));
    await form.open(app);
    return stored(app.server.world);
  };
  const failsToAnswer = async (app: App, fault: Omit<Fault, 'path'>) => {
    app.server.faults.push({ path: form.path, ...fault });
    await form.submit(app);
    await reads(app, fault.message ?? 'Server cannot be reached');
    await form.afterLoss?.(app);
  };
  const succeeds = async (app: App, text = says) => {
    if (text) await reads(app, text);
    if (form.shows) await expect(app.page.getByText(form.shows)).toBeVisible();
    if (form.leadsTo) await app.sees(form.leadsTo);
  };

  test.describe(name, () => {
    test.use({ brand: form.brand ?? 'tenvara' });

    for (const [how, fault] of Object.entries({
      'without an answer': { kind: 'drop reply' },
      'before the server failed': { kind: 'code', late: true, message: 'Oops' },
    } as const))
      test(`arrived ${how}: it isn't sent again`, async ({ app, server }) => {
        const before = await begin(app);
        await failsToAnswer(app, fault);
        await form.submit(app);
        await succeeds(app, saysFound);
        expect(stored(server.world)).toEqual([...before, first]);
      });

    if (change && changed)
      test(`arrived without an answer, and was changed: ${changed}`, async ({ app, server }) => {
        const before = await begin(app);
        await failsToAnswer(app, { kind: 'drop reply' });
        await change(app);
        await form.submit(app);
        if (changed === 'stays' && !form.saysFound) await reads(app, 'Your first try has arrived, without your later changes.');
        if (changed === 'may follow') await reads(app, 'Send the changed one as well?', 'YES');
        await succeeds(app, changed === 'stays' ? saysFound : says);
        const there = { stays: [first], 'may follow': [first, second], replaced: [second], another: [first, second] }[changed];
        await expect.poll(() => stored(server.world)).toEqual([...before, ...there]);
      });

    const meanwhile = byAnother ? ", while somebody else's looks the same" : '';
    test(`never arrived${meanwhile}: it is sent again`, async ({ app, server }) => {
      const before = await begin(app);
      await failsToAnswer(app, { kind: 'drop request' });
      byAnother?.(server.world);
      const others = stored(server.world).slice(before.length);
      await form.submit(app);
      if (refused) await reads(app, refused);
      else await succeeds(app);
      await expect.poll(() => stored(server.world)).toEqual([...before, ...others, ...(refused ? [] : [first])]);
    });
  });
}
