import { readDate } from '@/core/helpers/dates';
import type { Billing, FacilityBilling } from './records';

/** What a booking costs. */

function getBillingInfo(billing: Billing | undefined): FacilityBilling | undefined {
  const record = Array.isArray(billing) ? billing[0] : billing;
  return record && Object.keys(record).length ? record : undefined;
}

/** The amount in a value such as 35, "35.50" or "RM 1,250.00"; none where there is no number. */
function parseAmount(value?: string | number): number | undefined {
  const digits = typeof value === 'number' ? value : String(value ?? '').replace(/[^\d.]/g, '');
  const amount = digits === '' ? NaN : Number(digits);
  return Number.isNaN(amount) ? undefined : amount;
}

/** "RM 1250.00" */
const formatCurrency = (amount: number): string => `RM ${amount.toFixed(2)}`;

/** A rate as it is listed; one in words stands as it came. */
function formatRate(value?: string | number): string {
  const text = String(value ?? '').replace(/^RM\s*/i, '');
  return text && (Number.isNaN(Number(text)) ? `RM ${text}` : formatCurrency(Number(text)));
}

/** Both rates for one slot, a line for each that is known. */
export function rateText(billing: Billing | undefined): string {
  const { weekday_rate, weekend_rate } = getBillingInfo(billing) ?? {};
  const rates = { Weekdays: formatRate(weekday_rate), 'Weekends / Public Holidays': formatRate(weekend_rate) };
  return Object.entries(rates)
    .flatMap(([days, rate]) => (rate ? [`- ${rate} (${days})`] : []))
    .join('\n');
}

const isTruthyFlag = (value: unknown): boolean => value === true || value === 1 || value === '1';

function isWeekend(day: string): boolean {
  const weekday = readDate(day)?.getDay();
  return weekday === 0 || weekday === 6;
}

export interface Price {
  /** The booking has to be paid: a bill comes with it. */
  isCharged: boolean;
  /** Neither total nor deposit is known of every charge. */
  total?: number;
  deposit?: number;
  /** The booking counts only when the deposit was paid in time. */
  depositIsDue: boolean;
}

/** The price of so many slots of a day. Where one of the two rates is missing, the other holds for every day. */
export function priceOf(billing: Billing | undefined, day: string, slots: number, isPublicHoliday: boolean): Price {
  const info = getBillingInfo(billing);
  if (!info) return { isCharged: false, depositIsDue: false };
  const { weekday_rate, weekend_rate, depo_amount, required_billing, req_billing, req_depo } = info;
  const isCharged =
    isTruthyFlag(required_billing) ||
    isTruthyFlag(req_billing) ||
    [weekday_rate, weekend_rate, depo_amount].some((amount) => amount != null);
  const rates = [parseAmount(weekday_rate), parseAmount(weekend_rate)];
  const isSpecial = isPublicHoliday || isWeekend(day);
  const rate = (isSpecial ? rates[1] : rates[0]) ?? rates[0] ?? rates[1];
  const deposit = parseAmount(depo_amount);
  return {
    isCharged,
    total: isCharged && rate !== undefined ? rate * slots : undefined,
    deposit,
    depositIsDue: isCharged && isTruthyFlag(req_depo) && deposit !== undefined,
  };
}

/** "RM 80.00 (RM 200.00 deposit)"; empty where nothing is known to be paid. */
export function priceText({ total, deposit }: Price): string {
  if (total === undefined) return '';
  return formatCurrency(total) + (deposit === undefined ? '' : ` (${formatCurrency(deposit)} deposit)`);
}
