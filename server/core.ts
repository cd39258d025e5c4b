/*
 * Answers three calls that need no session, straight from `world` and the brand and origin of the
 * request, and changes nothing. The maintenance flag decides between a notice and a plain 'off'.
 */
import type { Endpoints } from './frame';

/** What the app's core asks for: maintenance, error log, client configuration. */

/** The client's own modules: the second brand's side menu lists them. */
const clientModules = [
  { id: 1, name: 'banner', display_name: 'Banner' },
  { id: 2, name: 'whats-new', display_name: "What's New" },
  { id: 3, name: 'project-marketing', display_name: 'Property Listing' },
  { id: 4, name: 'retail', display_name: 'Marketora' },
  { id: 5, name: 'facility', display_name: 'Facilities' },
  { id: 6, name: 'third-party-services', display_name: 'Servigo' },
];

/**
 * Brand 'lumo' gets the whole module list and other brands its first two entries, so the order of
 * `clientModules` matters. A posted log entry is answered with an empty object and isn't stored.
 */
export const core: Endpoints = {
  open: {
    '/maintenance_mode/check': ({ world }) =>
      world.maintenance
        ? {
            maintenance_mode: 'on',
            title: 'We are improving the app',
            message: 'The service is paused for a short while. Please come back in about <b>30 minutes</b>.',
          }
        : { maintenance_mode: 'off' },

    '/apilog/add': () => ({}),

    '/configuration/module': ({ brand, origin, world }) => [
      {
        id: world.clientId,
        pdpa_url: `${origin}/media/privacy.html`,
        modules: brand === 'lumo' ? clientModules : clientModules.slice(0, 2),
        projects: world.projects.map(({ id, modules }) => ({ id, modules })),
      },
    ],
  },
};
