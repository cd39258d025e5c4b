import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import { callServer, type Outcome, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';

/** An address under which somebody without an account sees the issues of one unit. */
export interface ThirdPartyLink {
  id?: Id;
  title?: string;
  /** 1: it works; 0: it is blocked. */
  status?: Id;
  /** The address of the page, which the code completes. */
  path?: string;
  url_code?: string;
  /** "31-12-2024" */
  created_at?: string;
  drawing_plan_name?: string;
  project_name?: string;
}

export const isOpenLink = ({ status }: ThirdPartyLink): boolean => String(status) === '1';

/** Asks for the links that the user has given away. */
export const requestLinks = (call: Partial<ServerCall>): Promise<Outcome<ThirdPartyLink[]>> =>
  callServer({ path: Global.GET_THIRD_PARTY_LIST, lists: 'Data', form: 'none', policy: policies.unlogged, ...call });
