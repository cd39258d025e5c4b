import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import type { Screen } from '@/core/Screen';

/** Asks for the construction progress of a project. */
export const requestProgress = <T>(
  screen: Pick<Screen, 'call'>,
  path: string,
  fields: { project_id: Id; album_id?: Id },
  list: string,
) =>
  screen.call<T>({
    path,
    fields,
    lists: [list],
    os: false,
    information: false,
    rules: { userNotFound: 'alert', versions: 'never' },
    report: { os: Global.IMEI },
  });
