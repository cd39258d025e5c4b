import { dayText, readDate } from '@/core/helpers/dates';
import { trimText } from '@/core/helpers/text';
import { asList, type Id, type NoticeRecord } from '@/core/records';
import { isOwnEntry, ownDetails } from '@/core/session/ownDetails';
import { readData, readRecord, removeData, storeRecord } from '@/core/storage/store';
import { cachePicture } from '@/platform/pictureCache';
import { isOver } from './shownNotices';

/**
 * What the phone keeps of its users' events: for each its registration and, once the user has checked in, what the
 * server said to that. The registration of somebody who was invited by a link names no event, nor does one of an older
 * version of the app. It waits until its user, or the server, has said to which event it belongs.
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

interface Kept extends EventRegistration {
  /** Who was signed in when it was made; nobody for a guest. */
  user_id?: Id;
}

type Event = Partial<NoticeRecord>;

/** What tells an event apart: ids count within the list of the developer, or of a project. */
export const eventKey = ({ id = '', of_project }: Event): string => (of_project ? `${of_project}_${id}` : String(id));

const invitation = 'REGISTEREVENT';
const invitedCheckIn = 'CHECKINEVENT';
const registrationOf = (event: Event) => `REGISTEREVENT_${eventKey(event)}`;
const checkInOf = (event: Event) => `CHECKINEVENT_${eventKey(event)}`;

/** What a guest has registered isn't the member's who signs in next, unless it bears their phone number or e-mail. */
function readRegistration(entry: string): RegistrationRecord | undefined {
  const { data, user_id } = readRecord<Kept>(entry) ?? {};
  const [record] = asList(data);
  return record && isOwnEntry({ ...record, user_id }) ? record : undefined;
}

function keep(entry: string, record: RegistrationRecord): void {
  storeRecord(entry, { data: [record], user_id: ownDetails().id } satisfies Kept);
  // At the event there may be no reception.
  if (record.qr_code) cachePicture(record.qr_code).catch((error: unknown) => console.warn('The code was not kept', error));
}

/** Keeps a registration for an event. A check-in stays with the registration that it was made with. */
export function keepRegistration(event: Event, record: RegistrationRecord): void {
  const isKnown = (entry: string) => !!record.uuid && readRegistration(entry)?.uuid === record.uuid;
  if (isKnown(invitation)) {
    if (readData(invitedCheckIn)) keepCheckIn(event, readRecord(invitedCheckIn));
    removeData(invitation);
    removeData(invitedCheckIn);
  } else if (!isKnown(registrationOf(event))) removeData(checkInOf(event));
  keep(registrationOf(event), record);
}

export const keepCheckIn = (event: Event, data: unknown): void => storeRecord(checkInOf(event), data ?? true);

/** Keeps the registration that an invitation led to. */
export const keepInvitation = (record: RegistrationRecord): void => keep(invitation, record);

/** The registration by an invitation, until its event is known. */
export const invitedRegistration = (): RegistrationRecord | undefined => readRegistration(invitation);

export interface EventState {
  /** What the event page offers. */
  strButtonTitle: 'Register Here' | 'Check In' | 'Claim Reward';
  /** It is a day of the event. */
  bln_CheckIn: boolean;
  registration?: RegistrationRecord;
}

/** Where the user stands with an event. */
export function eventState(event: Event, now = new Date()): EventState {
  const registration = readRegistration(registrationOf(event));
  const first = readDate(trimText(event.event_date));
  const last = event.event_end_date ? event : { event_end_date: event.event_date };
  const state = { registration, bln_CheckIn: !!first && dayText(first) <= dayText(now) && !isOver(last, now) };

  if (!registration) return { ...state, strButtonTitle: 'Register Here' };
  if (!readData(checkInOf(event))) return { ...state, strButtonTitle: 'Check In' };
  if (state.bln_CheckIn) return { ...state, strButtonTitle: 'Claim Reward' };
  return { ...state, strButtonTitle: isOver(event, now) ? 'Register Here' : 'Check In' };
}

/** Once an event is over and the user was there, what is kept of it goes: it may take place again. */
export function forgetOver(event: Event, now = new Date()): void {
  if (!event.id || !readData(checkInOf(event)) || !isOver(event, now)) return;
  removeData(registrationOf(event));
  removeData(checkInOf(event));
}
