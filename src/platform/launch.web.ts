import type { PushMessage } from './push';

/** What started the browser's phone. The page's address says it, as in ?launch={"link":"myapp://open?page=news"} */
export interface Launch {
  link?: string;
  /** The title of a launcher shortcut. */
  shortcut?: string;
  /** A notification that was tapped. */
  message?: Partial<PushMessage>;
  /** A call that rang and was answered before the app ran. */
  answeredCall?: PushMessage['data'];
}

export const launch = JSON.parse(new URLSearchParams(window.location.search).get('launch') ?? '{}') as Launch;
