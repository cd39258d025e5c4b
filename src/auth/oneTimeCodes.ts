import type { Dialogs } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { toLowerCase } from '@/core/helpers/text';
import { maskEmail, maskPhone } from './masks';

/** Where a one-time code can go: "otp" is by SMS. */
export interface Destination {
  channel: 'email' | 'otp';
  address: string;
}

/** What the server tells of an account once it has found it. Any of it may be missing. */
export interface FoundAccount {
  submit_type?: string;
  email?: string;
  contact?: string;
}

/** Where the code goes at first, if anywhere, and all the places where it could go. */
export function destinationsOf({ submit_type, email, contact }: FoundAccount) {
  const channel = toLowerCase(submit_type);
  const all: Destination[] = [];
  if (channel && email) all.push({ channel: 'email', address: String(email) });
  if (channel && contact) all.push({ channel: 'otp', address: String(contact) });
  const first = channel === 'email' || channel === 'otp' ? channel : undefined;
  return { all, first: first && (all.find((each) => each.channel === first) ?? { channel: first, address: '' }) };
}

export const masked = ({ channel, address }: Destination): string =>
  channel === 'email' ? maskEmail(address) : maskPhone(address);

/** Asks where the next code shall go. Without a connection it can't go anywhere. */
export async function chooseDestination(
  { chooseFrom }: Pick<Dialogs, 'chooseFrom'>,
  destinations: Destination[],
): Promise<Destination | undefined> {
  const options = [...destinations.map(masked), 'Cancel'];
  const chosen = destinations[await chooseFrom('Resend OTP code to', options, options.length === 3 ? 2 : undefined)];
  return Global.INTERNET ? chosen : undefined;
}

/** What is said of a code that was sent again. The place ends the sentence. */
export const newCodeText = (place: string): string => `Your new One Time Password (OTP) has been sent to your ${place}`;

/** A code that was sent so lately is waited for: the next one would make it useless to whoever has just read it. */
export const stillCounts = (sentAt: number): boolean => Math.abs(Date.now() - sentAt) < 5 * 60_000;
