/**
 * What a loading overlay is up for: something that is sent or looked up; the page's own content, for which it already
 * keeps the place; or what a press has to read first. Of the last it is what "Cancel" does (see `readFirst` in Screen.tsx).
 */
export type Waiting = boolean | 'page' | (() => void);

/** How long what is only read may lock a page, in milliseconds. */
export const readingLock = 4000;

/**
 * A loading overlay that several things may need at the same time: it is up until each of them has ended
 * its own. Whoever puts it up gets the function that ends it. One for the page's own content gives way by itself to the
 * places that the page keeps: a dead line locks nobody in.
 */
export function sharedOverlay(draw: (waiting: Waiting) => void): (waiting?: Waiting) => () => void {
  const waits = new Set<{ waiting: Waiting }>();
  let drawn: Waiting = false;
  const look = () => {
    const all = [...waits].map(({ waiting }) => waiting);
    // What can't be called off counts first, and what the page only shows counts last.
    const now = all.find((each) => each === true) ?? all.find((each) => typeof each === 'function') ?? all[0] ?? false;
    if (now !== drawn) draw((drawn = now));
  };
  return (waiting = true) => {
    const wait = { waiting };
    waits.add(wait);
    look();
    const end = () => {
      if (waits.delete(wait)) look();
    };
    if (waiting === 'page') setTimeout(end, readingLock);
    return end;
  };
}
