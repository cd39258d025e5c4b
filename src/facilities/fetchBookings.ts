import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import { callServer, type CallingScreen, type Outcome, type ServerCall } from '@/core/server/call';
import { policies, type Policy } from '@/core/server/policies';
import { knownList } from '@/core/withoutNulls';
import type { BookingTimeSlotEntry, FacilityBookingRecord } from './records';

type More = Pick<ServerCall, 'rules' | 'overlay' | 'lists'>;

/** What a press asks for goes out whatever the phone thinks of its connection. */
const policy = { ...policies.measured, offline: 'send' } satisfies Policy;

/** A request of the bookings. Its failures are told, but never reported. */
export const requestBooking = <T>(screen: CallingScreen, path: string, fields: ServerCall['fields'], more?: More) =>
  callServer<T>({ path, fields, os: false, information: false, policy, screen, ...more });

/** For what a screen loads by itself: without a connection its page says so. */
export const quietOffline = { offline: 'silent' } as const;

interface TimeSlots {
  timeslot?: { bookingSlot?: BookingTimeSlotEntry[] | '' };
}

/** The time slots of a day, as they are now. */
export const requestTimeSlot = (screen: CallingScreen, new_facility_id: Id, date: string, rules?: Partial<Policy>) =>
  requestBooking<TimeSlots>(screen, Global.FACILITY_TIMESLOT, { new_facility_id, date }, { rules });

/** Those of a reply; nothing where it says nothing of them. */
export function slotsIn(outcome: Outcome<TimeSlots>): BookingTimeSlotEntry[] | undefined {
  const slots = outcome.ok ? outcome.data?.timeslot?.bookingSlot : undefined;
  return slots === undefined ? undefined : knownList(slots);
}

/** The bookings of a unit, those to come and those that are over. */
export const requestBookingList = (screen: CallingScreen, drawing_plan_id: Id, more?: More) =>
  requestBooking<{ upcoming_bookings?: FacilityBookingRecord[]; history_bookings?: FacilityBookingRecord[] }>(
    screen,
    Global.FACILITY_GETBOOKINGLIST,
    { drawing_plan_id },
    { lists: ['upcoming_bookings', 'history_bookings'], ...more },
  );

/** One booking as it stands now. */
export const requestBookingDetails = (screen: CallingScreen, drawing_plan_id: Id, batch_number: Id, more?: More) =>
  requestBooking<{ BookingDetail?: FacilityBookingRecord }>(
    screen,
    Global.FACILITY_GETBOOKINGDETAILS,
    { batch_number, drawing_plan_id },
    more,
  );
