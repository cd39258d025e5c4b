/** Pieces of a floor plan, drawn in metres at their place. */

const line = '#9aa7b0';
const soft = '#ffffff';

/**
 * Sizes are metres, the line width too, so an outline is 2.5 centimetres thick and scales with the
 * plan. `more` takes further attributes as raw text, such as the dashes of `rug`.
 */
const rect = (x: number, y: number, w: number, h: number, r = 0.04, fill = soft, more = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" stroke="${line}" stroke-width="0.025" ${more}/>`;
const circle = (x: number, y: number, r: number, fill = soft) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" stroke="${line}" stroke-width="0.025"/>`;
/**
 * `fill` has to be 'none', because SVG otherwise fills a path with black, open ones included.
 */
const stroke = (path: string, width = 0.025, colour = line) =>
  `<path d="${path}" fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** Puts a piece at a place; it turns about its own upper left corner. */
export const at = (x: number, y: number, piece: string, turn = 0): string =>
  `<g transform="translate(${x} ${y}) rotate(${turn})">${piece}</g>`;

/** The head lies at the top. */
export function bed(width: number, length = 2): string {
  // Beds wider than 1.3 get two pillows: 1.35 does, 1.2 does not.
  const pillows = width > 1.3 ? 2 : 1;
  // Leaves 0.08 at both sides and between pillows: a bed of 1.8 gives (1.8 - 0.16 - 0.08) / 2 =
  // 0.78 for each.
  const pillow = (width - 0.16 - (pillows - 1) * 0.08) / pillows;
  return [
    rect(0, 0, width, length, 0.06),
    ...Array.from({ length: pillows }, (_, index) => rect(0.08 + index * (pillow + 0.08), 0.1, pillow, 0.34, 0.09, '#f2f5f7')),
    rect(0, 0.6, width, length - 0.6, 0.06, '#e4ecf0'),
    stroke(`M0 0.85 H${width}`),
  ].join('');
}

export const table = (width: number, depth: number): string => rect(0, 0, width, depth, 0.05);

/** Two seats on each long side. */
export function diningTable(width: number, depth: number): string {
  // Chairs begin 0.22 from either end, 0.64 being that gap plus a chair's width of 0.42. They
  // stick out 0.34 above and below, so the place given to `at` is the corner of the table top, and
  // the chairs need room beyond it.
  const chairs = [0.22, width - 0.64].flatMap((x) => [
    rect(x, -0.34, 0.42, 0.42, 0.08, '#eef2f4'),
    rect(x, depth - 0.08, 0.42, 0.42, 0.08, '#eef2f4'),
  ]);
  // The table comes last and covers the 0.08 by which each chair reaches under it.
  return chairs.join('') + rect(0, 0, width, depth, 0.08);
}

/** Its back is at the top. */
export function sofa(width: number, seats = 3): string {
  // The arms take 0.18 on each side: a sofa of 2.4 with three seats has seats of 0.68.
  const seat = (width - 0.36) / seats;
  return [
    rect(0, 0, width, 0.86, 0.12, '#e9eef1'),
    ...Array.from({ length: seats }, (_, index) => rect(0.18 + index * seat, 0.24, seat, 0.6, 0.07)),
  ].join('');
}

export function wardrobe(width: number, depth = 0.6): string {
  // Aims at doors of about 0.6 but never fewer than two: 2.2 gives round(3.67) = 4 doors of 0.55
  // with three lines between them, and 0.9 gives 2.
  const doors = Math.max(2, Math.round(width / 0.6));
  const marks = Array.from({ length: doors - 1 }, (_, index) => {
    const x = (width * (index + 1)) / doors;
    return `M${x} 0 V${depth}`;
  });
  return (
    rect(0, 0, width, depth, 0.02, '#eef2f4') + stroke(marks.join(' ')) + stroke(`M0.08 ${depth / 2} H${width - 0.08}`, 0.015)
  );
}

export const toilet = (): string =>
  rect(0, 0, 0.4, 0.18, 0.03) +
  `<ellipse cx="0.2" cy="0.42" rx="0.18" ry="0.24" fill="${soft}" stroke="${line}" stroke-width="0.025"/>`;

export const basin = (width = 0.7): string =>
  rect(0, 0, width, 0.46, 0.03, '#eef2f4') +
  `<ellipse cx="${width / 2}" cy="0.25" rx="0.2" ry="0.14" fill="${soft}" stroke="${line}" stroke-width="0.025"/>` +
  circle(width / 2, 0.07, 0.025, line);

export const shower = (width: number, depth: number): string =>
  rect(0, 0, width, depth, 0.02, '#eaf3f7') +
  stroke(`M0 0 L${width} ${depth} M${width} 0 L0 ${depth}`, 0.012) +
  circle(width / 2, depth / 2, 0.06);

export const counter = (width: number, depth = 0.6): string => rect(0, 0, width, depth, 0.02, '#eef2f4');

export const hob = (): string =>
  rect(0, 0, 0.6, 0.46, 0.04, '#dde4e8') +
  [
    [0.17, 0.14],
    [0.43, 0.14],
    [0.17, 0.33],
    [0.43, 0.33],
  ]
    .map(([x = 0, y = 0]) => circle(x, y, 0.08))
    .join('');

export const sink = (): string => rect(0, 0, 0.7, 0.42, 0.06) + circle(0.35, 0.21, 0.03, line);

export const fridge = (): string => rect(0, 0, 0.7, 0.68, 0.04) + stroke('M0.08 0.56 H0.62');

export const washer = (): string => rect(0, 0, 0.62, 0.6, 0.04) + circle(0.31, 0.32, 0.2) + circle(0.31, 0.32, 0.12, '#eaf3f7');

/**
 * The leaves grow from the origin, so `at` places the middle of a plant, whereas a table or a bed
 * is placed by its corner.
 */
export function plant(size = 0.3): string {
  const leaves = Array.from({ length: 8 }, (_, index) => {
    const angle = (index * Math.PI) / 4;
    const [x, y] = [Math.cos(angle) * size, Math.sin(angle) * size];
    // (-y, x) is the leaf's direction turned by a right angle. The way out bends to that side and
    // the way back to the other, which gives the leaf its width.
    return `<path d="M0 0 Q${x * 0.2 - y * 0.45} ${y * 0.2 + x * 0.45} ${x} ${y} Q${x * 0.9 + y * 0.3} ${y * 0.9 - x * 0.3} 0 0" fill="#b9d6b4" stroke="#8fb58b" stroke-width="${size * 0.05}"/>`;
  });
  return leaves.join('');
}

export const rug = (width: number, depth: number): string =>
  rect(0, 0, width, depth, 0.06, '#efe8df', 'stroke-dasharray="0.05 0.05"');

export const television = (width: number): string =>
  rect(0, 0, width, 0.36, 0.02, '#eef2f4') + rect(0.2, 0.08, width - 0.4, 0.07, 0.02, '#5c6a73');

export const armchair = (): string => rect(0, 0, 0.8, 0.8, 0.14, '#e9eef1') + rect(0.14, 0.22, 0.52, 0.55, 0.07);

/** Rising from top to bottom. */
export function stairs(width: number, length: number): string {
  // Fits a whole number of steps to the length: 3.05 gives round(12.2) = 12 steps of about 0.254,
  // with no shorter one left over.
  const steps = Math.round(length / 0.25);
  const marks = Array.from({ length: steps }, (_, index) => `M0 ${((index * length) / steps).toFixed(3)} H${width}`);
  const middle = width / 2;
  return (
    stroke(marks.join(' ')) +
    stroke(`M${middle} ${length - 0.2} V0.3 M${middle - 0.14} 0.5 L${middle} 0.3 L${middle + 0.14} 0.5`, 0.04)
  );
}

/**
 * The scale acts on the whole group, outlines included: 0.78 makes a car of about 1.44 by 3.35 out
 * of 1.85 by 4.3.
 */
export const car = (scale = 1): string =>
  `<g transform="scale(${scale})">${[
    rect(0, 0, 1.85, 4.3, 0.5, '#f4f6f8'),
    rect(0.18, 1.05, 1.49, 0.7, 0.16, '#cfdae1'),
    rect(0.2, 3.3, 1.45, 0.45, 0.14, '#cfdae1'),
    rect(0.16, 1.8, 1.53, 1.45, 0.1, '#ffffff'),
  ].join('')}</g>`;

/** A tower block from above: its units on both sides of a corridor. */
export function tower(width: number, length: number): string {
  const rows = 5;
  const units = Array.from({ length: rows }, (_, row) => {
    // For `tower(30, 38)` rows are (38 - 2.4) / 5 = 7.12 apart, and each unit is 0.5 shorter,
    // 6.62, which leaves the gap to the next.
    const y = 1.2 + (row * (length - 2.4)) / rows;
    // Left edges of the two columns. With a width of 30 they are 1.2 and 17, and units of 11.8 end
    // at 13 and 28.8: a corridor of 4 in the middle and 1.2 free at both sides.
    return [1.2, width / 2 + 2]
      .map(
        (x) =>
          `<rect x="${x}" y="${y}" width="${width / 2 - 3.2}" height="${(length - 2.4) / rows - 0.5}" rx="0.4" fill="#e6e2d9"/>`,
      )
      .join('');
  });
  return units.join('');
}

/**
 * A fixed 14 by 11, without the grey outline that `rect` would add.
 */
export const playground = (): string =>
  `<rect x="0" y="0" width="14" height="11" rx="5" fill="#f6dfc4"/>` +
  `<circle cx="4" cy="4" r="2" fill="#f3b49f"/><circle cx="4" cy="4" r="1" fill="#f8d3c6"/>` +
  `<rect x="8" y="2" width="1.4" height="6.4" rx="0.7" fill="#8fc7d8"/><rect x="10.4" y="3" width="2" height="2" rx="0.4" fill="#f0cf7a"/>`;

/** For outdoor plans, where everything is larger. */
export const tree = (size: number): string =>
  `<circle r="${size}" fill="#bcd9b3"/><circle cx="${-size * 0.2}" cy="${-size * 0.2}" r="${size * 0.68}" fill="#cfe6c6"/><circle r="${size * 0.1}" fill="#9dbf93"/>`;

export const lounger = (scale = 1): string =>
  `<g transform="scale(${scale})">${rect(0, 0, 0.7, 1.9, 0.1)}${stroke('M0 0.6 H0.7')}</g>`;

export const treadmill = (): string =>
  rect(0, 0, 0.8, 1.8, 0.06, '#e4ecf0') +
  rect(0.12, 0.4, 0.56, 1.3, 0.03, '#cfdae1') +
  rect(0.05, 0.08, 0.7, 0.16, 0.04, '#9aa7b0');

export const lift = (): string => rect(0, 0, 1.7, 1.6, 0.02, '#f4f6f8') + stroke('M0 0 L1.7 1.6 M1.7 0 L0 1.6', 0.02);
