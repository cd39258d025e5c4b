import type { Reminder } from './localNotifications';

export type { Reminder };

/** The browser keeps the reminder and never shows it. A test reads it and taps it, with the app open or before it starts. */
const key = 'reminder';
const tapped = 'reminder tapped';
const listeners = new Set<() => void>();

export async function setReminder(reminder: Reminder): Promise<void> {
  localStorage.setItem(key, JSON.stringify(reminder));
}

export async function clearReminder(): Promise<void> {
  localStorage.removeItem(key);
}

export const readReminder = (): Reminder | null => JSON.parse(localStorage.getItem(key) ?? 'null') as Reminder | null;

export function tapReminder(): void {
  if (!readReminder()) throw new Error('There is no reminder to tap');
  if (!listeners.size) sessionStorage.setItem(tapped, 'yes');
  listeners.forEach((listener) => listener());
}

export function onReminderTap(listener: () => void): () => void {
  listeners.add(listener);
  if (sessionStorage.getItem(tapped)) listener();
  sessionStorage.removeItem(tapped);
  return () => listeners.delete(listener);
}
