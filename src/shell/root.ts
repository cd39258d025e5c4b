import type { PushPayload } from '@/core/records';

/** What the rest of the app asks of the root component. */
export interface Root {
  showNotification(title: string, description: string, payload: PushPayload): void;
  refreshEnvironment(): void;
}

let mounted: Root | undefined;

export function setRoot(root: Root | undefined): void {
  mounted = root;
}

/** Shows a push message as a banner over the screen in front. */
export function showNotificationFromAppJs(title: string, description: string, payload: PushPayload): void {
  mounted?.showNotification(title, description, payload);
}

/** Shows or hides the demo label, after `Global.DEMO` may have changed. */
export function changeEnvironment(): void {
  mounted?.refreshEnvironment();
}
