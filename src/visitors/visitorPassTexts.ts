import { formatDate, readDate } from '@/core/helpers/dates';
import { isIOS } from '@/core/phone/phone';

/** What a visitor's pass says and what goes along when it is shared. */

const shownDay = 'D MMM YYYY';

/** The pass holds until the day after the arrival. */
export function validTill(arrival: string | undefined): string {
  const day = readDate(arrival, shownDay);
  if (!day) return '';
  day.setDate(day.getDate() + 1);
  return formatDate(day, shownDay);
}

export const passTitle = (name: string): string => `${name}'s Visitor Pass QR Code`;

/** The way to the project, in the phone's own map. What would cut or lengthen the link is encoded. */
export function mapLink(coordinate: string): string {
  const destination = encodeURIComponent(coordinate).replaceAll('%2C', ',');
  return `http://${isIOS() ? 'maps.apple.com/' : 'maps.google.com/maps'}?daddr=${destination}`;
}

export const passMessage = (name: string, coordinate: string): string => `${passTitle(name)} \n${mapLink(coordinate)}`;
