import { launch } from './launch.web';
import type { Shortcut } from './shortcuts';

export type { Shortcut };

let listener: (shortcut: Shortcut) => void = () => undefined;

/** The browser's stand-in for the launcher: what the app offers there, and a press on it. */
export const launcher = {
  shortcuts: [] as Shortcut[],
  press(title: string): void {
    const shortcut = launcher.shortcuts.find((each) => each.title === title);
    if (!shortcut) throw new Error(`The launcher offers no ${title}`);
    listener(shortcut);
  },
};

export function setShortcuts(shortcuts: Shortcut[]): void {
  launcher.shortcuts = shortcuts;
}

export const initialShortcut = (): Shortcut | undefined =>
  launch.shortcut ? { id: launch.shortcut, title: launch.shortcut } : undefined;

export function onShortcut(listen: typeof listener): () => void {
  listener = listen;
  return () => {
    listener = () => undefined;
  };
}
