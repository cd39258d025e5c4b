import { expect, type App } from './app';

/** What every user does: presses buttons, and reads what the app says. */

export const press = ({ page }: App, name: string | RegExp) => page.getByRole('button', { name, exact: true }).click();

/** Waits for the alert that says so. */
export const says = ({ page }: App, text: string) =>
  // A submit or a synchronisation takes its time before it tells.
  expect(page.getByRole('alertdialog')).toContainText(text, { timeout: 30_000 });

/** Waits for an alert and answers it. */
export async function reads(app: App, text: string, answer = 'OK'): Promise<void> {
  await says(app, text);
  await app.answer(answer);
}

/** Until the page is loaded anew, as on a phone that is busy. */
export const slowDatabase = ({ page }: App) =>
  page.evaluate(() => {
    const post = Reflect.get(Worker.prototype, 'postMessage') as (...message: unknown[]) => void;
    Worker.prototype.postMessage = function (this: Worker, ...message: unknown[]) {
      setTimeout(() => post.apply(this, message), 120);
    };
  });

/** Until the page is loaded anew, it answers no more. */
export const stopDatabase = ({ page }: App) =>
  page.evaluate(() => {
    Worker.prototype.postMessage = () => undefined;
  });
