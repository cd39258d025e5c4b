import { Refusal, type Call, type Endpoints } from './frame';
import { newCode, type User } from './world';

/** Signing in: company lookup, username check, one-time codes, profile, logout. */

const companyCodes = { tenvara: ['alv1', 'a1t'], lumo: ['lumo'] };

function userNamed({ fields, world }: Call): User {
  const name = String(fields.username ?? '')
    .trim()
    .toLowerCase();
  const user = world.users.find(({ username }) => username === name);
  if (!user) throw new Refusal('Username not found. Please check your username and try again.');
  if (user.blocked) throw new Refusal('user_blocked');
  return user;
}

function sendCode(channel: 'email' | 'contact') {
  return (call: Call) => {
    const user = userNamed(call);
    if (!user[channel]) throw new Refusal(`This account has no ${channel === 'email' ? 'email address' : 'phone number'}.`);
    const code = newCode();
    call.world.codes.set(user.username, code);
    call.world.print(`one-time code for ${user.username}, to ${user[channel]}: ${code}`);
    return { username: user.username };
  };
}

export const auth: Endpoints = {
  open: {
    '/companycode/get': ({ fields, brand, origin }) => {
      const code = String(fields.company_code).toLowerCase();
      if (!companyCodes[brand].includes(code)) throw new Refusal('Invalid company code.');
      return { url_path: code === 'a1t' ? `${origin}/dev` : origin, type: 'owner' };
    },

    '/owner/auth/authentication': (call) => {
      const { submitType, email, contact } = userNamed(call);
      return { submit_type: submitType, email, contact };
    },

    '/owner/auth/request_email_otp': sendCode('email'),
    '/owner/auth/request_sms_otp': sendCode('contact'),

    '/owner/auth/passwordless_login': (call) => {
      const { fields, world } = call;
      const user = userNamed(call);
      const code = String(fields.code);
      if (code !== world.codes.get(user.username) && code !== world.pregeneratedCode)
        throw new Refusal('Invalid OTP code. Please try again.');
      world.codes.delete(user.username);
      return { ...world.profile(user), token: world.signIn(user) };
    },

    '/owner/auth/forgot_username': ({ fields, world }) => {
      const { ic_passport, email, dial_code, contact } = fields as Record<string, string | undefined>;
      const user = world.users.find((each) => {
        if (ic_passport !== undefined) return !!ic_passport && each.ic_passport === ic_passport;
        return email === undefined ? `+${each.contact}` === `${dial_code}${contact}` : each.email === email.toLowerCase();
      });
      if (!user) throw new Refusal(ic_passport === undefined ? 'Account not found.' : 'Invalid IC/Passport.');
      world.print(`username sent to ${user.submitType === 'email' ? user.email : user.contact}: ${user.username}`);
      return { submit_type: user.submitType, email: user.email, contact: user.contact };
    },

    '/owner/auth/forgot-password': ({ fields, world }) => {
      if (!world.users.some(({ email }) => email === String(fields.email).trim().toLowerCase()))
        throw new Refusal('Email address not found.');
      return {};
    },

    // A device registers its push token before anyone has signed in, too.
    '/owner/auth/pt': () => ({}),
  },

  session: {
    '/owner/auth/user': ({ world, user }) => world.profile(user),
    '/owner/auth/logout': ({ world, token }) => {
      world.sessions.delete(token);
      return {};
    },
  },
};
