import { unitOf } from './access';
import type { Housemate } from './data/household';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';

/** The user's own account, and the household of a unit. */

function housemateOf(call: Call): Housemate {
  const unit = unitOf(call, call.fields.drawing_plan_id);
  const found = call.world.household.find(
    ({ unit_id, user_id }) => unit_id === unit.id && String(user_id) === String(call.fields.user_id),
  );
  if (!found) throw new Refusal('User not found.');
  return found;
}

const limit = 6;

export const account: Endpoints = {
  session: {
    '/owner/auth/editUser': ({ fields, user, world }) => {
      const { name, email, contact, avatar, remove_avatar } = fields as Record<string, string> & { avatar?: Upload | string };
      if (typeof avatar === 'string' && avatar) throw new Refusal('The avatar must be a file.');
      if (name !== undefined && !name.trim()) throw new Refusal('The name field is required.');
      if (email !== undefined && !email.includes('@')) throw new Refusal('The email must be a valid email address.');
      Object.assign(user, { name, email: email ?? user.email, contact: contact ?? user.contact });
      if (String(remove_avatar) === '1') user.avatar = '';
      if (avatar) user.avatar = world.keep(avatar as Upload);
      return world.profile(user);
    },

    '/owner/auth/changePassword': ({ fields, user, world }) => {
      if (fields.password !== (world.passwords.get(user.username) ?? world.firstPassword))
        throw new Refusal('The old password is not correct.');
      world.passwords.set(user.username, String(fields.new_password));
      user.firstTime = false;
      return {};
    },

    '/owner/auth/accDeleteRequest': ({ user }) => {
      user.blocked = true;
      return 'Your request has been submitted. We will contact you within 14 days.';
    },

    '/owner/eusers/listUser': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const users = call.world.household
        .filter(({ unit_id }) => unit_id === unit.id)
        .map((housemate) => ({ ...housemate, user_name: housemate.name }));
      return {
        tenant: users.filter(({ role_name }) => role_name === 'Tenant'),
        resident: users.filter(({ role_name }) => role_name === 'Resident'),
      };
    },

    '/owner/eusers/limitUser': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      if (call.world.household.filter(({ unit_id }) => unit_id === unit.id).length >= limit)
        throw new Refusal(`This unit already has ${limit} users.`);
      return {};
    },

    '/owner/eusers/checkUser': ({ fields, world }) => {
      const known = world.users.find(({ ic_passport }) => ic_passport === fields.id_no);
      if (!known) throw new Refusal('User not found.');
      return { salutation: '', name: known.name, email: known.email };
    },

    '/owner/eusers/createUser': (call) => {
      const { fields, world } = call;
      const unit = unitOf(call, fields.drawing_plan_id);
      if (!fields.name || !fields.email) throw new Refusal('The name and email fields are required.');
      if (world.household.some(({ unit_id, ic_no }) => unit_id === unit.id && ic_no === fields.id_no))
        throw new Refusal('This user has been added already.');
      world.household.push({
        unit_id: unit.id,
        user_id: world.newId(),
        role_name: fields.type,
        name: fields.name,
        ic_no: fields.id_no,
        email: fields.email,
        salutation: fields.salutation,
        contact: fields.contact,
        dial_code: fields.dial_code,
        status: 'Active',
        tenancy_start_date: fields.tenancy_start_date ?? '',
        tenancy_end_date: fields.tenancy_end_date ?? '',
      });
      return {};
    },

    '/owner/eusers/updateUser': (call) => {
      const { contact, dial_code, status, tenancy_start_date, tenancy_end_date } = call.fields;
      Object.assign(housemateOf(call), { contact, dial_code, status, tenancy_start_date, tenancy_end_date });
      return {};
    },

    '/owner/eusers/deleteUser': (call) => {
      const housemate = housemateOf(call);
      call.world.household = call.world.household.filter((each) => each !== housemate);
      return {};
    },
  },
};
