import { projectOf, unitOf } from './access';
import { shownDay } from './data/accessItems';
import { appointmentTerms } from './data/appointments';
import { day } from './data/dates';
import { isPicture, issueRecord } from './defects';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';
import { representativeRecord } from './home';
import type { EotRequest, Representative, Slot, World } from './world';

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

    '/owner/appointment/cancelAppointment': (call) => {
      const { world, fields } = call;
      const project = projectOf(call, fields.project_id);
      const appointment = world.appointments.find(({ id }) => String(id) === String(fields.appointment_id));
      if (!appointment || unitOf(call, appointment.unit_id).project_id !== project.id)
        throw new Refusal('Appointment not found.');
      if (appointment.status !== 'Active') throw new Refusal('This appointment can no longer be cancelled.');
      if (!fields.reason) throw new Refusal('The reason field is required.');
      Object.assign(appointment, { status: 'Cancelled', reason: String(fields.reason) });
      return {};
    },

    '/owner/plan/getAccessItem': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const items = call.world.accessItems.find(({ unit_id }) => unit_id === unit.id);
      return { item_submitted: items?.item_submitted ?? [], item_transaction: items?.item_transaction ?? [] };
    },

    '/owner/eot/acceptEOTRequest': (call) => {
      const request = eotRequestOf(call);
      Object.assign(request, { status: 'Accepted', signature: keepPicture(call, call.fields.owner_signature) });
      return {};
    },

    '/owner/eot/rejectEOTRequest': (call) => {
      const request = eotRequestOf(call);
      if (!call.fields.reason) throw new Refusal('The reason field is required.');
      Object.assign(request, { status: 'Rejected', reason: String(call.fields.reason) });
      return {};
    },

    '/owner/plan/getPoaIssue': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      return waitingIssues(call.world, unit.id).map((issue) => {
        const { category, type, ...record } = issueRecord(call.world, issue);
        return { ...record, category, type: [category, type, record.issue].join('/') };
      });
    },

    '/owner/issue/oaSignOff': (call) => {
      const { world, fields } = call;
      const unit = unitOf(call, fields.plan_id);
      const decisions = Object.entries((fields.issue ?? {}) as Record<string, { status: string; remarks?: string }>);
      const waiting = waitingIssues(world, unit.id);
      if (!decisions.length) throw new Refusal('No issue was selected.');
      if (decisions.some(([id]) => !waiting.some((issue) => String(issue.id) === id)))
        throw new Refusal('An issue no longer waits for your acceptance.');
      const signature = keepPicture(call, fields.signature_owner);
      const id = world.newId();
      const signOff = { id, unit_id: unit.id, reference_no: `OA-${id}`, submitted_on: shownDay(day(0)), signature };
      for (const [id, { status, remarks = '' }] of decisions) {
        const issue = world.issue(id);
        const pictures = ((fields.image as Record<string, Upload[]> | undefined)?.[id] ?? []).map((upload) =>
          keepPicture(call, upload),
        );
        issue.status = status === 'accept' ? 'Close External' : 'Redo';
        if (status !== 'accept')
          (issue.information ??= []).push({
            remarks,
            photos: pictures.map((image) => ({ id: world.newId(), image, thumb_image: image })),
          });
      }
      const accepted = decisions.filter(([, { status }]) => status === 'accept').length;
      world.signOffs.push({
        ...signOff,
        accepted,
        rejected: decisions.length - accepted,
        name: String(fields.signature_owner_name ?? ''),
        signed_at: String(fields.signature_owner_datetime),
      });
      return {};
    },

    '/owner/issue/getOaSignOffSubmission': (call) => {
      const unit = unitOf(call, call.fields.plan_id);
      return call.world.signOffs
        .filter(({ unit_id }) => unit_id === unit.id)
        .map(({ reference_no, submitted_on, accepted, rejected }) => ({
          reference_no,
          submitted_on,
          pdf_name: '/media/documents/sample.pdf',
          count_all_issue: accepted + rejected,
          count_accept_issue: accepted,
          count_redo_issue: rejected,
        }));
    },
  },
};

const waitingIssues = ({ issues }: World, unit: number) =>
  issues.filter(({ unit_id, status }) => unit_id === unit && status === 'Pending Owner Acceptance');

function eotRequestOf(call: Call): EotRequest {
  const request = call.world.eotRequests.find(({ id }) => String(id) === String(call.fields.eot_form_id));
  if (!request) throw new Refusal('The request was not found.');
  unitOf(call, request.unit_id);
  if (request.status !== 'Pending') throw new Refusal('This request was answered already.');
  return request;
}

function keepPicture({ world }: Call, upload?: Upload): string {
  if (!upload || !isPicture(upload)) throw new Refusal('The image must be a picture file.');
  return world.keep(upload);
}

/** Who attends in the owner's place: somebody known, or a new one with both pictures. */
function representativeOf(call: Call): Representative | undefined {
  const { fields, world } = call;
  if (fields.appointment_attendee_type !== 'representative' || fields.user_id) return undefined;
  if (fields.representative_id) {
    const known = world.users.find(({ id }) => String(id) === String(fields.representative_id));
    if (!known) throw new Refusal('The representative was not found.');
    return representativeRecord(world, known.username);
  }
  const text = (name: string) => String(fields[`representative_${name}`] ?? '');
  if (!text('name') || !text('ic_passport') || !text('contact')) throw new Refusal('The representative is incomplete.');
  return {
    id: world.newId(),
    name: text('name'),
    email: text('email'),
    phone: text('contact'),
    ic_passport: text('ic_passport'),
    ic_photo: keepPicture(call, fields.ic_photo),
    letter: keepPicture(call, fields.representative_letter),
  };
}
