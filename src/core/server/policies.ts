/** What differs between the server calls of the screens: what a reply leads to, and what the user is told. */
export interface Policy {
  /** Without a connection nothing is sent: with the no-internet alert, or silently. 'send' tries all the same. */
  offline: 'alert' | 'silent' | 'send';
  /** What a `status_code` leads to: an alert, an entry in the server's error log, both or nothing. */
  statusCode: 'alert and log' | 'alert' | 'log' | 'silent';
  /** Whether a `status_code` of 503 counts as absent, so that the rest of the reply decides. */
  code503: 'absent' | 'failure';
  /** A 500 with "Token has expired" ends the session in the calls that carry its core data. */
  tokenExpired: 'session' | 'failure';
  /** An `error_code` of 503 opens the maintenance screen. */
  maintenance: boolean;
  /** When the update versions in `AppData` are saved: before the status is looked at, on success, or never. */
  versions: 'always' | 'success' | 'never';
  /** "user_not_found": alert and logout, the alert alone, or a message like any other. */
  userNotFound: 'logout' | 'alert' | 'message';
  /** Any other message of a refusal. */
  refusal: 'alert and log' | 'alert' | 'log' | 'silent';
  /**
   * What says nothing gets an alert. 'refusal': a refusal without a message, in words that say so; 'alert': a success
   * without `Data` too, both as if the server couldn't be reached; 'ERROR!': the same with that text; 'as refusal': a success
   * without `Data` is a refusal, and says what the server says. When not given, a press hears of a refusal.
   */
  empty?: 'silent' | 'refusal' | 'alert' | 'ERROR!' | 'as refusal';
  /**
   * A network failure, a time-out or an unreadable reply. 'speed': an alert titled with the time,
   * with the measured speed, and the error log; 'speed, no log': the alert alone; 'time': that alert
   * without the speed; 'plain': the same titled "Alert"; 'log': no alert, but speed and log;
   * 'log, no speed': the error log alone.
   */
  network: 'speed' | 'speed, no log' | 'time' | 'plain' | 'log' | 'log, no speed' | 'silent';
}

const standard: Policy = {
  offline: 'alert',
  statusCode: 'alert and log',
  code503: 'absent',
  tokenExpired: 'failure',
  maintenance: true,
  versions: 'success',
  userNotFound: 'logout',
  refusal: 'alert',
  network: 'speed',
};

const unlogged: Policy = { ...standard, statusCode: 'alert', versions: 'never', userNotFound: 'alert', network: 'plain' };

/** The policies that cover most screens. A call names one and may change single rules of it. */
export const policies = {
  standard,
  /** Project lists, client configuration, settings, unit information, household users. */
  sessionData: { ...standard, tokenExpired: 'session' },
  /** Refreshes that nobody waits for: nothing is shown and nothing is switched. */
  background: {
    ...standard,
    offline: 'silent',
    statusCode: 'silent',
    maintenance: false,
    userNotFound: 'message',
    refusal: 'silent',
    network: 'silent',
  },
  /** Bills and access links: failures are shown, but nothing is reported and nobody logged out. */
  unlogged,
  /** Facilities and the marketplace: the same, and after a lost answer the speed of the line is measured. */
  measured: { ...unlogged, network: 'speed, no log' },
  /** Calls and alarms: they go out whatever the app thinks of the connection, and sign nobody out. */
  urgent: { ...standard, offline: 'send', versions: 'never', userNotFound: 'alert' },
  /** The steps of signing in and of account recovery. */
  signIn: {
    ...standard,
    statusCode: 'alert',
    code503: 'failure',
    maintenance: false,
    versions: 'never',
    userNotFound: 'message',
    empty: 'alert',
    network: 'time',
  },
} satisfies Record<string, Policy>;
