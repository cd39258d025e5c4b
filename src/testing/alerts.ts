import { closeDialog, currentDialog } from '@/core/dialogs';

/** Closes all alerts that wait, in their order, and tells what they said, as "title: message". */
export function takeAlerts(): string[] {
  const seen: string[] = [];
  for (let dialog = currentDialog(); dialog; dialog = currentDialog()) {
    seen.push(dialog.kind === 'alert' ? `${dialog.title}: ${dialog.message}` : dialog.title);
    closeDialog(dialog.key);
  }
  return seen;
}

/** Presses a button of the alert in front. Done when whoever waited for the answer has gone on. */
export async function pressAlert(button: string): Promise<void> {
  const dialog = currentDialog();
  const pressed = dialog?.kind === 'alert' ? dialog.buttons.find(({ text }) => text === button) : undefined;
  if (!dialog || !pressed) throw new Error(`No alert with the button ${button}`);
  closeDialog(dialog.key, pressed.onPress);
  for (let turn = 0; turn < 5; turn++) await Promise.resolve();
}
