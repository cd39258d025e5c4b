import { auth } from './auth';
import { core } from './core';
import type { Endpoints } from './frame';
import { home } from './home';

/** Every endpoint of the stand-in server; each subsystem has its own file. */
export const endpoints: Endpoints[] = [core, auth, home];
