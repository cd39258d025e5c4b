import { projectOf, unitOf } from './access';
import { appointmentTerms } from './data/appointments';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';
import type { Representative, Slot, World } from './world';

/** Appointments, access items, extensions of time and the acceptance of mended defects. */

const slotRecord = ({ id, day, start_time, created, taken }: Slot) => ({
  id,
  start_date: day,
  start_time,
  slots: created - taken,
  created_slots: String(created),
});

/** "02:30 PM" for "14:30:00", an hour later where it ends. */
function shownTime(time: string, later = 0): string {
  const [hour = 0, minute = 0] = time.split(':').map(Number);
  const at = hour + later;
  return `${String(at % 12 || 12).padStart(2, '0')}:${String(minute).padStart(2, '0')} ${at < 12 ? 'AM' : 'PM'}`;
}

export const handover: Endpoints = {
  session: {
    '/owner/appointment/getSlot': (call) => {
      projectOf(call, call.fields.project_id);
      unitOf(call, call.fields.drawing_plan_id);
      const offer = (type: Slot['type']) => ({
        slots: call.world.slots.filter((slot) => slot.type === type).map(slotRecord),
        terms: appointmentTerms[type],
      });
      return { handover: offer('handover'), joint_inspection: offer('joint_inspection') };
    },

    '/owner/appointment/makeAppointment': (call) => {
      const { world, fields } = call;
      projectOf(call, fields.project_id);
      const unit = unitOf(call, fields.drawing_plan_id);
      const slot = world.slots.find(({ id }) => String(id) === String(fields.slot_id));
      if (!slot || slot.type !== fields.appointment_type) throw new Refusal('The time slot was not found.');
      if (slot.taken >= slot.created) throw new Refusal('The time slot is no longer available.');
      const type = slot.type === 'handover' ? 'Handover' : 'Joint Inspection';
      const booked = world.appointments.some(
        (each) => each.unit_id === unit.id && each.type === type && each.status === 'Active',
      );
      if (booked && type === 'Handover') throw new Refusal('This unit already have existing appointment.');
      const attendee = { type: String(fields.appointment_attendee_type), representative: representativeOf(call) };
      slot.taken++;
      world.appointments.push({
        id: world.newId(),
        unit_id: unit.id,
        type,
        day: slot.day,
        from: shownTime(slot.start_time),
        to: shownTime(slot.start_time, 1),
        status: 'Active',
        issues: [],
        attendee,
      });
      return {};
    },
  },
};

/** Who attends in the owner's place: somebody known, or a new one with both pictures. */
function representativeOf({ fields, world }: Call): Representative | undefined {
  if (fields.appointment_attendee_type !== 'representative' || fields.user_id) return undefined;
  if (fields.representative_id) return knownRepresentative(world, fields.representative_id);
  const picture = (upload: Upload | undefined) => {
    if (!upload?.content?.length) throw new Refusal('The representative needs an identity photo and a letter.');
    return world.keep(upload);
  };
  const text = (name: string) => String(fields[`representative_${name}`] ?? '');
  if (!text('name') || !text('ic_passport') || !text('contact')) throw new Refusal('The representative is incomplete.');
  return {
    id: world.newId(),
    name: text('name'),
    email: text('email'),
    phone: text('contact'),
    ic_passport: text('ic_passport'),
    ic_photo: picture(fields.ic_photo as Upload),
    letter: picture(fields.representative_letter as Upload),
  };
}

function knownRepresentative(world: World, id: unknown): Representative {
  const user = world.users.find((each) => String(each.id) === String(id));
  if (!user) throw new Refusal('The representative was not found.');
  const { name, email, contact: phone, ic_passport, avatar } = user;
  return { id: user.id, name, email, phone, ic_passport, ic_photo: avatar, letter: '/media/documents/sample.png' };
}
