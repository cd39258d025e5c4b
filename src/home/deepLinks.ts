import { Global } from '@/core/Global';
import { leadTo } from '@/core/navigation/leadTo';
import { setLogEvent } from '@/core/phone/usageReports';

/** The parameters behind the question mark of a link; nothing when there are none or they can't be read. */
function getQueryParams(link: string): Record<string, string> | undefined {
  const query = link.split('?')[1];
  if (!query) return undefined;
  try {
    const pairs = query.split('&').map((part) => part.split('=').map(decodeURIComponent));
    return Object.fromEntries(pairs.filter(([name]) => name).map(([name = '', value = '']) => [name, value]));
  } catch {
    return undefined;
  }
}

/** A link to the user's own services; others are not for this screen. */
export function handleDeepLink(link: string): void {
  if (getQueryParams(link)?.page !== 'myservices') return;
  setLogEvent('My Services from deeplink');
  if (Global.LOGINDETECTED) void leadTo('ProfileScreen', { page: 1 }, 'HomeScreen');
  else void leadTo('LoginScreen', undefined, 'HomeScreen');
}

/** The event that a link invites to; nothing when it is another link. The start opens it. */
export function eventIn(link: string): { phoneno: string; usertype: string } | undefined {
  const query = link.split('?')[1] ?? '';
  const { nophone, usertype = '' } = Object.fromEntries(query.split('&').map((part) => part.split('=') as [string, string?]));
  return nophone ? { phoneno: nophone, usertype } : undefined;
}

let startLink: string | null = null;

/** For the start-up road: what opened the app, be it once more after it was swiped away. */
export const noteStartLink = (link: string | null): void => void (startLink = link);

/** The link that started the app counts once, however often the home is opened. */
export function followStartLink(): void {
  const link = startLink;
  startLink = null;
  if (link) handleDeepLink(link);
}
