import type { Endpoints } from './frame';

/** Every endpoint of the stand-in server; each subsystem has its own file. */
export const endpoints: Endpoints[] = [];
