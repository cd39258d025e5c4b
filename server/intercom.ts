/*
 * Answers requests about intercom calls, panic alerts and feedback, each handler filed by its path
 * in an open or a session group. The session handlers pass the project or unit in question to
 * projectOf or unitOf before they answer. An audio call is not recorded in the world: getSession
 * makes its session id, and later requests bring that id back in their fields. Panic alerts and
 * enquiries are stored, so panicHelp and panicList work on the list that panicAlert adds to.
 */
import { projectOf, unitOf } from './access';
import { isoTime } from './data/dates';
import { Refusal, type Call, type Endpoints } from './frame';

/** What lets a phone join the audio of a call. The media service itself is none of this server's. */
const grant = (session_id: string) => ({ api_key: '4700', session_id, token: `T1==${session_id}` });

/**
 * Builds the handlers for cancelling and rejecting, which differ in the status word alone. The
 * result of projectOf is dropped; the call is there for its check.
 */
const ended = (status: string) => (call: Call) => {
  projectOf(call, call.fields.project_id);
  return { session_id: call.fields.session_id as string, status };
};

/** Calls between a unit and the management, calls for help, and enquiries. */
export const intercom: Endpoints = {
  open: {
    '/feedback/addFeedback': ({ fields, world }) => {
      const { name, enquiry_type, remarks, terms_and_condition } = fields;
      if (!name || !remarks || !['Customer Care', 'Sales and Marketing'].includes(enquiry_type as string))
        throw new Refusal('Please fill in all the compulsory fields.');
      // The comparison is strict: the number 1 passes, while the text "1" or true is refused.
      if (terms_and_condition !== 1) throw new Refusal('Please agree to the PDPA.');
      world.enquiries.push(String(remarks));
      return { id: world.newId() };
    },
  },
  session: {
    '/intercom/getUserGroup': (call) => {
      projectOf(call, call.fields.project_id);
      return {
        intercom_user_groups: ['Guard House', 'Management Office', 'Lobby Concierge (Block A)'].map((name, id) => ({
          id: id + 1,
          name,
        })),
      };
    },
    '/intercom/getSession': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      // Unit 12 and new id 57 give the session audio-12-57, which grant turns into the token
      // T1==audio-12-57.
      return grant(`audio-${unit.id}-${call.world.newId()}`);
    },
    '/intercom/makeCall': (call) => {
      unitOf(call, call.fields.caller_unit);
      return { status: 'ringing' };
    },
    '/intercom/answerCall': (call) => {
      unitOf(call, call.fields.drawing_plan_id);
      return grant(call.fields.session_id as string);
    },
    '/intercom/cancelCall': ended('ended'),
    '/intercom/rejectCall': ended('rejected'),

    '/panic/panicAlert': (call) => {
      const { world, user, fields } = call;
      const now = isoTime(new Date());
      const unit = unitOf(call, fields.drawing_plan_id);
      const panic = {
        id: world.newId(),
        unit_id: unit.id,
        type: 'Panic Alert',
        created_at: now,
        updated_at: now,
        owner_name: user.name,
      };
      world.panics.push(panic);
      return { panic: [panic] };
    },
    '/panic/panicHelp': (call) => {
      const panic = call.world.panics.find(({ id }) => String(id) === call.fields.panic_id);
      if (!panic) throw new Refusal('Panic alert not found.');
      // The alert has to be found first, because the unit to check comes from it and not from the
      // request.
      unitOf(call, panic.unit_id);
      // This changes the stored alert itself, so a later panicList shows the guard and the new
      // time as well.
      return Object.assign(panic, { updated_at: isoTime(new Date()), guard_name: 'Suresh Kumar' });
    },
    '/panic/panicList': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      return { panics: call.world.panics.filter(({ unit_id }) => unit_id === unit.id) };
    },
  },
};
