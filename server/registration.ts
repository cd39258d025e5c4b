/*
 * Opens accounts in steps: a code is sent, the code is checked, and then the account is made or
 * merged. Between requests the state lies in world.codes and world.proven, keyed by the identity
 * number for a purchaser and by the e-mail address for the public. sendCode, checkCode and
 * afterProof have to run in this order with the same key. A purchaser ends up as an Owner who
 * holds the units, through a new account or an existing one.
 */
import { Refusal, type Call, type Endpoints } from './frame';
import { newCode, type Purchaser, type User, type World } from './world';

/** New accounts: of purchasers, of the public, and both made one. Nobody gets one before a code has proven who it is. */

const text = (value?: string | number) => String(value ?? '').trim();

function purchaserOf({ world }: Call, number?: string): Purchaser {
  // Dashes go and letters are raised, so "ab-12" is looked up as "AB12". Stored numbers must have
  // this form to be found.
  const ic_passport = text(number).replace(/-/g, '').toUpperCase();
  const purchaser = world.purchasers.find((each) => each.ic_passport === ic_passport);
  if (purchaser) return purchaser;
  // handUnits takes a purchaser off the list, so a number found among the users has been claimed
  // and gets its own refusal. The empty number is left out because public users are stored with
  // one.
  if (ic_passport && world.users.some((user) => user.ic_passport === ic_passport))
    throw new Refusal('Register failed. User is a valid owner.');
  throw new Refusal('Invalid IC Passport.');
}

/** Sends a code to somebody who is known by that key until there is a username. */
function sendCode({ world }: Call, key: string, address: string) {
  const code = newCode(5);
  world.codes.set(key, code);
  // A new code takes back an earlier proof, so the new one has to be checked before the account
  // can be made.
  world.proven.delete(key);
  world.print(`one-time code for ${key}, to ${address}: ${code}`);
}

function checkCode({ world, fields }: Call, key: string) {
  if (!world.codes.has(key) || text(fields.code) !== world.codes.get(key))
    throw new Refusal('Invalid OTP code. Please try again.');
  // The proof is kept in the world because the act that needs it may come in a later request.
  world.proven.add(key);
}

/** What only the proven may do, once. */
function afterProof<T>({ world }: Call, key: string, act: () => T): T {
  if (!world.proven.has(key)) throw new Refusal('Please verify your OTP code first.');
  // The act runs before the proof is deleted. If it throws, say because the username is taken, the
  // proof stays and another name can be tried without a new code.
  const result = act();
  world.proven.delete(key);
  world.codes.delete(key);
  return result;
}

function addUser({ world, fields, brand }: Call, user: Pick<User, 'name' | 'email' | 'contact' | 'ic_passport' | 'role'>): User {
  const username = text(fields.username).toLowerCase();
  // Five to twenty characters without a space, at least one of them a letter and one a digit:
  // anna7 passes, while anna is too short and annabel lacks a digit. The name is in lower case by
  // now, so a-z covers its letters.
  if (!/^(?=.*[a-z])(?=.*\d)[^ ]{5,20}$/.test(username)) throw new Refusal('Invalid username.');
  if (world.users.some((each) => each.username === username)) throw new Refusal('Username has been taken.');
  const id = world.newId();
  // Id 42 becomes LM00000042 for lumo and TV00000042 for the other brand.
  const membership_no = `${brand === 'lumo' ? 'LM' : 'TV'}${String(id).padStart(8, '0')}`;
  const added: User = { ...user, id, username, membership_no, avatar: '', submitType: user.email ? 'email' : 'otp', purpose: '' };
  world.users.push(added);
  return added;
}

/** From now on the units are the user's, who is no longer a purchaser without an account. */
function handUnits(world: World, purchaser: Purchaser, { username }: User) {
  for (const unit of purchaser.units.map((id) => world.unit(id))) unit.owners = [...unit.owners, username];
  // indexOf goes by identity, so this needs the very object from the list. A copy would give -1
  // and remove the last purchaser instead.
  world.purchasers.splice(world.purchasers.indexOf(purchaser), 1);
}

/**
 * Cuts the plus sign: +60 and 123 give 60123.
 */
const phoneOf = ({ dial_code, contact }: Purchaser) => dial_code.slice(1) + contact;
const session = (world: World, user: User) => ({ ...world.profile(user), token: world.signIn(user) });

export const registration: Endpoints = {
  open: {
    '/owner/auth/ftl_register': (call) => {
      const purchaser = purchaserOf(call, call.fields.ic_passport);
      const { email, ic_passport } = purchaser;
      const contact = phoneOf(purchaser);
      // A type in the request decides, and one other than email means the phone. Without a type,
      // the code goes by e-mail if the purchaser has an address.
      const byEmail = call.fields.type ? call.fields.type === 'email' : !!email;
      sendCode(call, ic_passport, byEmail ? email : contact);
      return { submit_type: byEmail ? 'email' : 'otp', email, contact };
    },
    '/owner/auth/validate_email_otp': (call) => {
      // purchaserOf turns the number as typed into the stored one, which is the key that sendCode
      // used.
      checkCode(call, purchaserOf(call, call.fields.ic_passport).ic_passport);
      return {};
    },
    '/owner/auth/assign_username': (call) => {
      const purchaser = purchaserOf(call, call.fields.ic_passport);
      const { name, email, ic_passport } = purchaser;
      const contact = phoneOf(purchaser);
      const user = afterProof(call, ic_passport, () => addUser(call, { name, email, ic_passport, contact, role: 'Owner' }));
      // Comes after the user is made, since the units take the new username. It also removes the
      // purchaser, so the same number cannot be claimed again.
      handUnits(call.world, purchaser, user);
      return session(call.world, user);
    },
    '/owner/auth/contact_user': ({ fields, world }) => {
      world.enquiries.push(String(fields.name));
      world.print(`${fields.name} asks to be called: ${fields.contact}`);
      return {};
    },

    // A member of the public is known by the e-mail address; a purchaser who is claimed, by the identity number.
    '/owner/auth/request_email_otp_public': (call) => {
      const { email, name, ic_passport } = call.fields;
      if (ic_passport !== undefined) {
        const purchaser = purchaserOf(call, ic_passport);
        sendCode(call, purchaser.ic_passport, purchaser.email || phoneOf(purchaser));
        return {};
      }
      if (!/^\S+@\S+\.\S+$/.test(text(email))) throw new Refusal('Please enter a valid email address.');
      if (call.world.users.some((user) => user.email === text(email))) throw new Refusal('Email has been registered.');
      // The request for a text message brings a name but no address, so the address is kept under
      // the name for it.
      call.world.applicants.set(text(name), text(email));
      sendCode(call, text(email), text(email));
      return {};
    },
    '/owner/auth/request_sms_otp_public': (call) => {
      const { name, contact } = call.fields;
      const email = call.world.applicants.get(text(name));
      if (!email) throw new Refusal('Please request the OTP code by email first.');
      // The code goes to the phone but is filed under the e-mail address, where the check and the
      // registration look for it.
      sendCode(call, email, text(contact));
      return { contact };
    },
    '/owner/auth/validate_email_otp_public': (call) => {
      checkCode(call, text(call.fields.email));
      return {};
    },
    '/owner/auth/public_register': (call) => {
      const { name, email, contact, country_code } = call.fields;
      // The country code loses its plus and the number one leading zero: +60 and 0123 give 60123.
      const person = {
        name: text(name),
        email: text(email),
        contact: text(country_code).slice(1) + text(contact).replace(/^0/, ''),
        ic_passport: '',
        role: 'Public' as const,
      };
      return session(
        call.world,
        afterProof(call, person.email, () => addUser(call, person)),
      );
    },

    '/owner/auth/public_nric_validate': (call) => {
      const { email, contact, dial_code } = purchaserOf(call, call.fields.nric);
      return { user: { email, contact, dial_code } };
    },
  },

  session: {
    // First with the code; where both accounts have contact details of their own, once more with the chosen ones.
    '/owner/auth/validate_and_merge': (call) => {
      const { world, user, fields } = call;
      const purchaser = purchaserOf(call, fields.ic_passport);
      const key = purchaser.ic_passport;
      const own = { id: user.id, email: user.email, dial_code: '+60', contact: user.contact.replace(/^60/, '') };
      if (fields.OTP === '1') checkCode(call, key);
      // With the code, the merge is settled at once if the purchaser has no e-mail address.
      // Otherwise the app gets both sets of details and asks again, and the address it then sends
      // must be one of the two.
      const settled = fields.OTP === '1' ? !purchaser.email : [own.email, purchaser.email].includes(fields.email);
      // Returning here leaves the proof in place, so the second request can still pass afterProof.
      if (!settled) return { public_user: own, purchaser };
      return afterProof(call, key, () => {
        // Without a chosen address or number, the user keeps the present one.
        const { email = user.email, dial_code, contact } = fields;
        Object.assign(user, { role: 'Owner', ic_passport: key, email });
        if (contact) user.contact = text(dial_code).slice(1) + text(contact);
        handUnits(world, purchaser, user);
        return {};
      });
    },
  },
};
