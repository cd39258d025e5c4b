import type { Id } from '@/core/records';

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
