import type { RouteName } from '@/core/navigation/routeTable';
import { callServer, type CallingScreen } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import type { IconName } from '@/kit';
import { asList, sameId, type ClientModule, type HomeTile, type Id } from '@/core/records';
import { storeRecord } from '@/core/storage/store';
import type { Home } from './homeState';
import { processProjectModule } from './tiles';

/**
 * What the client's users get: its own modules for the side menu, and each project's modules for the tiles. It is
 * fetched when the app starts and each time the home screen loads.
 */

export interface ModuleKey {
  id: number;
  name: string;
  display_name?: string;
}

/** What a client's users get: the client's own modules and those of each of its projects. */
export interface ClientConfiguration {
  id: Id;
  pdpa_url?: string;
  modules?: ModuleKey[];
  projects?: { id: Id; modules: ModuleKey[] }[];
}

/** Asks for the client's configuration and keeps it for the next start. Failures show nothing. */
async function fetchConfiguration(screen?: CallingScreen): Promise<ClientConfiguration | undefined> {
  const outcome = await callServer<ClientConfiguration[]>({
    lists: 'Data',
    path: Global.CONFIGUREMODULE,
    token: false,
    endsSession: true,
    os: 'IMEI',
    information: false,
    policy: policies.sessionData,
    // At the start the home screen will find out about maintenance by itself.
    rules: {
      offline: 'silent',
      maintenance: !!screen,
      versions: 'never',
      refusal: 'silent',
      statusCode: screen ? 'alert and log' : 'log',
      network: 'log',
    },
    speedNote: ' at requestConfigModule ',
    screen,
  });
  const clients = outcome.ok ? asList(outcome.data) : [];
  const configuration = clients.filter(({ id }) => sameId(id, Global.CLIENT_ID)).pop();
  if (configuration) storeRecord('CONFIGMODULE', configuration);
  return configuration;
}

/** Asks for it and applies it: at the start of the app without a home. */
export async function requestConfigModule(home?: Home): Promise<void> {
  const configuration = await fetchConfiguration(home);
  if (configuration) processModule(configuration, home);
}

/** The modules that have a row in the second brand's side menu. Two are named by the server. */
const rows: Record<ClientModule, { name?: string; icon: IconName | ''; screen: RouteName | ''; status?: string }> = {
  banner: { icon: '', screen: '', status: 'active' },
  'whats-new': { icon: 'whatsNew', screen: 'AnnouncementScreen', status: 'active' },
  'project-marketing': { name: 'Property Listing', icon: 'building', screen: 'FeaturedPropertiesScreen', status: 'active' },
  retail: { name: 'Marketora', icon: 'shopping', screen: 'RetailsScreen' },
  facility: { name: 'Facilities', icon: 'facility', screen: 'FacilityScreen' },
  'third-party-services': { name: 'Servigo', icon: 'services', screen: 'ThirdServicesScreen' },
};

function clientTiles(modules: ModuleKey[] | undefined): HomeTile[] {
  return asList(modules).flatMap(({ id, name, display_name = '' }) => {
    if (!(name in rows)) return [];
    const key = name as ClientModule;
    return [{ id, key, icon_sidemenu: rows[key].icon, ...rows[key], name: rows[key].name ?? display_name }];
  });
}

const everyModule: ModuleKey[] = [
  { id: 0, name: 'banner', display_name: 'Banner' },
  { id: 1, name: 'whats-new', display_name: "What's New" },
  { id: 2, name: 'project-marketing' },
  { id: 3, name: 'retail' },
  { id: 4, name: 'third-party-services' },
  { id: 5, name: 'facility' },
];

/** Applies a configuration, with the tiles of the project that is chosen already. Until there is a home, the menu offers all modules. */
export function processModule({ pdpa_url, modules, projects }: ClientConfiguration, home?: Home): void {
  Global.PDPA_URL = pdpa_url ?? Global.PDPA_URL;
  if (!home) {
    if (!Global.CLIENT_MODULE.length) Global.CLIENT_MODULE = clientTiles(everyModule);
    return;
  }
  Global.CLIENT_MODULE = clientTiles(modules);
  home.arrProjectModuleTemp = asList(projects);
  if (Global.PROJECT_ID) processProjectModule(home);
}
