import { Global } from '../Global';
import { closeSideMenu, openSideMenu } from './openRoute';

/** What every menu button does. */
export function clickMenu(): void {
  if (!Global.DRAWER) openSideMenu();
}

export function closeDrawer(): void {
  if (Global.DRAWER) closeSideMenu();
}

/** Keeps the number of unread notifications. */
export function reloadMenuBadge(count?: number | string | null): void {
  if (Number(count)) Global.NOTIFICATION_BADGE = Number(count);
}
