/*
 * Gives the data that turns bare rooms into a furnished floor plan: where doors, windows and gaps
 * in walls lie, which pieces stand where, and where labels go. Doors, stretches and labels are
 * plain points, left for the reader of the table to draw, while furniture is finished SVG markup,
 * put together as the module loads by passing each piece through `at`. Both use the same
 * coordinates, with x to the right and y downwards. A plan with two floors has the upper one in
 * the same picture, moved sideways by `upper`, so every place on that floor has to carry this
 * offset.
 */
import { upper } from '../data/plans';
import {
  armchair,
  at,
  basin,
  bed,
  car,
  counter,
  diningTable,
  fridge,
  hob,
  lift,
  lounger,
  plant,
  playground,
  rug,
  shower,
  sink,
  sofa,
  stairs,
  table,
  television,
  toilet,
  tower,
  treadmill,
  tree,
  wardrobe,
  washer,
} from './furniture';

/** Doors, windows and furniture of each plan, in metres like its rooms. */

type Point = [number, number];
/** A stretch of wall. */
type Stretch = [Point, Point];

/**
 * Each member may be missing, and a plan lists only what it has: 'site' has just furniture and
 * labels. In a door, `hinge` and `to` are places, but `into` is a direction of length 1 along one
 * axis. The first door of 'type-a' runs from [3.45, 12.4] to [4.4, 12.4], so it is 0.95 wide in a
 * horizontal wall, and its [0, -1] opens it upwards, towards smaller y. Swapping `hinge` and `to`
 * keeps the gap in the wall but hangs the door on the other side.
 */
export interface Fittings {
  /** From the hinge to the other side, and the way it opens. */
  doors?: { hinge: Point; to: Point; into: Point }[];
  /**
   * Two ends suffice, as such a door has neither a hinge nor a side to open to. In 'type-a' it
   * goes from [0.8, 1.5] to [4, 1.5], 3.2 metres along the line y = 1.5, between the balcony and
   * the living room. Nothing here ties the stretch to the rooms: if that wall moves, these numbers
   * must be changed by hand.
   */
  slidingDoors?: Stretch[];
  /**
   * The two ends share either x or y, so the stretch lies along a vertical or a horizontal wall.
   * In 'type-a' [5.7, 0] to [8.1, 0] is 2.4 metres of the top wall, and [9, 4.7] to [9, 5.3] is
   * 0.6 metres of the right one. Change the shared coordinate in both ends together, or the window
   * comes out slanted. Several windows in one wall are separate entries, like the four on x = 9.
   */
  windows?: Stretch[];
  /** Where two rooms have no wall between them. */
  openings?: Stretch[];
  /**
   * Markup from `at`, in painting order: a later piece covers an earlier one, so a rug comes
   * before the table on it and a counter before its sink. A turned piece swings about its own
   * corner, so its place is no longer the upper left of what is seen. The sofa of 'type-a', 2.3
   * wide and 0.86 deep, is placed at (0.18, 4.4) with -90: it covers x from 0.18 to 1.04 and y
   * from 2.1 to 4.4, its back to the left. With 90 a piece reaches left and down from its place
   * instead.
   */
  furniture?: string[];
  /** Moves a room's label from its middle. */
  labels?: Record<string, Point>;
}

/**
 * Lets the upper floor be written in its own coordinates, counted from its own left edge: [2.85,
 * 4.4] becomes [2.85 + upper, 4.4], and y stays as it is. For a door, `hinge` and `to` both go
 * through here, but `into` must not, since it is a direction and not a place. Furniture and labels
 * add `upper` to x themselves, so a new piece on that floor needs the same.
 */
const shift = ([x, y]: Point): Point => [x + upper, y];
/**
 * Moves both ends alike, so length and direction stay: [0.7, 0] to [2.3, 0] is still 1.6 metres
 * wide after the move. In 'type-t' the opening [3.9, 6.8] to [5.9, 6.8] stands once as it is and
 * once through `up`, because the staircase is drawn on both floors.
 */
const up = (stretch: Stretch): Stretch => [shift(stretch[0]), shift(stretch[1])];

/**
 * A name that is not a key here gives undefined. Labels are keys too and must differ within a
 * plan, hence 'Staircase' and 'Upper Staircase' in 'type-t'. Rows of like pieces come from a
 * formula: the 11 cars in the first row of 'site' stand at x = 11 + index * 3.4, from 11 to 45,
 * and the second row uses only some of those indices, which leaves bays empty. The trees come from
 * triples of x, y and size; each triple gives all three numbers, so the defaults beside them do
 * not take effect.
 */
export const fittings: Record<string, Fittings> = {
  'type-a': {
    doors: [
      { hinge: [3.45, 12.4], to: [4.4, 12.4], into: [0, -1] },
      { hinge: [3, 8.6], to: [3, 9.4], into: [-1, 0] },
      { hinge: [2.75, 10.9], to: [1.95, 10.9], into: [0, 1] },
      { hinge: [4.98, 4.2], to: [5.86, 4.2], into: [0, -1] },
      { hinge: [8.8, 4.2], to: [8.05, 4.2], into: [0, 1] },
      { hinge: [6, 7.15], to: [6, 6.4], into: [1, 0] },
      { hinge: [6, 7.48], to: [6, 8.33], into: [1, 0] },
      { hinge: [4.98, 9.9], to: [5.86, 9.9], into: [0, 1] },
    ],
    slidingDoors: [
      [
        [0.8, 1.5],
        [4, 1.5],
      ],
    ],
    windows: [
      [
        [5.7, 0],
        [8.1, 0],
      ],
      [
        [9, 4.7],
        [9, 5.3],
      ],
      [
        [9, 6.25],
        [9, 6.85],
      ],
      [
        [9, 7.9],
        [9, 9.3],
      ],
      [
        [9, 10.45],
        [9, 11.85],
      ],
      [
        [0, 2.4],
        [0, 4.3],
      ],
      [
        [0, 5.8],
        [0, 7],
      ],
      [
        [0, 8.4],
        [0, 9.7],
      ],
    ],
    openings: [
      [
        [0, 5.2],
        [4.8, 5.2],
      ],
      [
        [3, 7.6],
        [4.8, 7.6],
      ],
      [
        [4.8, 5.7],
        [4.8, 7.2],
      ],
    ],
    furniture: [
      at(1.1, 2.3, rug(2.3, 2.1)),
      at(0.18, 4.4, sofa(2.3), -90),
      at(1.75, 2.85, table(0.7, 1.1)),
      at(4.62, 2.1, television(2.4), 90),
      at(1.5, 6, diningTable(1.7, 0.9)),
      at(0.5, 0.75, plant(0.34)),
      at(2.9, 0.4, armchair()),
      at(0.12, 7.72, counter(0.6, 3.05)),
      at(0.64, 8.5, sink(), 90),
      at(0.68, 9.5, hob(), 90),
      at(0.8, 7.72, counter(1.1)),
      at(2.05, 7.72, fridge()),
      at(0.2, 11.6, washer()),
      at(3.5, 9.75, wardrobe(1.4, 0.36), 90),
      at(6.35, 0.25, bed(1.8)),
      at(5.75, 0.35, table(0.45, 0.45)),
      at(8.28, 0.35, table(0.45, 0.45)),
      at(6.2, 3.5, wardrobe(1.6)),
      at(6.15, 4.35, shower(0.95, 1.3)),
      at(7.35, 4.35, toilet()),
      at(7.2, 5.2, basin(0.8)),
      at(7.9, 5.95, shower(0.95, 1.2)),
      at(7.15, 5.95, toilet()),
      at(6.25, 5.92, basin(0.7)),
      at(7.05, 9.72, bed(1.2, 1.85), -90),
      at(8.85, 7.45, wardrobe(0.9), 90),
      at(7, 10.05, bed(1.2, 1.9)),
      at(8.8, 10.05, wardrobe(2.2, 0.5), 90),
    ],
    labels: {
      'Living Room': [2.9, 1.98],
      'Dining Room': [2.4, 5.5],
      Balcony: [2, 0.75],
      Kitchen: [1.85, 10.1],
      Yard: [1.85, 11.75],
      Foyer: [3.95, 8.5],
      Corridor: [5.4, 6.3],
      'Master Bedroom': [7.1, 2.85],
      'Master Bathroom': [8.42, 5.2],
      'Bathroom 2': [7.3, 6.95],
      'Bedroom 2': [7.55, 8.1],
      'Bedroom 3': [6.1, 11.95],
    },
  },

  'type-b': {
    doors: [
      { hinge: [0.35, 7.4], to: [1.3, 7.4], into: [0, -1] },
      { hinge: [5.5, 4], to: [6.35, 4], into: [0, -1] },
      { hinge: [6.78, 4], to: [7.63, 4], into: [0, -1] },
      { hinge: [9.4, 4], to: [8.7, 4], into: [0, 1] },
      { hinge: [6.55, 5.2], to: [7.25, 5.2], into: [0, 1] },
      { hinge: [4.1, 5.2], to: [4.9, 5.2], into: [0, 1] },
    ],
    slidingDoors: [
      [
        [0.6, 1.3],
        [3.2, 1.3],
      ],
    ],
    windows: [
      [
        [4.4, 0],
        [6, 0],
      ],
      [
        [7.3, 0],
        [9, 0],
      ],
      [
        [9.6, 4.9],
        [9.6, 5.5],
      ],
      [
        [0, 5.2],
        [0, 6.4],
      ],
      [
        [0, 2.2],
        [0, 3.8],
      ],
      [
        [4.7, 7.4],
        [5.8, 7.4],
      ],
      [
        [6.85, 7.4],
        [7.35, 7.4],
      ],
    ],
    openings: [
      [
        [0, 4.6],
        [3.8, 4.6],
      ],
      [
        [3.8, 4.05],
        [3.8, 5.15],
      ],
    ],
    furniture: [
      at(0.95, 1.85, rug(1.9, 2.2)),
      at(0.15, 4, sofa(2), -90),
      at(1.45, 2.4, table(0.6, 1)),
      at(3.65, 1.9, television(2), 90),
      at(1.5, 5.45, diningTable(1.5, 0.85)),
      at(0.45, 0.65, plant(0.3)),
      at(2.6, 0.28, armchair()),
      at(5.7, 5.32, counter(0.6, 1.95)),
      at(3.95, 6.68, counter(1.75)),
      at(4.5, 6.75, sink()),
      at(6.22, 5.6, hob(), 90),
      at(4.4, 0.25, bed(1.35, 1.95)),
      at(3.95, 0.3, table(0.4, 0.4)),
      at(3.92, 3.3, wardrobe(1.4)),
      at(6.95, 0.25, bed(1.7)),
      at(9.48, 0.9, wardrobe(2.2), 90),
      at(6.52, 6.48, shower(0.7, 0.8)),
      at(7.7, 6, toilet(), 90),
      at(7.7, 6.6, basin(0.62), 90),
      at(7.92, 4.12, shower(0.8, 0.9)),
      at(8.1, 5.5, toilet(), 0),
      at(8.75, 5.7, basin(0.7), 0),
    ],
    labels: {
      'Living Room': [2.35, 1.62],
      'Dining Area': [2.25, 4.88],
      Balcony: [1.65, 0.65],
      Kitchen: [4.9, 6.25],
      Corridor: [5.1, 4.6],
      'Bedroom 2': [5.2, 2.65],
      'Master Bedroom': [7.85, 2.75],
      'Bathroom 2': [7.1, 5.65],
      'Master Bathroom': [8.95, 5.2],
    },
  },

  'type-t': {
    doors: [
      { hinge: [0.5, 10.6], to: [1.5, 10.6], into: [0, -1] },
      { hinge: [3.8, 2.2], to: [3.8, 2.95], into: [1, 0] },
      { hinge: [3.8, 0.4], to: [3.8, 1.2], into: [1, 0] },
      { hinge: shift([2.85, 4.4]), to: shift([2, 4.4]), into: [0, -1] },
      { hinge: shift([3.08, 3.6]), to: shift([3.74, 3.6]), into: [0, -1] },
      { hinge: shift([1.8, 5.92]), to: shift([1.8, 5.22]), into: [-1, 0] },
      { hinge: shift([2.6, 7.8]), to: shift([3.5, 7.8]), into: [0, 1] },
      { hinge: shift([3.9, 9.6]), to: shift([3.9, 8.85]), into: [1, 0] },
    ],
    slidingDoors: [
      [
        [2.2, 10.6],
        [5.4, 10.6],
      ],
    ],
    windows: [
      [
        [0.8, 0],
        [2.8, 0],
      ],
      up([
        [0.7, 0],
        [2.3, 0],
      ]),
      up([
        [3.7, 0],
        [5.3, 0],
      ]),
      up([
        [0.8, 12.2],
        [2.9, 12.2],
      ]),
      up([
        [3.5, 12.2],
        [5.3, 12.2],
      ]),
    ],
    openings: [
      [
        [0, 6.8],
        [3.8, 6.8],
      ],
      [
        [0.9, 3.6],
        [2.9, 3.6],
      ],
      [
        [3.9, 6.8],
        [5.9, 6.8],
      ],
      up([
        [3.9, 6.8],
        [5.9, 6.8],
      ]),
    ],
    furniture: [
      at(0.15, 0.15, counter(3.5)),
      at(1.4, 0.24, sink()),
      at(2.6, 0.22, hob()),
      at(0.15, 0.85, counter(0.6, 1.4)),
      at(0.15, 2.35, fridge(), 0),
      at(5.2, 0.2, washer()),
      at(5.05, 2.15, shower(0.8, 1.3)),
      at(4.55, 2.12, toilet()),
      at(1.05, 4.75, diningTable(1.7, 0.9)),
      at(3.9, 3.68, stairs(2, 3.05)),
      at(1.4, 7.5, rug(2.5, 2.3)),
      at(0.15, 9.35, sofa(2.2), -90),
      at(2.2, 8.1, table(0.7, 1.1)),
      at(5.85, 7.4, television(2.4), 90),
      at(5.55, 10.2, plant(0.26)),
      at(2.6, 10.75, car(0.78)),
      at(0.6, 13.5, plant(0.4)),
      at(upper + 0.2, 0.25, bed(1.4, 1.95)),
      at(upper + 0.15, 3.7, wardrobe(1.6)),
      at(upper + 4.4, 0.25, bed(1.35, 1.95)),
      at(upper + 5.85, 2.4, wardrobe(1.1), 90),
      at(upper + 0.12, 5.62, shower(0.85, 0.88)),
      at(upper + 0.2, 4.5, basin(0.65)),
      at(upper + 1.15, 4.48, toilet()),
      at(upper + 3.9, 3.68, stairs(2, 3.05)),
      at(upper + 0.2, 11.3, bed(1.8), -90),
      at(upper + 0.15, 7.95, wardrobe(2.1)),
      at(upper + 5.85, 10.2, wardrobe(1.8, 0.5), 90),
      at(upper + 4.95, 7.95, shower(0.9, 0.9)),
      at(upper + 4.15, 7.92, basin(0.7)),
      at(upper + 5.7, 9.8, toilet(), 180),
    ],
    labels: {
      Kitchen: [2.3, 1.6],
      Yard: [4.95, 1.25],
      'Bathroom 1': [4.5, 3.25],
      'Dining Room': [1.9, 4.15],
      Staircase: [4.9, 5.9],
      'Upper Staircase': [upper + 4.9, 5.9],
      'Living Room': [3.4, 10.1],
      'Car Porch': [1.1, 12.3],
      'Bedroom 2': [upper + 1.6, 2.75],
      'Bedroom 3': [upper + 4.35, 2.7],
      'Bathroom 2': [upper + 0.88, 5.36],
      'Family Area': [upper + 2.8, 5.8],
      'Master Bedroom': [upper + 3.45, 11],
      'Master Bathroom': [upper + 4.75, 8.9],
    },
  },

  site: {
    furniture: [
      at(8, 6, tower(30, 38)),
      at(82, 6, tower(30, 38)),
      at(85, 66, playground()),
      ...[12, 20, 28, 36, 44, 76, 84, 92, 100, 108].map((x) => at(x, 57.4, tree(1.3))),
      ...[
        [46, 11, 2.6],
        [74, 12, 2.2],
        [46, 31, 2.2],
        [73, 30, 2.8],
        [52, 33, 1.6],
        [66, 9, 1.8],
        [76, 64, 2.4],
        [107, 63, 2],
        [78, 80, 2],
        [106, 79, 2.6],
      ].map(([x = 0, y = 0, size = 1]) => at(x, y, tree(size))),
      ...Array.from({ length: 11 }, (_, index) => at(11 + index * 3.4, 60.2, car())),
      ...[1, 2, 4, 5, 7, 9].map((index) => at(11 + index * 3.4, 78.4, car())),
    ],
    labels: {
      Driveway: [60, 51],
      'Facilities Podium': [60, 27],
      'Block A': [23, 36.5],
      'Block B': [97, 36.5],
      Playground: [92, 81],
    },
  },

  facilities: {
    furniture: [
      ...Array.from({ length: 8 }, (_, index) => at(6 + index * 3.7, 1.7, lounger(1.2))),
      ...[
        [22, 31, 1.6],
        [36.5, 31, 1.9],
        [23, 38, 1.9],
        [36, 38.3, 1.5],
        [29.5, 38.8, 1.2],
      ].map(([x = 0, y = 0, size = 1]) => at(x, y, tree(size))),
      ...[4, 9, 14].map((x) => at(x, 38, diningTable(2.2, 1))),
      ...[0, 1, 2].map((index) => at(42 + index * 2.2, 38.6, lift())),
      ...Array.from({ length: 6 }, (_, index) => at(43 + index * 1.8, 2, treadmill())),
    ],
    doors: [
      { hinge: [43, 15], to: [45, 15], into: [0, -1] },
      { hinge: [44, 28], to: [46, 28], into: [0, 1] },
      { hinge: [51, 28], to: [52.6, 28], into: [0, 1] },
    ],
    labels: {
      'Pool Deck': [30.5, 25],
      'Wading Pool': [30.5, 19.5],
      'Swimming Pool': [14, 12],
      Gymnasium: [50, 12],
      'Lift Lobby': [45, 34],
    },
  },

  gymnasium: {
    doors: [
      { hinge: [8, 4], to: [8, 4.95], into: [1, 0] },
      { hinge: [9, 6], to: [9.85, 6], into: [0, 1] },
      { hinge: [12.1, 6], to: [12.95, 6], into: [0, 1] },
      { hinge: [0, 6.4], to: [0, 7.4], into: [1, 0] },
    ],
    windows: [
      [
        [0.8, 0],
        [7.2, 0],
      ],
      [
        [8.8, 0],
        [13.2, 0],
      ],
    ],
    openings: [
      [
        [0.1, 5.6],
        [7.9, 5.6],
      ],
    ],
    furniture: [
      ...Array.from({ length: 6 }, (_, index) => at(0.7 + index * 1.15, 0.4, treadmill())),
      at(1, 3.4, rug(6, 1.4)),
      ...[1.4, 3.6, 5.8].map((x) => at(x, 8.7, table(0.5, 1.4))),
      at(0.4, 10.4, wardrobe(7.2, 0.4)),
      ...[9, 10.6, 12.2].map((x) => at(x, 1.2, rug(0.8, 1.9))),
      at(8.2, 10.35, wardrobe(2.6, 0.5)),
      at(11.2, 10.35, wardrobe(2.6, 0.5)),
      at(10.2, 8.2, shower(0.7, 0.9)),
      at(13.2, 8.2, shower(0.7, 0.9)),
    ],
    labels: {
      'Cardio Zone': [4, 2.85],
      Studio: [11, 4.2],
      'Changing Room (Ladies)': [9.5, 9.6],
      'Changing Room (Gents)': [12.5, 9.6],
    },
  },

  lobby: {
    doors: [
      { hinge: [2, 4], to: [3, 4], into: [0, -1] },
      { hinge: [14, 7], to: [15, 7], into: [0, -1] },
    ],
    slidingDoors: [
      [
        [4, 11],
        [8, 11],
      ],
    ],
    openings: [
      [
        [12, 7.1],
        [12, 10.9],
      ],
      [
        [5.1, 4],
        [11.9, 4],
      ],
    ],
    furniture: [
      at(2, 6.4, rug(4.6, 3)),
      at(3, 6.2, sofa(2.4)),
      at(3.5, 7.6, table(1.4, 0.8)),
      at(2, 7.4, armchair()),
      at(5.9, 7.4, armchair()),
      at(10.6, 5.2, plant(0.55)),
      at(1, 10, plant(0.55)),
      at(14, 9, counter(4.4, 0.8)),
      ...[0, 1, 2, 3].map((index) => at(5.4 + index * 2.1, 0.15, lift())),
      at(0.3, 0.2, wardrobe(4.4, 0.5)),
      at(15, 1, table(1.6, 0.8)),
      at(17.4, 1, table(1.6, 0.8)),
      at(15, 4.2, diningTable(2.6, 1.1)),
      at(10.2, 13.4, car(), -90),
    ],
    labels: {
      'Management Office': [17, 3],
      'Lobby Lounge': [8.8, 9.4],
      'Drop-off Canopy': [5, 12.5],
      Concierge: [16, 8.2],
      'Lift Lobby': [9.5, 2.9],
    },
  },
};
