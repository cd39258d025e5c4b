/** A code that is on its way to a phone. */
export interface Verification {
  /** Fails with a text for the user when the code is wrong. What the code was for can be gone by now. */
  confirm(code: string): Promise<void | 'sold out'>;
}

/** A service that sends one-time codes by SMS and checks them. */
export interface SmsService {
  /** `masked` is the number as others may read it. Fails with a text for the user when no code can be sent. */
  requestMobileOTP(phone: string, masked: string): Promise<Verification>;
}

/** The app has no such service yet: until one is put here no code is sent, and nothing counts as confirmed. */
export const smsCodes: { service?: SmsService } = {};
