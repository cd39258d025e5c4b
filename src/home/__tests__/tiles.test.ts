import type { ModuleKey } from '../clientModules';
import { buildTiles, type TileSource } from '../tiles';

const modules = (...entries: [id: number, name: string][]): ModuleKey[] => entries.map(([id, name]) => ({ id, name }));

const owner = ['Inbox', 'Property Info', 'Make Appt.', 'Add Issue', 'My Issue List', 'Access Item'];
const household = ['Inbox', 'Community Notice', 'Property Info', 'Manage Visitor', 'Facility Booking', 'Project Progress'];
const everything = modules([7, 'billing'], [8, 'security-alert'], [9, 'e-form']);

const cases: [name: string, source: Partial<TileSource>, tiles: string[], securityAlert?: boolean][] = [
  ['an owner without modules', {}, [...owner, '3rd Party Link']],
  ['the second brand has no link for third parties', { lumo: true }, owner],
  ['a resident gets the same whatever the project has', { role: 'Resident', modules: everything }, household],
  ['so does a tenant', { role: 'Tenant', lumo: true, modules: everything }, household],
  ['a guest', { signedIn: false, lumo: true }, ['Inbox', 'Community Notice']],
  ['another role', { role: 'Agent' }, ['Inbox', 'Community Notice', '3rd Party Link']],
  [
    'modules sort among the fixed tiles, behind those of the same number',
    { lumo: true, modules: modules([5, 'e-users'], [2, 'billing'], [1, 'e-form'], [40, 'medical-sos'], [3, 'community-notice']) },
    [
      'Inbox',
      'e-Form',
      'Community Notice',
      'Property Info',
      'Billings',
      ...owner.slice(2, 5),
      'eUsers',
      'Access Item',
      'Medical SOS',
    ],
  ],
  [
    'a module that is there twice',
    { lumo: true, modules: modules([8, 'billing'], [8, 'billing']) },
    [...owner, 'Billings', 'Billings'],
  ],
  [
    'one key for three tiles',
    { lumo: true, modules: modules([7, 'medora']) },
    [...owner, 'Medical SOS', 'Medical', 'Smart Home'],
  ],
  [
    'a security alert is no tile, nor is an unknown key',
    { lumo: true, modules: modules([7, 'panic-button'], [8, 'x']) },
    owner,
    true,
  ],
];

test.each(cases)('%s', (_name, source, names, securityAlert = false) => {
  const built = buildTiles({ signedIn: true, role: 'Owner', lumo: false, modules: [], ...source });
  expect(built.tiles.map(({ name }) => name)).toEqual(names);
  expect(built.securityAlert).toBe(securityAlert);
});

test('the intercom has a row in the side menu and no tile', () => {
  const { tiles } = buildTiles({ signedIn: true, role: 'Owner', lumo: true, modules: modules([7, 'intercom']) });
  expect(tiles.at(-1)).toMatchObject({ name: '', name_sidemenu: 'Intercom', screen: 'IntercomListScreen' });
});
