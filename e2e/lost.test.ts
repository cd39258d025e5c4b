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
  /** Where the app leads then. */
  leadsTo?: RouteName;
  /** What the server has of it, each by what tells them apart. */
  stored: (world: World) => unknown[];
  first?: unknown;
  second?: unknown;
  /** When the first has arrived and the second is sent: the first `stays` alone; both `may follow`; or it is `replaced`. */
  changed?: 'stays' | 'may follow' | 'replaced';
  /** Somebody else enters what looks the same. */
  byAnother?: (world: World) => void;
  /** Theirs leaves no room for this user's own: what is read then. */
  refused?: string;
}

const fill = (label: string, text: string) => (app: App) => app.page.getByLabel(label, { exact: true }).fill(text);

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
        if (changed === 'stays') await reads(app, 'Your first try has arrived, without your later changes.');
        if (changed === 'may follow') await reads(app, 'Send the changed one as well?', 'YES');
        await succeeds(app);
        const there = { stays: [first], 'may follow': [first, second], replaced: [second] }[changed];
        await expect.poll(() => stored(server.world)).toEqual([...before, ...there]);
      });

    test("never arrived, while somebody else's looks the same: it is sent again", async ({ app, server }) => {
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
