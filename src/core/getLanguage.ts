import { Global } from './Global';
import { bm } from '@/strings/bm';
import { en } from '@/strings/en';

export type TextKey = keyof typeof en;

/** The text of a key in the language in force; empty when that language lacks it. */
export function getLanguage(key: TextKey | ''): string {
  if (!key) return '';
  return (Global.LANGUAGE === 'BM' ? bm[key] : en[key]) ?? '';
}
