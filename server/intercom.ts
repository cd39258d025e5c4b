import { unitOf } from './access';
import { isoTime } from './data/dates';
import { Refusal, type Endpoints } from './frame';

/** Calls between a unit and the management, and calls for help. */
export const intercom: Endpoints = {
  session: {
    '/intercom/rejectCall': ({ fields }) => ({ session_id: fields.session_id as string, status: 'rejected' }),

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
      unitOf(call, panic.unit_id);
      return Object.assign(panic, { updated_at: isoTime(new Date()), guard_name: 'Suresh Kumar' });
    },
    '/panic/panicList': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      return { panics: call.world.panics.filter(({ unit_id }) => unit_id === unit.id) };
    },
  },
};
