import { Global } from '@/core/Global';
import { formatDate, readDate } from '@/core/helpers/dates';
import { asList, type RetailOutlet, type RetailPromotion } from '@/core/records';
import type { CallingScreen, Outcome } from '@/core/server/call';
import type { Policy } from '@/core/server/policies';
import { readList } from '@/core/storage/store';
import { newestBy } from '@/core/helpers/groups';
import { browse } from './browse';
import type { RetailLocation } from './records';

/** The outlets and their promotions. Without a connection they show as the phone keeps them. */

/** The last list that held any. */
export const keptOutlets = (): RetailOutlet[] | undefined => readList('RETAIL');

/** Asks for the outlets as the server has them. */
export const requestRetail = (screen: CallingScreen, rules?: Partial<Policy>): Promise<Outcome<RetailOutlet[]>> =>
  browse<RetailOutlet[]>(screen, Global.RETAIL, { rules: { offline: 'silent', ...rules } });

export async function requestLocation(screen: CallingScreen): Promise<RetailLocation | undefined> {
  const outcome = await browse<RetailLocation[]>(screen, Global.RETAIL_LOCATION, { rules: { offline: 'silent' } });
  return outcome.ok ? asList(outcome.data)[0] : undefined;
}

/** The promotions of all outlets, newest first. Of those of one moment the last one stands first. */
export const newestPromotions = (outlets: RetailOutlet[]): RetailPromotion[] =>
  newestBy(outlets.flatMap(({ promotion_details }) => asList(promotion_details)).reverse(), ({ created_at }) => created_at);

/** "05 Jan 2024 - 04 Feb 2024"; a day that can't be read is left out. */
export function promotionDays({ promo_start, promo_end }: Partial<RetailPromotion>, form = 'DD MMM YYYY'): string {
  const days = [promo_start, promo_end].map((text) => readDate(text)).filter((day) => day !== undefined);
  return days.map((day) => formatDate(day, form)).join(' - ');
}
