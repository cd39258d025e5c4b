/** Signs of the marketplace, as SVG: the icons of its categories, the shops' logos and the plan of their arcade. */

/** Lines on a field of 24 by 24. */
const categories = {
  plumbing:
    '<path d="M14.7 6.3a1 1 0 0 0 0 1.4l1.6 1.6a1 1 0 0 0 1.4 0l3.106-3.105c.32-.322.863-.22.983.218a6 6 0 0 1-8.259 7.057l-7.91 7.91a1 1 0 0 1-2.999-3l7.91-7.91a6 6 0 0 1 7.057-8.259c.438.12.54.662.219.984z"/>',
  electrical:
    '<path d="M12 22v-5"/><path d="M15 8V2"/><path d="M17 8a1 1 0 0 1 1 1v4a4 4 0 0 1-4 4h-4a4 4 0 0 1-4-4V9a1 1 0 0 1 1-1z"/><path d="M9 8V2"/>',
  cooling:
    '<path d="m10 20-1.25-2.5L6 18"/><path d="M10 4 8.75 6.5 6 6"/><path d="m14 20 1.25-2.5L18 18"/><path d="m14 4 1.25 2.5L18 6"/><path d="m17 21-3-6h-4"/><path d="m17 3-3 6 1.5 3"/><path d="M2 12h6.5L10 9"/><path d="m20 10-1.5 2 1.5 2"/><path d="M22 12h-6.5L14 15"/><path d="m4 10 1.5 2L4 14"/><path d="m7 21 3-6-1.5-3"/><path d="m7 3 3 6h4"/>',
  cleaning:
    '<path d="m12 19 8-3"/><path d="M14 6h-2"/><path d="M18 8.172V5a1 1 0 0 0-1-1h-2a1 1 0 0 0-1 1v3.172"/><path d="m20 11-8 3"/><path d="M20 20a2 2 0 0 1-2 2h-4a2 2 0 0 1-2-2v-9a3 3 0 0 1 3-3h2a3 3 0 0 1 3 3z"/><path d="M4 10h.01"/><path d="M4 2h.01"/><path d="M4 6h.01"/><path d="M8 4h.01"/><path d="M8 8h.01"/>',
  gardening:
    '<path d="M14 9.536V7a4 4 0 0 1 4-4h1.5a.5.5 0 0 1 .5.5V5a4 4 0 0 1-4 4 4 4 0 0 0-4 4c0 2 1 3 1 5a5 5 0 0 1-1 3"/><path d="M4 9a5 5 0 0 1 8 4 5 5 0 0 1-8-4"/><path d="M5 21h14"/>',
  locks:
    '<path d="M2.586 17.414A2 2 0 0 0 2 18.828V21a1 1 0 0 0 1 1h3a1 1 0 0 0 1-1v-1a1 1 0 0 1 1-1h1a1 1 0 0 0 1-1v-1a1 1 0 0 1 1-1h.172a2 2 0 0 0 1.414-.586l.814-.814a6.5 6.5 0 1 0-4-4z"/><circle cx="16.5" cy="7.5" r=".5" fill="currentColor"/>',
  painting:
    '<rect width="16" height="6" x="2" y="2" rx="2"/><path d="M10 16v-2a2 2 0 0 1 2-2h8a2 2 0 0 0 2-2V7a2 2 0 0 0-2-2h-2"/><rect width="4" height="6" x="8" y="16" rx="1"/>',
  moving:
    '<path d="M14 18V6a2 2 0 0 0-2-2H4a2 2 0 0 0-2 2v11a1 1 0 0 0 1 1h2"/><path d="M15 18H9"/><path d="M19 18h2a1 1 0 0 0 1-1v-3.65a1 1 0 0 0-.22-.624l-3.48-4.35A1 1 0 0 0 17.52 8H14"/><circle cx="17" cy="18" r="2"/><circle cx="7" cy="18" r="2"/>',
  others: '<circle cx="12" cy="12" r="1"/><circle cx="19" cy="12" r="1"/><circle cx="5" cy="12" r="1"/>',
};

/**
 * The order counts as well as the keys. A key names two files, such as `shops/coffee.png` and
 * `shops/coffee-map.png`, and the position of the shop becomes its lot on the map: coffee is
 * marked at G-01, florist at G-02, laundry at G-03 and interior at G-04. A shop put in between
 * would move those after it to other lots. The map has six lots, so a seventh shop would get a map
 * with nothing marked. The colour fills the ground of the logo, and the lines are drawn on it in
 * white.
 */
const shops: Record<string, { colour: string; lines: string }> = {
  coffee: {
    colour: '#7a5a3a',
    lines:
      '<path d="M10 2v2"/><path d="M14 2v2"/><path d="M16 8a1 1 0 0 1 1 1v8a4 4 0 0 1-4 4H7a4 4 0 0 1-4-4V9a1 1 0 0 1 1-1h14a4 4 0 1 1 0 8h-1"/><path d="M6 2v2"/>',
  },
  florist: {
    colour: '#3f8f5b',
    lines:
      '<path d="M12 5a3 3 0 1 1 3 3m-3-3a3 3 0 1 0-3 3m3-3v1M9 8a3 3 0 1 0 3 3M9 8h1m5 0a3 3 0 1 1-3 3m3-3h-1m-2 3v-1"/><circle cx="12" cy="8" r="2"/><path d="M12 10v12"/><path d="M12 22c4.2 0 7-1.667 7-5-4.2 0-7 1.667-7 5"/><path d="M12 22c-4.2 0-7-1.667-7-5 4.2 0 7 1.667 7 5"/>',
  },
  laundry: {
    colour: '#31557a',
    lines:
      '<path d="M3 6h3"/><path d="M17 6h.01"/><rect width="18" height="20" x="3" y="2" rx="2"/><circle cx="12" cy="13" r="5"/><path d="M12 18a2.5 2.5 0 0 0 0-5 2.5 2.5 0 0 1 0-5"/>',
  },
  interior: {
    colour: '#b8543f',
    lines:
      '<path d="M20 9V6a2 2 0 0 0-2-2H6a2 2 0 0 0-2 2v3"/><path d="M2 16a2 2 0 0 0 2 2h16a2 2 0 0 0 2-2v-5a2 2 0 0 0-4 0v1.5a.5.5 0 0 1-.5.5h-11a.5.5 0 0 1-.5-.5V11a2 2 0 0 0-4 0z"/><path d="M4 18v2"/><path d="M20 18v2"/><path d="M12 4v9"/>',
  },
};

/**
 * The view box starts at -6 and measures 36, which leaves a margin of 6 around the field of 24. At
 * a side of 144 one unit is 4 pixels, so the drawing takes 96 pixels with 24 free on each side; at
 * 240 it takes 160 with 40 free. Shapes inherit the stroke and the missing fill from the group.
 * The ink is also set as `color`, because the dot in the sign for locks is filled with
 * `currentColor` and would otherwise not follow the ink.
 */
const sign = (side: number, ground: string, lines: string, ink: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-6 -6 36 36" width="${side}" height="${side}"><rect x="-6" y="-6" width="36" height="36" fill="${ground}"/><g fill="none" stroke="${ink}" color="${ink}" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round">${lines}</g></svg>`;

/** The ground floor of the arcade with one of its shops marked. */
const floor = (
  marked: number,
) => `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 240" width="640" height="480" font-family="sans-serif" text-anchor="middle">
  <rect width="320" height="240" fill="#f6f3ec"/><rect x="20" y="96" width="280" height="48" fill="#e6e0d2"/>
  <text x="160" y="124" font-size="10" fill="#8b8271">WALKWAY</text>
  ${[0, 1, 2, 3, 4, 5]
    .map((lot) => {
      const [x, y] = [20 + (lot % 3) * 94, lot < 3 ? 22 : 148];
      const here = lot === marked;
      return `<rect x="${x}" y="${y}" width="90" height="70" rx="3" fill="${here ? '#00908c' : '#fff'}" stroke="#b9b09d"/><text x="${x + 45}" y="${y + 39}" font-size="12" fill="${here ? '#fff' : '#6d6555'}">G-0${lot + 1}</text>`;
    })
    .join('')}
</svg>`;

/** The pictures by the files that they go into. */
export const signs: Record<string, string> = Object.fromEntries([
  ...Object.entries(categories).map(([name, lines]) => [`services/${name}.png`, sign(144, '#e0f5f4', lines, '#00827e')]),
  ...Object.entries(shops).map(([name, { colour, lines }]) => [`shops/${name}.png`, sign(240, colour, lines, '#fff')]),
  ...Object.keys(shops).map((name, lot) => [`shops/${name}-map.png`, floor(lot)]),
]) as Record<string, string>;
