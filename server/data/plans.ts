import type { Unit } from '../world';

/**
 * The floor plans. Rooms are given in metres; the pictures (server/drawing) and the polygons that
 * the app outlines are both made from them, so they always match.
 */

type Point = [number, number];

/** Decides the look of a room's floor and which defects can be lodged in it. */
export type RoomKind =
  | 'living'
  | 'bedroom'
  | 'kitchen'
  | 'bath'
  | 'hall'
  | 'outdoor'
  | 'ledge'
  | 'stairs'
  | 'garden'
  | 'road'
  | 'water'
  | 'block';

export interface Room {
  name: string;
  kind: RoomKind;
  points: Point[];
}

export interface PlanDrawing {
  /** Name of the picture file. */
  name: string;
  title: string;
  /** Pixels for each metre. */
  scale: number;
  /** Where the picture's drawing begins, in pixels. */
  margin: Point;
  /** Size of the drawn area, in metres. */
  size: Point;
  rooms: Room[];
  /** Markers that open another plan: its name and where they stand. */
  links?: { to: string; at: Point }[];
}

const box = (left: number, top: number, right: number, bottom: number): Point[] => [
  [left, top],
  [right, top],
  [right, bottom],
  [left, bottom],
];

const threeBedrooms: PlanDrawing = {
  name: 'type-a',
  title: 'Type A · 3 bedrooms · 1,198 sq ft',
  scale: 140,
  margin: [130, 150],
  size: [9, 12.4],
  rooms: [
    { name: 'Balcony', kind: 'outdoor', points: box(0, 0, 4.8, 1.5) },
    { name: 'Living Room', kind: 'living', points: box(0, 1.5, 4.8, 5.2) },
    { name: 'Dining Room', kind: 'living', points: box(0, 5.2, 4.8, 7.6) },
    { name: 'Kitchen', kind: 'kitchen', points: box(0, 7.6, 3, 10.9) },
    { name: 'Yard', kind: 'outdoor', points: box(0, 10.9, 3, 12.4) },
    { name: 'Foyer', kind: 'hall', points: box(3, 7.6, 4.8, 12.4) },
    { name: 'Corridor', kind: 'hall', points: box(4.8, 4.2, 6, 9.9) },
    { name: 'Master Bedroom', kind: 'bedroom', points: box(4.8, 0, 9, 4.2) },
    { name: 'Master Bathroom', kind: 'bath', points: box(6, 4.2, 9, 5.8) },
    { name: 'Bathroom 2', kind: 'bath', points: box(6, 5.8, 9, 7.3) },
    { name: 'Bedroom 2', kind: 'bedroom', points: box(6, 7.3, 9, 9.9) },
    { name: 'Bedroom 3', kind: 'bedroom', points: box(4.8, 9.9, 9, 12.4) },
  ],
};

const twoBedrooms: PlanDrawing = {
  name: 'type-b',
  title: 'Type B · 2 bedrooms · 764 sq ft',
  scale: 180,
  margin: [136, 160],
  size: [9.6, 7.4],
  rooms: [
    { name: 'Balcony', kind: 'outdoor', points: box(0, 0, 3.8, 1.3) },
    { name: 'Living Room', kind: 'living', points: box(0, 1.3, 3.8, 4.6) },
    { name: 'Dining Area', kind: 'living', points: box(0, 4.6, 3.8, 7.4) },
    { name: 'Kitchen', kind: 'kitchen', points: box(3.8, 5.2, 6.4, 7.4) },
    { name: 'Corridor', kind: 'hall', points: box(3.8, 4, 7.8, 5.2) },
    { name: 'Bedroom 2', kind: 'bedroom', points: box(3.8, 0, 6.6, 4) },
    { name: 'Master Bedroom', kind: 'bedroom', points: box(6.6, 0, 9.6, 4) },
    { name: 'Bathroom 2', kind: 'bath', points: box(6.4, 5.2, 7.8, 7.4) },
    { name: 'Master Bathroom', kind: 'bath', points: box(7.8, 4, 9.6, 6.2) },
    { name: 'AC Ledge', kind: 'ledge', points: box(7.8, 6.2, 9.6, 7.4) },
  ],
};

/** Both floors of a terraced house side by side; the upper one begins here. */
export const upper = 7.4;
const upstairs = (points: Point[]): Point[] => points.map(([x, y]) => [x + upper, y]);

const terracedHouse: PlanDrawing = {
  name: 'type-t',
  title: 'Type T · double-storey terrace · 20 × 47 ft',
  scale: 132,
  margin: [116, 190],
  size: [13.4, 14.2],
  rooms: [
    { name: 'Kitchen', kind: 'kitchen', points: box(0, 0, 3.8, 3.6) },
    { name: 'Yard', kind: 'outdoor', points: box(3.8, 0, 6, 2) },
    { name: 'Bathroom 1', kind: 'bath', points: box(3.8, 2, 6, 3.6) },
    { name: 'Dining Room', kind: 'living', points: box(0, 3.6, 3.8, 6.8) },
    { name: 'Staircase', kind: 'stairs', points: box(3.8, 3.6, 6, 6.8) },
    { name: 'Living Room', kind: 'living', points: box(0, 6.8, 6, 10.6) },
    { name: 'Car Porch', kind: 'outdoor', points: box(0, 10.6, 6, 14.2) },
    { name: 'Bedroom 2', kind: 'bedroom', points: upstairs(box(0, 0, 3, 4.4)) },
    { name: 'Bedroom 3', kind: 'bedroom', points: upstairs(box(3, 0, 6, 3.6)) },
    { name: 'Bathroom 2', kind: 'bath', points: upstairs(box(0, 4.4, 1.8, 6.6)) },
    { name: 'Upper Staircase', kind: 'stairs', points: upstairs(box(3.8, 3.6, 6, 6.8)) },
    {
      name: 'Family Area',
      kind: 'hall',
      points: upstairs([
        [3, 3.6],
        [3.8, 3.6],
        [3.8, 6.8],
        [6, 6.8],
        [6, 7.8],
        [0, 7.8],
        [0, 6.6],
        [1.8, 6.6],
        [1.8, 4.4],
        [3, 4.4],
      ]),
    },
    {
      name: 'Master Bedroom',
      kind: 'bedroom',
      points: upstairs([
        [0, 7.8],
        [3.9, 7.8],
        [3.9, 9.9],
        [6, 9.9],
        [6, 12.2],
        [0, 12.2],
      ]),
    },
    { name: 'Master Bathroom', kind: 'bath', points: upstairs(box(3.9, 7.8, 6, 9.9)) },
  ],
};

const site: PlanDrawing = {
  name: 'site',
  title: 'Site Plan',
  scale: 14,
  margin: [60, 110],
  size: [120, 88],
  rooms: [
    { name: 'Block A', kind: 'block', points: box(8, 6, 38, 44) },
    { name: 'Block B', kind: 'block', points: box(82, 6, 112, 44) },
    { name: 'Facilities Podium', kind: 'garden', points: box(42, 6, 78, 36) },
    {
      name: 'Driveway',
      kind: 'road',
      points: [
        [8, 46],
        [112, 46],
        [112, 56],
        [68, 56],
        [68, 76],
        [52, 76],
        [52, 56],
        [8, 56],
      ],
    },
    { name: 'Guard House', kind: 'hall', points: box(52, 76, 68, 86) },
    { name: 'Visitor Car Park', kind: 'road', points: box(8, 59, 49, 84) },
    { name: 'Playground', kind: 'garden', points: box(71, 59, 112, 84) },
  ],
  links: [
    { to: 'facilities', at: [60, 20] },
    { to: 'lobby', at: [23, 24] },
  ],
};

const facilities: PlanDrawing = {
  name: 'facilities',
  title: 'Facilities Deck, Level 6',
  scale: 28,
  margin: [60, 110],
  size: [60, 42],
  rooms: [
    // The pools lie inside the deck: a tap on them must find the pool.
    { name: 'Pool Deck', kind: 'outdoor', points: box(1, 1, 40, 27) },
    {
      name: 'Swimming Pool',
      kind: 'water',
      points: [
        [5, 5],
        [36, 5],
        [36, 13],
        [22, 13],
        [22, 22],
        [5, 22],
      ],
    },
    { name: 'Wading Pool', kind: 'water', points: box(25, 16, 36, 23) },
    { name: 'Gymnasium', kind: 'hall', points: box(41, 1, 59, 15) },
    { name: 'Multipurpose Hall', kind: 'hall', points: box(41, 15, 59, 27) },
    { name: 'BBQ Terrace', kind: 'outdoor', points: box(1, 28, 19, 41) },
    { name: 'Sky Garden', kind: 'garden', points: box(19, 28, 40, 41) },
    { name: 'Lift Lobby', kind: 'hall', points: box(41, 28, 49, 41) },
    { name: 'Changing Rooms', kind: 'bath', points: box(49, 28, 59, 41) },
  ],
  links: [{ to: 'gymnasium', at: [50, 8] }],
};

const gymnasium: PlanDrawing = {
  name: 'gymnasium',
  title: 'Gymnasium, Level 6',
  scale: 116,
  margin: [88, 130],
  size: [14, 11],
  rooms: [
    { name: 'Cardio Zone', kind: 'hall', points: box(0, 0, 8, 5.6) },
    { name: 'Weights Zone', kind: 'hall', points: box(0, 5.6, 8, 11) },
    { name: 'Studio', kind: 'living', points: box(8, 0, 14, 6) },
    { name: 'Changing Room (Ladies)', kind: 'bath', points: box(8, 6, 11, 11) },
    { name: 'Changing Room (Gents)', kind: 'bath', points: box(11, 6, 14, 11) },
  ],
};

const lobby: PlanDrawing = {
  name: 'lobby',
  title: 'Block A Lobby, Ground Floor',
  scale: 84,
  margin: [60, 120],
  size: [20, 14],
  rooms: [
    { name: 'Drop-off Canopy', kind: 'outdoor', points: box(0, 11, 20, 14) },
    { name: 'Lobby Lounge', kind: 'living', points: box(0, 4, 12, 11) },
    { name: 'Concierge', kind: 'hall', points: box(12, 7, 20, 11) },
    { name: 'Lift Lobby', kind: 'hall', points: box(5, 0, 14, 4) },
    { name: 'Mail Room', kind: 'hall', points: box(0, 0, 5, 4) },
    {
      name: 'Management Office',
      kind: 'hall',
      points: [
        [14, 0],
        [20, 0],
        [20, 7],
        [12, 7],
        [12, 4],
        [14, 4],
      ],
    },
  ],
};

export const planDrawings: PlanDrawing[] = [threeBedrooms, twoBedrooms, terracedHouse, site, facilities, gymnasium, lobby];

export interface Location {
  id: number;
  reference: string;
  name: string;
  kind: RoomKind | 'other';
  /** Its middle, in pixels of the plan's picture. */
  pos_x: number;
  pos_y: number;
  points: { x: number; y: number }[];
}

export interface Plan {
  id: number;
  project_id: number;
  name: string;
  image: string;
  width: number;
  height: number;
  plan_type: 'unit' | 'common area';
  locations: Location[];
  /** Common-area plans only: "1" opens first. */
  default?: '0' | '1';
  drill?: { id: number; pos_x: number; pos_y: number; link_plan_id: number }[];
}

/** The picture's size in pixels. */
export const pictureSize = ({ size, scale, margin }: PlanDrawing) => ({
  width: Math.round(size[0] * scale + 2 * margin[0]),
  height: Math.round(size[1] * scale + margin[1] + margin[0]),
});

export const toPixels = ({ scale, margin }: PlanDrawing, [x, y]: Point) => ({
  x: Math.round(margin[0] + x * scale),
  y: Math.round(margin[1] + y * scale),
});

/** What lies in no room is lodged under "Other"; the picture has a box for it at its upper right. */
export function otherBox(drawing: PlanDrawing): { x: number; y: number }[] {
  const right = pictureSize(drawing).width - drawing.margin[0];
  return box(right - 190, 34, right, 90).map(([x, y]) => ({ x, y }));
}

function makePlan(drawing: PlanDrawing, id: number, project_id: number, plan_type: Plan['plan_type']): Plan {
  const { width, height } = pictureSize(drawing);
  const location = (name: string, kind: Location['kind'], index: number, points: Location['points']): Location => {
    const middle = (axis: 'x' | 'y') => {
      const values = points.map((point) => point[axis]);
      return Math.round((Math.min(...values) + Math.max(...values)) / 2);
    };
    return {
      id: id * 100 + index,
      reference: `L${String(index).padStart(2, '0')}`,
      name,
      kind,
      pos_x: middle('x'),
      pos_y: middle('y'),
      points,
    };
  };
  return {
    id,
    project_id,
    name: drawing.title,
    image: `/media/plans/${drawing.name}.png`,
    width,
    height,
    plan_type,
    locations: [
      location('Other', 'other', 0, otherBox(drawing)),
      ...drawing.rooms.map(({ name, kind, points }, index) =>
        location(
          name,
          kind,
          index + 1,
          points.map((point) => toPixels(drawing, point)),
        ),
      ),
    ],
  };
}

/** A unit's plan has the unit's id. */
export const unitPlan = ({ id, project_id, layout }: Unit): Plan =>
  makePlan({ 'Type A': threeBedrooms, 'Type B': twoBedrooms, 'Type T': terracedHouse }[layout], id, project_id, 'unit');

/** The common areas of a development with tower blocks; the first one leads to the others. */
export function commonAreaPlans(projectId: number): Plan[] {
  const drawings = [site, facilities, gymnasium, lobby];
  const idOf = (name: string) => projectId * 100 + drawings.findIndex((drawing) => drawing.name === name);
  return drawings.map((drawing, index) => ({
    ...makePlan(drawing, idOf(drawing.name), projectId, 'common area'),
    default: index ? '0' : '1',
    drill: drawing.links?.map(({ to, at }, number) => {
      const { x, y } = toPixels(drawing, at);
      return { id: number + 1, pos_x: x, pos_y: y, link_plan_id: idOf(to) };
    }),
  }));
}
