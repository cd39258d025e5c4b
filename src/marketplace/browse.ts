import { Global } from '@/core/Global';
import { callServer, type CallingScreen, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';

/** Asks for a list, for whoever looks around: it needs no account. */
export const browse = <T>(
  screen: CallingScreen,
  path: string,
  { fields = { client_id: Global.CLIENT_ID }, ...more }: Pick<ServerCall, 'fields' | 'rules' | 'overlay'> = {},
) => callServer<T>({ path, lists: 'Data', token: false, os: 'IMEI', fields, policy: policies.measured, screen, ...more });
