declare global {
  interface Window {
    /** Done when no other tab has the app open. The page asks for it before this code is there. */
    turn?: Promise<void>;
  }
}

const text = 'The app is already open in another tab. Close the other tab to continue here.';

function showNotice(): HTMLElement {
  const notice = document.createElement('p');
  notice.setAttribute('role', 'status');
  notice.textContent = text;
  notice.style.cssText =
    'position:fixed;inset:0;margin:0;padding:32px;display:flex;align-items:center;justify-content:center;' +
    'text-align:center;font:17px/1.5 system-ui,sans-serif;color:#16232F;background:#F3F6F8';
  return document.body.appendChild(notice);
}

/** A browser opens the app's database in one tab at a time: another tab waits for its turn, and says so. */
export async function becomeOnlyTab(): Promise<void> {
  let notice: HTMLElement | undefined;
  // A page that is being reloaded still holds its place for a moment.
  const timer = setTimeout(() => (notice = showNotice()), 300);
  await window.turn;
  clearTimeout(timer);
  notice?.remove();
}
