import { callServer, policies, type CallingScreen } from './call';
import { Global } from './Global';
import type { IconName } from './kit';
import { asList, sameId, type ClientConfiguration, type HomeTile } from './records';
import { storeRecord } from './store';

/** What the client's users get, fetched when the app starts and each time the home screen loads. */

/** Asks for the client's configuration and keeps it for the next start. Failures show nothing. */
export async function fetchConfiguration(screen?: CallingScreen): Promise<ClientConfiguration | undefined> {
  const outcome = await callServer<ClientConfiguration[]>({
    path: Global.CONFIGUREMODULE,
    token: false,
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

const tile = (id: number, name: string, icon: IconName | '', screen: string, status?: string): HomeTile => ({
  id,
  name,
  icon,
  icon_sidemenu: icon,
  screen,
  status,
});

/** The second brand's modules for the side menu, until the home screen has built those of the configuration. */
export function processModule({ pdpa_url }: ClientConfiguration): void {
  Global.PDPA_URL ||= pdpa_url ?? '';
  if (Global.CLIENT_MODULE.length) return;
  Global.CLIENT_MODULE = [
    tile(0, 'Banner', '', '', 'active'),
    tile(1, "What's New", 'whatsNew', 'AnnouncementScreen', 'active'),
    tile(2, 'Property Listing', 'building', 'FeaturedPropertiesScreen', 'active'),
    tile(3, 'Marketora', 'shopping', 'RetailsScreen'),
    tile(4, 'Servigo', 'services', 'ThirdServicesScreen'),
    tile(5, 'Facilities', 'facility', 'FacilityScreen'),
  ];
}
