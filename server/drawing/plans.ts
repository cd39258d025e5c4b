/*
 * Builds the SVG text of one floor plan from the corner points of its rooms and the fittings filed
 * under its name. Shapes are given in the plan's own units inside a group that is moved by the
 * margin and scaled; the title and the room names stand outside it, in pixels. The order in the
 * template is the order of painting: floors, furniture and walls, then openings, windows and doors
 * that cover parts of the walls, and the names last.
 */
import { otherBox, pictureSize, type PlanDrawing, type RoomKind } from '../data/plans';
import { fittings } from './fittings';

/** Draws a floor plan as SVG. */

const floors: Record<RoomKind, string> = {
  living: 'url(#wood)',
  bedroom: 'url(#boards)',
  kitchen: 'url(#tiles)',
  bath: 'url(#small)',
  hall: 'url(#tiles)',
  outdoor: 'url(#deck)',
  ledge: '#e9edef',
  stairs: '#f3f1ec',
  garden: '#e3efdc',
  road: '#e6e8ea',
  water: 'url(#water)',
  block: '#f3f1ec',
};

/** Kinds without walls around them. */
const openAir: RoomKind[] = ['garden', 'road', 'water'];

/**
 * The sizes are in plan units, because the patterns are used inside the scaled group: at a scale
 * of 50 a piece of wood floor measures 45 by 15 pixels. The ids have to match those in `floors`.
 */
const patterns = `
  <pattern id="wood" width="0.9" height="0.3" patternUnits="userSpaceOnUse">
    <rect width="0.9" height="0.3" fill="#f6efe4"/>
    <path d="M0 0 H0.9 M0 0.15 H0.9 M0.3 0 V0.15 M0.75 0.15 V0.3" stroke="#eadfce" stroke-width="0.012" fill="none"/>
  </pattern>
  <pattern id="boards" width="0.3" height="0.9" patternUnits="userSpaceOnUse">
    <rect width="0.3" height="0.9" fill="#f4ece0"/>
    <path d="M0 0 V0.9 M0.15 0 V0.9 M0 0.3 H0.15 M0.15 0.75 H0.3" stroke="#e7dac7" stroke-width="0.012" fill="none"/>
  </pattern>
  <pattern id="tiles" width="0.6" height="0.6" patternUnits="userSpaceOnUse">
    <rect width="0.6" height="0.6" fill="#f5f6f6"/>
    <path d="M0 0 H0.6 M0 0 V0.6" stroke="#e3e7e9" stroke-width="0.015" fill="none"/>
  </pattern>
  <pattern id="small" width="0.3" height="0.3" patternUnits="userSpaceOnUse">
    <rect width="0.3" height="0.3" fill="#e9f2f5"/>
    <path d="M0 0 H0.3 M0 0 V0.3" stroke="#d8e6eb" stroke-width="0.012" fill="none"/>
  </pattern>
  <pattern id="deck" width="1" height="0.2" patternUnits="userSpaceOnUse">
    <rect width="1" height="0.2" fill="#eeeae2"/>
    <path d="M0 0 H1" stroke="#e0dacd" stroke-width="0.015" fill="none"/>
  </pattern>
  <pattern id="water" width="2" height="1" patternUnits="userSpaceOnUse">
    <rect width="2" height="1" fill="#cfeaf3"/>
    <path d="M0 0.5 Q0.5 0.3 1 0.5 T2 0.5" stroke="#b9dfec" stroke-width="0.06" fill="none"/>
  </pattern>`;

export function planSvg(drawing: PlanDrawing): string {
  const { scale, margin, rooms, size, title } = drawing;
  const { width, height } = pictureSize(drawing);
  // A plan without fittings is still drawn: missing lists count as empty, and names without a
  // place of their own go to the middle of their room.
  const {
    doors = [],
    slidingDoors = [],
    windows = [],
    openings = [],
    furniture = [],
    labels = {},
  } = fittings[drawing.name] ?? {};
  // Walls of large plans are drawn thicker than they are, to be seen.
  const wall = Math.max(0.17, 7 / scale);
  const path = (points: [number, number][]) => `M${points.map((point) => point.join(' ')).join(' L')} Z`;
  /** The labels are read on phones. */
  const letter = Math.round(width / (scale < 40 ? 42 : 56));
  // Pulls both ends in by half a wall, so that an opening does not cut into the walls it meets.
  // With walls of 0.2, a line from 0 to 2 has a `part` of 0.1 / 2 = 0.05 and becomes 0.1 to 1.9.
  // The two ends must differ, since their distance divides.
  const shorten = ([from, to]: [[number, number], [number, number]]): [number, number][] => {
    const part = wall / 2 / Math.hypot(to[0] - from[0], to[1] - from[1]);
    const along = (share: number): [number, number] => [from[0] + (to[0] - from[0]) * share, from[1] + (to[1] - from[1]) * share];
    return [along(part), along(1 - part)];
  };
  // Openings and doors are laid over the wall a little wider than it (1.06), so that no dark rim
  // is left; windows are narrower (0.82), so the wall shows as their frame.
  const stretch = ([from, to]: [number, number][], colour: string, thickness: number, more = '') =>
    `<path d="M${from?.join(' ')} L${to?.join(' ')}" stroke="${colour}" stroke-width="${thickness}" fill="none" ${more}/>`;

  // The open leaf starts at the hinge and is as long as the doorway is wide, which needs an `into`
  // of length 1. For a quarter circle, `into` must also stand at a right angle to the doorway.
  const drawDoor = ({ hinge, to, into }: (typeof doors)[number]) => {
    const reach = Math.hypot(to[0] - hinge[0], to[1] - hinge[1]);
    const open = [hinge[0] + into[0] * reach, hinge[1] + into[1] * reach];
    // The sign of the cross product tells to which side the door opens, and so which way the arc
    // must run to have the hinge at its centre. Hinge 0 0, `to` 1 0 and `into` 0 1 give 1, so the
    // sweep flag becomes 0.
    const turn = (to[0] - hinge[0]) * into[1] - (to[1] - hinge[1]) * into[0] > 0 ? 1 : 0;
    return [
      stretch([hinge, to], '#f8f6f2', wall * 1.06),
      `<path d="M${hinge.join(' ')} L${open.join(' ')} A${reach} ${reach} 0 0 ${1 - turn} ${to.join(' ')} Z" fill="#ffffff" fill-opacity="0.55"/>`,
      `<path d="M${open.join(' ')} A${reach} ${reach} 0 0 ${1 - turn} ${to.join(' ')}" fill="none" stroke="#a9b4bb" stroke-width="0.02"/>`,
      `<path d="M${hinge.join(' ')} L${open.join(' ')}" stroke="#6a7881" stroke-width="0.06" stroke-linecap="round"/>`,
    ].join('');
  };

  const label = (name: string, [x, y]: [number, number], points: [number, number][]) => {
    const across = points.map((point) => point[0]);
    const room = (Math.max(...across) - Math.min(...across)) * scale;
    // A letter is taken to be 0.6 of the font size wide: ten letters at size 20 need 120 pixels,
    // and a room narrower than that gets its name in two lines.
    const isLong = (name.length > 12 && scale > 40) || name.length * letter * 0.6 > room;
    // Splits at the last space only, so there are at most two lines, and a name of one word stays
    // whole.
    const words = isLong ? name.split(/ (?=[^ ]+$)/) : [name];
    const text = words
      .map(
        (word, index) =>
          `<tspan x="${margin[0] + x * scale}" dy="${index ? letter * 1.1 : 0}">${word.replace('&', '&amp;')}</tspan>`,
      )
      .join('');
    // A second line lies 1.1 letters lower, so the first starts half of that higher and the pair
    // stays centred: 11 pixels up at a size of 20.
    return `<text y="${margin[1] + y * scale + 8 - (words.length - 1) * letter * 0.55}">${text}</text>`;
  };
  // This is the middle of the surrounding box, which in an L-shaped room can fall outside the
  // room; an entry in `labels` takes its place.
  const middle = (points: [number, number][]): [number, number] => {
    const of = (axis: 0 | 1) => points.map((point) => point[axis]);
    return [(Math.min(...of(0)) + Math.max(...of(0))) / 2, (Math.min(...of(1)) + Math.max(...of(1))) / 2];
  };
  const [other] = otherBox(drawing);

  // Inside the scaled group, widths meant in pixels are divided by the scale, as in `3 / scale`.
  // The dash of a sliding door is half its length, which makes it look like two panels.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" font-family="Roboto, 'Noto Sans', Arial, sans-serif">
  <defs>${patterns}</defs>
  <rect width="${width}" height="${height}" fill="#ffffff"/>
  <text x="${margin[0]}" y="74" font-size="40" font-weight="700" fill="#2d3b44">${title}</text>
  <rect x="${other?.x}" y="${other?.y}" width="190" height="56" rx="8" fill="#f4f6f7" stroke="#b8c3ca" stroke-width="2"/>
  <text x="${(other?.x ?? 0) + 95}" y="71" font-size="24" font-weight="600" fill="#5c6a73" text-anchor="middle">Other</text>
  <g transform="translate(${margin.join(' ')}) scale(${scale})">
    ${scale < 40 ? `<rect width="${size[0]}" height="${size[1]}" rx="${20 / scale}" fill="#f1f4ee"/>` : ''}
    ${rooms.map(({ kind, points }) => `<path d="${path(points)}" fill="${floors[kind]}"/>`).join('')}
    ${furniture.join('')}
    ${rooms
      .filter(({ kind }) => !openAir.includes(kind))
      .map(({ kind, points }) => {
        const thin = kind === 'outdoor' || kind === 'ledge';
        return `<path d="${path(points)}" fill="none" stroke="${thin ? '#8b98a1' : '#42525c'}" stroke-width="${thin ? wall * 0.45 : wall}" stroke-linejoin="miter"/>`;
      })
      // The thin ones first, so that a wall shared with a room keeps its strength.
      .sort((a, b) => Number(b.includes('#8b98a1')) - Number(a.includes('#8b98a1')))
      .join('')}
    ${rooms
      .filter(({ kind }) => openAir.includes(kind))
      .map(({ points }) => `<path d="${path(points)}" fill="none" stroke="#b4c3b0" stroke-width="${3 / scale}"/>`)
      .join('')}
    ${openings
      .map(shorten)
      .map((each) => stretch(each, '#f6f2ea', wall * 1.06) + stretch(each, '#c9c1b2', 0.02, 'stroke-dasharray="0.12 0.1"'))
      .join('')}
    ${windows.map((each) => stretch(each, '#ffffff', wall * 0.82) + stretch(each, '#7fb4cc', wall * 0.16)).join('')}
    ${slidingDoors.map((each) => stretch(each, '#ffffff', wall * 0.86) + stretch(each, '#7fb4cc', wall * 0.3, `stroke-dasharray="${Math.hypot(each[1][0] - each[0][0], each[1][1] - each[0][1]) / 2} 0.08"`)).join('')}
    ${doors.map(drawDoor).join('')}
  </g>
  <g font-size="${letter}" font-weight="700" fill="#2d3b44" text-anchor="middle" stroke="#ffffff" stroke-width="7" stroke-opacity="0.85" stroke-linejoin="round" paint-order="stroke">
    ${rooms.map(({ name, points }) => label(name, labels[name] ?? middle(points), points)).join('')}
  </g>
</svg>`;
}
