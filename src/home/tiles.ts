import type { HomeTile, ModuleKey } from '@/core/records';
import type { HomeScreen } from './HomeScreen';

export interface TileSource {
  signedIn: boolean;
  /** "Owner", "Resident" or "Tenant" */
  role: string;
  lumo: boolean;
  /** The modules of the chosen project. */
  modules: ModuleKey[];
}

/** The tiles of the chosen project for this user, in their order, and whether it has a security alert. */
export function buildTiles(_source: TileSource): { tiles: HomeTile[]; securityAlert: boolean } {
  return { tiles: [], securityAlert: false };
}

/** Opens what the tile stands for, or says why not. */
export function tapTile(_screen: HomeScreen, _tile: HomeTile): void {}
