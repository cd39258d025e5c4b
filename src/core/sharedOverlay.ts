/**
 * A loading overlay that several things may need at the same time: it is up until each of them has ended
 * its own. Whoever puts it up gets the function that ends it.
 */
export function sharedOverlay(draw: (up: boolean) => void): () => () => void {
  let users = 0;
  return () => {
    if (!users++) draw(true);
    let ended = false;
    return () => {
      if (ended) return;
      ended = true;
      if (!--users) draw(false);
    };
  };
}
