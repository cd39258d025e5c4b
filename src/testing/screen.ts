import { appDialogs } from '@/core/dialogs';

/** What server calls need of a screen, for tests without one. */
export const callingScreen = () => ({ ...appDialogs, gone: false, showOverlay: () => () => undefined });
