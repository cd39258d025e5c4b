export interface Size {
  width: number;
  height: number;
}

/**
 * Whether a point lies inside the polygon whose corners the two lists give, by the even-odd rule.
 * A point outside the box around the corners is answered without a look at the edges.
 */
export function pointIsInPoly(x: number, y: number, xs: number[], ys: number[]): boolean {
  if (x < Math.min(...xs) || x > Math.max(...xs) || y < Math.min(...ys) || y > Math.max(...ys)) return false;
  let inside = false;
  for (let i = 0, j = xs.length - 1; i < xs.length; j = i++) {
    const [xi = 0, yi = 0, xj = 0, yj = 0] = [xs[i], ys[i], xs[j], ys[j]];
    if (yi > y !== yj > y && x < ((xj - xi) * (y - yi)) / (yj - yi) + xi) inside = !inside;
  }
  return inside;
}

/** The size of a picture that is as large as its place allows. */
export function fitted({ width, height }: Size, place: Size): Size | undefined {
  if (!width || !height) return undefined;
  const scale = Math.min(place.width / width, place.height / height);
  return { width: width * scale, height: height * scale };
}
