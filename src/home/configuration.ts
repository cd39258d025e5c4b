import { fetchConfiguration } from '@/core/clientModules';
import { Global } from '@/core/Global';
import { asList, type ClientConfiguration, type HomeTile, type ModuleKey } from '@/core/records';
import type { IconName } from '@/core/kit';
import type { HomeScreen } from './HomeScreen';
import { processProjectModule } from './selection';

/** What the client's users get: its own modules for the side menu, and each project's modules for the tiles. */

export async function requestConfigModule(screen: HomeScreen): Promise<void> {
  const configuration = await fetchConfiguration(screen);
  if (configuration) processModule(screen, configuration);
}

/** Applies a configuration; the tiles of a project that is chosen already are built again. */
export function processModule(screen: HomeScreen, { pdpa_url, modules, projects }: ClientConfiguration): void {
  Global.PDPA_URL = pdpa_url ?? Global.PDPA_URL;
  Global.CLIENT_MODULE = asList(modules).flatMap(clientEntry);
  screen.arrProjectModuleTemp = asList(projects);
  if (Global.PROJECT_ID) processProjectModule(screen);
}

const clientScreens: Record<string, { name?: string; icon: IconName; screen: string; status?: string }> = {
  banner: { icon: 'picture', screen: '', status: 'active' },
  'whats-new': { icon: 'whatsNew', screen: 'AnnouncementScreen', status: 'active' },
  'project-marketing': { name: 'Property Listing', icon: 'building', screen: 'FeaturedPropertiesScreen', status: 'active' },
  retail: { name: 'Marketora', icon: 'shopping', screen: 'RetailsScreen' },
  facility: { name: 'Facilities', icon: 'facility', screen: 'FacilityScreen' },
  'third-party-services': { name: 'Servigo', icon: 'services', screen: 'ThirdServicesScreen' },
};

function clientEntry({ id, name, display_name = '' }: ModuleKey): HomeTile[] {
  const entry = clientScreens[name];
  return entry ? [{ id, icon_sidemenu: entry.icon, ...entry, name: entry.name ?? display_name }] : [];
}
