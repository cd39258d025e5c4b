/** What each kind of push message makes the app do, by the state in which the message finds it. */

/**
 * asleep: no screen is there, the system only runs the app's code for the message; background: the
 * app runs behind others; foreground: it is in front; opened: its notification was tapped while the
 * app ran; initial: that tap started the app.
 */
export type Moment = 'asleep' | 'background' | 'foreground' | 'opened' | 'initial';

export type Step =
  /** Notes the message's type as the state of the call. */
  | 'note status'
  | 'fill call'
  | 'clear call'
  | 'call is over'
  /** The phone's call screen. */
  | 'ring'
  | 'end ringing'
  /** The next screens that open find an app that was not in use. */
  | 'note background'
  /** Closes the screen of an answered call. */
  | 'leave call'
  | 'go home'
  /** An app that isn't in use ends. */
  | 'go home or end'
  /** Fetches what the message is about, see `processNotification`. */
  | 'process'
  | 'banner';

type Steps = Step[] | Record<'AND' | 'IOS', Step[]>;

const missedAndTapped: Steps = {
  AND: ['note status', 'clear call', 'leave call', 'process'],
  IOS: ['note status', 'clear call', 'end ringing', 'process'],
};

const callMessages: Record<string, Record<Moment, Steps>> = {
  intercom: {
    asleep: ['fill call', 'ring'],
    background: ['fill call', 'note status', 'ring', 'process'],
    foreground: ['note status', 'fill call', 'ring'],
    opened: ['fill call', 'note status', 'ring', 'process'],
    initial: { AND: ['fill call', 'process'], IOS: ['fill call'] },
  },
  intercom_missed_call: {
    asleep: ['note status', 'clear call', 'end ringing'],
    background: ['note status', 'clear call', 'end ringing'],
    foreground: {
      AND: ['note status', 'clear call', 'end ringing', 'leave call', 'banner', 'process'],
      IOS: ['note status', 'clear call', 'end ringing'],
    },
    opened: missedAndTapped,
    initial: missedAndTapped,
  },
  intercom_end_call: {
    asleep: ['note status', 'clear call', 'end ringing'],
    background: ['end ringing'],
    foreground: ['note status', 'call is over', 'end ringing', 'go home or end'],
    opened: ['clear call'],
    initial: ['process'],
  },
  intercom_reject_call: {
    asleep: ['clear call', 'note background', 'end ringing'],
    background: ['clear call', 'note background'],
    foreground: ['clear call', 'go home'],
    opened: ['clear call'],
    initial: { AND: ['clear call', 'leave call', 'process'], IOS: ['clear call', 'process'] },
  },
};

const otherMessages: Record<Moment, Steps> = {
  asleep: [],
  background: ['process'],
  foreground: ['banner', 'process'],
  opened: ['process'],
  initial: ['process'],
};

export function stepsFor(type: string | undefined, moment: Moment, system: string): Step[] {
  const steps = (callMessages[type ?? ''] ?? otherMessages)[moment];
  return Array.isArray(steps) ? steps : steps[system === 'IOS' ? 'IOS' : 'AND'];
}

/** What a message is about, for the types that name a unit. */
export const subjects: Record<string, 'issues' | 'appointment' | 'clearance letter'> = {
  new_issue: 'issues',
  new_info: 'issues',
  accept_issue: 'issues',
  reject_issue: 'issues',
  start_fix: 'issues',
  redo: 'issues',
  completed: 'issues',
  close_internal: 'issues',
  close_external: 'issues',
  pending_owner_acceptance: 'issues',
  appointment_reminder: 'appointment',
  clearance_letter: 'clearance letter',
};
