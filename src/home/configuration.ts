import { clientTiles, fetchConfiguration } from '@/core/server/clientModules';
import { Global } from '@/core/Global';
import { asList, type ClientConfiguration } from '@/core/records';
import type { Home } from './state';
import { processProjectModule } from './tiles';

/** What the client's users get: its own modules for the side menu, and each project's modules for the tiles. */

export async function requestConfigModule(home: Home): Promise<void> {
  const configuration = await fetchConfiguration(home);
  if (configuration) processModule(home, configuration);
}

/** Applies a configuration; the tiles of a project that is chosen already are built again. */
export function processModule(home: Home, { pdpa_url, modules, projects }: ClientConfiguration): void {
  Global.PDPA_URL = pdpa_url ?? Global.PDPA_URL;
  Global.CLIENT_MODULE = clientTiles(modules);
  home.arrProjectModuleTemp = asList(projects);
  if (Global.PROJECT_ID) processProjectModule(home);
}
