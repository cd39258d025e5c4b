import { settings } from '@/core/settings';
import { send } from '@/platform/http';

/**
 * Whether a day such as "2025-03-09" is a public holiday in Malaysia. The service that knows isn't the
 * app's own: when it can't be reached, the day counts as an ordinary one.
 */
export async function isPublicHoliday(day: string): Promise<boolean> {
  try {
    const response = await send(`${settings.publicHolidays}/api/v3/PublicHolidays/${day.slice(0, 4)}/MY`, {});
    const holidays: unknown = response.ok && (await response.json());
    return Array.isArray(holidays) && holidays.some((holiday: { date?: string } | null) => holiday?.date === day);
  } catch {
    return false;
  }
}
