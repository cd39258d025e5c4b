/** What a message says of an intercom call; the others are about something else. */
export const callMessages: Record<string, 'rings' | 'missed' | 'over'> = {
  intercom: 'rings',
  intercom_missed_call: 'missed',
  intercom_end_call: 'over',
  intercom_reject_call: 'over',
};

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
