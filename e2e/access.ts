/**
 * What keeps somebody from using the page in front with a screen reader, a keyboard or a large thumb, one
 * line for each fault. It runs in the page.
 */
export function obstacles(): string[] {
  const smallest = 44;
  const reached = (element: Element) =>
    !element.closest('[aria-hidden=true], [inert]') && element.checkVisibility({ visibilityProperty: true });
  const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)].filter(reached);
  const describe = (element: Element) => {
    const place = element.closest('[data-testid]')?.getAttribute('data-testid');
    return `<${element.tagName.toLowerCase()}> "${nameOf(element)}"${place ? ` in "${place}"` : ''}`;
  };
  const nameOf = (element: Element): string =>
    [
      element.getAttribute('aria-label') ?? (element as HTMLElement).innerText,
      ...[...element.querySelectorAll('img[alt], [aria-label]')].map((each) => each.getAttribute('alt') ?? each.ariaLabel),
    ]
      .join(' ')
      .trim();

  const faults: string[] = [];
  const [dialog] = all('[aria-modal=true]').reverse();
  for (const control of all('button, a, input, textarea, select, [role=radio], [role=tab], [role=switch], [tabindex="0"]')) {
    const { offsetWidth: width, offsetHeight: height } = control;
    if (!nameOf(control)) faults.push(`No name: ${describe(control)}`);
    // Fingers pass through what is there for other ways of pressing; a link may stand in a text; phones draw their own switches.
    const { pointerEvents, display } = getComputedStyle(control);
    const pressed = pointerEvents !== 'none' && display !== 'inline' && control.role !== 'switch';
    if (pressed && Math.min(width, height) < smallest) faults.push(`Only ${width} x ${height}: ${describe(control)}`);
    if (dialog && !control.closest('[role=dialog], [role=alertdialog]')) faults.push(`Behind a dialog: ${describe(control)}`);
  }
  for (const text of all('div[dir=auto]')) {
    const box = text.closest('button, [role=button], [role=tab], [role=radio], [role=checkbox]')?.getBoundingClientRect();
    if (!box || !text.innerText.trim()) continue;
    const words = document.createRange();
    words.selectNodeContents(text);
    // What ends with "…" is as wide as its place.
    const { overflow, fontSize } = getComputedStyle(text);
    const room = (overflow === 'visible' ? words : text).getBoundingClientRect();
    // The blank at the end of a full line hangs over its edge.
    const right = room.right - parseFloat(fontSize) / 3;
    const over = Math.max(box.left - room.left, right - box.right, box.top - room.top, room.bottom - box.bottom);
    if (over > 2) faults.push(`Sticks out of its control: ${describe(text)}`);
  }
  for (const picture of all('img:not([alt])')) faults.push(`Neither a text nor none on purpose: ${describe(picture)}`);
  for (const sheet of all('[role=dialog], [role=alertdialog]'))
    if (!sheet.ariaLabel?.trim()) faults.push(`No name: ${describe(sheet)}`);
  return [...new Set(faults)];
}
