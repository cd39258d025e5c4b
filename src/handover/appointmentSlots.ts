import { availabilityOf, type DayMark } from '@/kit';
import { Global } from '@/core/Global';
import { asText } from '@/core/helpers/text';
import { asList, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';

/** The places that are offered for an appointment, and what the calendar makes of them. */

export type AppointmentType = 'handover' | 'joint_inspection';

interface SlotRecord {
  id?: Id;
  /** "2025-03-09" */
  start_date: string;
  /** "09:30:00" */
  start_time?: string;
  /** Places that are still free, and all that were made. */
  slots?: Id;
  created_slots?: Id;
}

/** What the server offers of one type. A member may also come as the empty text. */
interface Offer {
  slots?: SlotRecord[] | '';
  /** HTML */
  terms?: string;
}

export type SlotReply = Partial<Record<AppointmentType, Offer | ''>>;

export interface TimeSlot {
  slot_id?: Id;
  start_date: string;
  start_time?: string;
}

export const requestSlots = (screen: Screen, project_id?: Id, unit_id?: Id, call?: Partial<ServerCall>) =>
  screen.call<SlotReply>({
    path: Global.APPOINTMENT,
    fields: { project_id, drawing_plan_id: unit_id },
    information: false,
    policy: policies.unlogged,
    rules: { versions: 'success' },
    ...call,
  });

const count = (places: Id | undefined): number => Math.trunc(Number(places ?? 0)) || 0;

export function offerOf(reply?: SlotReply, type?: AppointmentType): { slots: SlotRecord[]; terms: string } {
  const offer = (type && reply?.[type]) || undefined;
  return { slots: asList(offer?.slots), terms: offer?.terms ?? '' };
}

/** The marks of the days on which there are slots. */
export function dayMarks(slots: SlotRecord[]): Map<string, DayMark> {
  const days = new Map<string, { free: number; created: number }>();
  for (const slot of slots) {
    const { free, created } = days.get(slot.start_date) ?? { free: 0, created: 0 };
    days.set(slot.start_date, { free: free + count(slot.slots), created: created + count(slot.created_slots) });
  }
  return new Map([...days].map(([day, { free, created }]) => [day, availabilityOf(free, created)]));
}

/** Where the calendar opens: on the last of a month the next free day lies in another one. Places may be left of days that are over. */
export const firstFreeDay = (slots: SlotRecord[], today: string): string | undefined =>
  slots
    .filter((slot) => slot.start_date >= today && count(slot.slots) > 0)
    .map(({ start_date }) => start_date)
    .sort()[0];

/** The slots of a day that have a free place, the earliest first. */
export function freeSlots(slots: SlotRecord[], day: string): TimeSlot[] {
  return slots
    .filter((slot) => slot.start_date === day && count(slot.slots) > 0)
    .map(({ id, start_date, start_time }) => ({ slot_id: id, start_date, start_time }))
    .sort((a, b) => asText(a.start_time).localeCompare(asText(b.start_time)));
}
