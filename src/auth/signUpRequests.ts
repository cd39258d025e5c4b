import type { KeyboardTypeOptions } from 'react-native';
import { Global } from '@/core/Global';
import { toLowerCase } from '@/core/helpers/text';
import type { AppData, ServerCall } from '@/core/server/call';
import { destinationsOf, masked, newCodeText, type Destination, type FoundAccount } from './oneTimeCodes';
import { phoneFields } from './signInCalls';

/** What is typed on the way to an account. */
export interface SignUpForm {
  /** The identity number of an owner. */
  strID: string;
  strName: string;
  strUserEmail: string;
  strCountryCode: string;
  /** Without the country's code. */
  strUserMobile: string;
  /** Agreed to the privacy notice. */
  blnAgree: boolean;
  strOTPCode: string;
  strUsername: string;
  /** The number under which customer support calls back. */
  strContact: string;
}

/** What the code step shows once a code is under way. */
interface Sent {
  destinations: Destination[];
  /** Where it went, masked. */
  strOTPMessage: string;
  news?: string;
}

type Request = Pick<ServerCall, 'path' | 'fields' | 'information' | 'rules' | 'gate'>;
type Channel = Destination['channel'];

/** A code is sent, checked, and opens the way to a username: the same steps with requests of their own. */
export interface SignUpRoad {
  keyboard: KeyboardTypeOptions;
  /** The first code names no channel. */
  sendCode: (form: SignUpForm, channel?: Channel) => Request;
  sent: (form: SignUpForm, reply: FoundAccount, channel?: Channel) => Sent;
  checkCode: (form: SignUpForm) => Request;
  register: (form: SignUpForm) => Request;
}

const unknownOwner = ['invalid ic passport.', 'register failed. user is a valid owner.'];

/** The developer has nobody of that identity number who could still get an account. */
export const hasNoRecord = ({ status, message }: AppData): boolean =>
  status !== 'success' && unknownOwner.includes(toLowerCase(message));

/** An owner whose purchase the developer has recorded: the identity number is enough. */
export const ownerRoad: SignUpRoad = {
  keyboard: 'ascii-capable',
  sendCode: ({ strID }, channel) => ({
    path: Global.REGISTER_USER,
    fields: { ic_passport: strID.trim(), type: channel ? { email: 'email', otp: 'phone' }[channel] : '' },
    gate: hasNoRecord,
  }),
  sent: (_form, reply, channel) => {
    const { first, all } = destinationsOf(reply);
    return {
      destinations: all,
      strOTPMessage: first ? `${masked(first)}.` : '',
      news: channel && first && newCodeText(first.channel === 'email' ? 'email address.' : 'contact number.'),
    };
  },
  checkCode: ({ strID, strOTPCode }) => ({
    path: Global.VALIDATION_OTP,
    fields: { ic_passport: strID.trim(), code: strOTPCode },
  }),
  register: ({ strID, strUsername }) => ({
    path: Global.REGISTER_USERNAME,
    fields: { ic_passport: strID.trim(), username: strUsername.trim() },
  }),
};

/** Everybody else, under the second brand: by name, e-mail address and phone number. */
export const publicRoad: SignUpRoad = {
  keyboard: 'number-pad',
  sendCode: ({ strName, strUserEmail, strCountryCode, strUserMobile }, channel) => ({
    path: channel === 'otp' ? Global.PUBLIC_REQUEST_PHONE_OTP : Global.PUBLIC_REQUEST_EMAIL,
    fields: {
      name: strName,
      ...(channel === 'otp' ? { contact: strCountryCode + strUserMobile } : { email: strUserEmail }),
      ...phoneFields(),
    },
    information: false,
    rules: { empty: 'alert' },
  }),
  sent: ({ strUserEmail, strCountryCode, strUserMobile }, { contact }, channel) => ({
    destinations: [
      { channel: 'email', address: strUserEmail },
      { channel: 'otp', address: strCountryCode + strUserMobile },
    ],
    strOTPMessage:
      channel === 'otp'
        ? masked({ channel, address: String(contact ?? '') })
        : masked({ channel: 'email', address: strUserEmail }),
    news: newCodeText(channel === 'otp' ? 'phone number ' : 'email address.'),
  }),
  checkCode: ({ strUserEmail, strOTPCode }) => ({
    path: Global.PUBLIC_VALIDATE_EMAIL,
    fields: { email: strUserEmail, code: strOTPCode },
  }),
  register: ({ strUsername, strName, strUserEmail, strUserMobile, strCountryCode }) => ({
    path: Global.PUBLIC_REGISTER,
    fields: {
      client_id: Global.CLIENT_ID,
      username: strUsername.trim(),
      name: strName,
      email: strUserEmail,
      contact: strUserMobile,
      country_code: strCountryCode,
    },
  }),
};
