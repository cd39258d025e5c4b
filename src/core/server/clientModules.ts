import type { RouteName } from '@/routes';
import { callServer, type CallingScreen } from './call';
import { policies } from './policies';
import { Global } from '../Global';
import type { IconName } from '../kit';
import { asList, sameId, type ClientConfiguration, type HomeTile, type ModuleKey } from '../records';
import { storeRecord } from '../storage/store';

/** What the client's users get, fetched when the app starts and each time the home screen loads. */

/** Asks for the client's configuration and keeps it for the next start. Failures show nothing. */
export async function fetchConfiguration(screen?: CallingScreen): Promise<ClientConfiguration | undefined> {
  const outcome = await callServer<ClientConfiguration[]>({
    path: Global.CONFIGUREMODULE,
    token: false,
    endsSession: true,
    os: 'IMEI',
    information: false,
    policy: policies.sessionData,
    // At the start the home screen will find out about maintenance by itself.
    rules: { offline: 'silent', maintenance: !!screen, versions: 'never', refusal: 'silent', network: 'log' },
    speedNote: ' at requestConfigModule ',
    screen,
  });
  const clients = outcome.ok ? asList(outcome.data) : [];
  const configuration = clients.filter(({ id }) => sameId(id, Global.CLIENT_ID)).pop();
  if (configuration) storeRecord('CONFIGMODULE', configuration);
  return configuration;
}

/** The modules that have a row in the second brand's side menu. Two are named by the server. */
const rows: Record<string, { name?: string; icon: IconName | ''; screen: RouteName | ''; status?: string }> = {
  banner: { icon: '', screen: '', status: 'active' },
  'whats-new': { icon: 'whatsNew', screen: 'AnnouncementScreen', status: 'active' },
  'project-marketing': { name: 'Property Listing', icon: 'building', screen: 'FeaturedPropertiesScreen', status: 'active' },
  retail: { name: 'Marketora', icon: 'shopping', screen: 'RetailsScreen' },
  facility: { name: 'Facilities', icon: 'facility', screen: 'FacilityScreen' },
  'third-party-services': { name: 'Servigo', icon: 'services', screen: 'ThirdServicesScreen' },
};

export function clientTiles(modules: ModuleKey[] | undefined): HomeTile[] {
  return asList(modules).flatMap(({ id, name, display_name = '' }) => {
    const row = rows[name];
    return row ? [{ id, icon_sidemenu: row.icon, ...row, name: row.name ?? display_name }] : [];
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

/** All modules of the second brand, until the home screen has built those of the configuration. */
export function processModule({ pdpa_url }: ClientConfiguration): void {
  Global.PDPA_URL = pdpa_url ?? Global.PDPA_URL;
  if (!Global.CLIENT_MODULE.length) Global.CLIENT_MODULE = clientTiles(everyModule);
}
