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
  const focused = document.activeElement;
  // The splash takes none.
  if (!focused || focused === document.body) faults.push(...(all('main').length ? ['The focus is lost'] : []));
  else if (!reached(focused)) faults.push(`The focus is out of reach: ${describe(focused)}`);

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

  const states = { radio: 'aria-checked', checkbox: 'aria-checked', tab: 'aria-selected', option: 'aria-selected' };
  for (const [role, state] of Object.entries(states))
    for (const control of all(`[role=${role}]:not([${state}])`)) faults.push(`Chosen or not? ${describe(control)}`);
  for (const control of all('[aria-selected]:not([role=tab], [role=option]), button[aria-checked]'))
    faults.push(`Its state isn't heard: ${describe(control)}`);
  // One that looks unlike several others of its kind beside it is the chosen one, or so it seems.
  const groups = new Map<Element, Map<string, Map<string, HTMLElement[]>>>();
  for (const control of all('button, [role=button]')) {
    if (['aria-pressed', 'aria-expanded', 'disabled'].some((state) => control.hasAttribute(state))) continue;
    const { backgroundColor, borderColor } = getComputedStyle(control);
    const beside = control.parentElement!;
    const place = beside.childElementCount > 1 ? beside : beside.parentElement!;
    const kinds = groups.get(place) ?? new Map<string, Map<string, HTMLElement[]>>();
    const kind = `${control.offsetWidth} x ${control.offsetHeight}, ${control.querySelectorAll('svg').length}`;
    const look = `${backgroundColor} ${borderColor}`;
    const found = kinds.get(kind) ?? new Map<string, HTMLElement[]>();
    kinds.set(kind, found.set(look, [...(found.get(look) ?? []), control]));
    groups.set(place, kinds);
  }
  for (const found of [...groups.values()].flatMap((kinds) => [...kinds.values()])) {
    const [chosen, others] = [...found.values()].sort((one, other) => one.length - other.length);
    if (found.size === 2 && chosen!.length === 1 && others!.length > 1)
      faults.push(`Only the eye tells it from the others: ${describe(chosen![0]!)}`);
  }

  // Browsers press buttons and fields with Space by themselves.
  let pressed = false;
  const catchPress = (event: Event) => {
    pressed = true;
    event.stopImmediatePropagation();
    event.preventDefault();
  };
  window.addEventListener('click', catchPress, true);
  for (const control of all('[role=radio], [role=checkbox], [role=tab], [role=link], [role=option], div[role=button]')) {
    if (control.matches('button, input, a[href], [aria-disabled=true]')) continue;
    pressed = false;
    control.dispatchEvent(new KeyboardEvent('keydown', { key: ' ', bubbles: true, cancelable: true }));
    if (!pressed) faults.push(`Space does nothing: ${describe(control)}`);
  }
  window.removeEventListener('click', catchPress, true);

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
  // A long word that has no room goes on in the next line.
  for (const text of all('div[dir=auto]')) {
    const words = document.createTreeWalker(text, NodeFilter.SHOW_TEXT);
    while (words.nextNode())
      for (const { 0: word, index } of words.currentNode.nodeValue!.matchAll(/[a-z]{4,}/gi)) {
        const place = document.createRange();
        place.setStart(words.currentNode, index);
        place.setEnd(words.currentNode, index + word.length);
        const lines = new Set([...place.getClientRects()].map(({ top }) => Math.round(top)));
        const alone = /(^|\s)$/.test(words.currentNode.nodeValue!.slice(0, index));
        if (alone && lines.size > 1) faults.push(`Breaks inside: "${word}" in ${describe(text)}`);
      }
  }
  for (const picture of all('img:not([alt])')) faults.push(`Neither a text nor none on purpose: ${describe(picture)}`);
  for (const sheet of all('[role=dialog], [role=alertdialog]'))
    if (!sheet.ariaLabel?.trim()) faults.push(`No name: ${describe(sheet)}`);
  return [...new Set(faults)];
}
