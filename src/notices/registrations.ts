import { dayText } from '@/core/helpers/dates';
import type { Id, NoticeRecord } from '@/core/records';
import { readData, readRecord, removeData, storeRecord } from '@/core/storage/store';
import { cachePicture } from '@/platform/pictureCache';
import { isOver } from './notices';

/**
 * What the phone keeps of the user's events: for each its registration and, once the user has checked in, what
 * the server said to that. A registration from a link names no event, nor does one of an older version of the
 * app: it counts for every event until the server tells whose it is.
 */

export interface RegistrationRecord {
  uuid?: string;
  /** "USER" or "VIP" */
  user_type?: string;
  /** Address of the picture that is shown at the event. */
  qr_code?: string;
  name?: string;
  email?: string;
  phone?: string;
  /** "0000-00-00 00:00:00" until the reward is claimed. */
  claimed_at?: string;
}

/** As the server sends it; only the first record counts. */
export interface EventRegistration {
  data?: RegistrationRecord[];
}

/** What the server says to whoever registers once more. */
export const registeredBefore = 'You have previously registered for this event!';

const unnamed = '';
const registrationOf = (event: Id) => (event === unnamed ? 'REGISTEREVENT' : `REGISTEREVENT_${event}`);
const checkInOf = (event: Id) => (event === unnamed ? 'CHECKINEVENT' : `CHECKINEVENT_${event}`);

const readRegistration = (event: Id) => readRecord<EventRegistration>(registrationOf(event))?.data?.[0];

/** Keeps a registration, without an event that of a link. A check-in stays with the registration that it was made with. */
export function keepRegistration(event: Id, record: RegistrationRecord): void {
  const isKnown = (as: Id) => !!record.uuid && readRegistration(as)?.uuid === record.uuid;
  if (event !== unnamed && isKnown(unnamed)) {
    if (readData(checkInOf(unnamed))) keepCheckIn(event, readRecord(checkInOf(unnamed)));
    forget(unnamed);
  } else if (!isKnown(event)) removeData(checkInOf(event));
  storeRecord(registrationOf(event), { data: [record] } satisfies EventRegistration);
  // At the event there may be no reception.
  if (record.qr_code) cachePicture(record.qr_code).catch((error: unknown) => console.warn('The code was not kept', error));
}

export const keepCheckIn = (event: Id, data: unknown): void => storeRecord(checkInOf(event), data ?? true);

function forget(event: Id): void {
  removeData(registrationOf(event));
  removeData(checkInOf(event));
}

export interface EventState {
  /** What the event page offers. */
  strButtonTitle: 'Register Here' | 'Check In' | 'Claim Reward';
  /** It is a day of the event. */
  bln_CheckIn: boolean;
  registration?: RegistrationRecord;
  /** The event that the registration is kept under. */
  keptAs: Id;
}

/** Where the user stands with an event. */
export function eventState(event: Partial<NoticeRecord>, now = new Date()): EventState {
  const { id = unnamed, event_date, event_end_date } = event;
  const keptAs = readRegistration(id) ? id : unnamed;
  const registration = readRegistration(keptAs);
  const [first = '', last = first] = [event_date, event_end_date].map((date) => date?.slice(0, 10) || undefined);
  const today = dayText(now);
  const state = { keptAs, registration, bln_CheckIn: !!first && first <= today && today <= last };

  if (!registration) return { ...state, strButtonTitle: 'Register Here' };
  if (!readData(checkInOf(keptAs))) return { ...state, strButtonTitle: 'Check In' };
  if (state.bln_CheckIn) return { ...state, strButtonTitle: 'Claim Reward' };
  // A check-in without an event was for another one.
  return { ...state, strButtonTitle: keptAs === unnamed || isOver(event, now) ? 'Register Here' : 'Check In' };
}

/** Once an event is over and the user was there, what is kept of it goes: it may take place again. */
export function forgetOver(event: Partial<NoticeRecord>, now = new Date()): void {
  const { id } = event;
  if (id && readData(checkInOf(id)) && isOver(event, now)) forget(id);
}
