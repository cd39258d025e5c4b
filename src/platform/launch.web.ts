import { readSettings } from './buildSettings.web';
import type { PushMessage } from './push';

/**
 * What started the browser's phone. The page's address says it, as in ?launch={"link":"myapp://open?page=news"}, where
 * the settings let tests do so: elsewhere a link could act as the user.
 */
export interface Launch {
  link?: string;
  /** The title of a launcher shortcut. */
  shortcut?: string;
  /** A notification that was tapped. */
  message?: Partial<PushMessage>;
  /** A call that rang and was answered before the app ran. */
  answeredCall?: PushMessage['data'];
}

const isTest = (readSettings() as { testPhone?: boolean }).testPhone === true;
const asked = isTest ? new URLSearchParams(window.location.search).get('launch') : undefined;

export const launch = JSON.parse(asked ?? '{}') as Launch;
