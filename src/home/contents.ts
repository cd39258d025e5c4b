import type { HomeScreen } from './HomeScreen';

/**
 * The four content requests. Each ends when its reply has been handled. They may overlap with a change
 * of the project: a reply for another project than `Global.PROJECT_ID` changes nothing.
 */

export async function requestAnnouncement(_screen: HomeScreen): Promise<void> {}

export async function requestRewards(_screen: HomeScreen): Promise<void> {}

export async function requestPromo(_screen: HomeScreen): Promise<void> {}

export async function requestBanner(_screen: HomeScreen): Promise<void> {}
