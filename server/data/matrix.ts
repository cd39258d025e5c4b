/*
 * Numbers the tree of defects and offers three ways into it: matrixOf narrows it to the categories
 * that suit a kind of room, settings finds a defect by its id, and settingNamed finds the id by
 * its text. The ids come from positions in the tree, so an entry put anywhere but at the end of
 * its list renumbers those after it.
 */
import type { Location, RoomKind } from './plans';

/** The defects that can be lodged: category, type, issue. */

const tree: Record<string, Record<string, string[]>> = {
  'Wall, Floor & Ceiling': {
    Wall: ['Hairline crack', 'Uneven plaster', 'Paint peeling', 'Stain or dirt mark', 'Dampness'],
    'Floor Tile': ['Chipped tile', 'Cracked tile', 'Hollow tile', 'Uneven grout line', 'Scratched surface'],
    'Timber Floor': ['Gap between boards', 'Scratched surface', 'Squeaking board'],
    Ceiling: ['Hairline crack', 'Water stain', 'Uneven skim coat'],
    Skirting: ['Loose skirting', 'Gap at joint'],
  },
  'Door & Window': {
    Door: ['Scratch or dent', 'Door does not close', 'Loose hinge', 'Gap at door frame'],
    Ironmongery: ['Loose handle', 'Lockset jammed', 'Missing door stopper'],
    Window: ['Scratched glass', 'Frame misaligned', 'Sealant missing', 'Handle does not lock'],
  },
  Electrical: {
    'Power Point': ['No power', 'Loose cover plate', 'Misaligned'],
    Lighting: ['Light does not work', 'Flickering', 'Fitting loose'],
    'Air Conditioning': ['Water dripping', 'Piping not sealed'],
  },
  'Plumbing & Sanitary': {
    Basin: ['Water leaking', 'Chipped surface', 'Slow drainage'],
    'Water Closet': ['Flush does not work', 'Loose seat', 'Water leaking'],
    'Shower & Tap': ['Low water pressure', 'Water leaking', 'Loose fitting'],
    'Floor Trap': ['Water ponding', 'Choked', 'Cover missing'],
  },
  'Built-in Cabinet': {
    'Kitchen Cabinet': ['Door misaligned', "Drawer doesn't close", 'Laminate peeling'],
    Countertop: ['Scratched surface', 'Joint not sealed'],
  },
  'External Works': {
    Railing: ['Loose railing', 'Rust stain'],
    'Apron & Drain': ['Water ponding', 'Cracked apron'],
  },
  'Common Facilities': {
    Lift: ['Door sensor faulty', 'Button does not work'],
    Landscape: ['Damaged paving', 'Broken lamp post'],
    Equipment: ['Damaged', 'Missing part'],
  },
};

const basics = ['Wall, Floor & Ceiling', 'Door & Window', 'Electrical'];
const wet = [...basics, 'Plumbing & Sanitary'];
const common = ['Common Facilities', 'External Works'];

/**
 * The Record type makes the compiler ask for an entry for each kind of room, but the category
 * names are plain strings: one that differs from the tree would silently drop out of matrixOf.
 * "other" takes the whole tree.
 */
const categoriesOf: Record<RoomKind | 'other', string[]> = {
  living: basics,
  bedroom: basics,
  hall: basics,
  stairs: ['Wall, Floor & Ceiling', 'Electrical'],
  kitchen: [...wet, 'Built-in Cabinet'],
  bath: wet,
  outdoor: ['Wall, Floor & Ceiling', 'Plumbing & Sanitary', 'External Works'],
  ledge: ['External Works'],
  garden: common,
  road: common,
  water: common,
  block: common,
  other: Object.keys(tree),
};

export interface MatrixCategory {
  cat_id: number;
  cat_name: string;
  /**
   * Two digits are kept for each level, so a category can hold 99 types, and a type 99 issues,
   * without running into the next one's numbers. group_id is the same throughout a category, from
   * 21 for the first to 27 for the seventh.
   */
  type: { type_id: number; type_name: string; issue: { issue_id: number; issue_name: string; group_id: number }[] }[];
}

/** Ids are counted through the tree: category 2, its third type 203, that type's first issue 20301. */
export const matrix: MatrixCategory[] = Object.entries(tree).map(([cat_name, types], category) => ({
  cat_id: category + 1,
  cat_name,
  type: Object.entries(types).map(([type_name, issues], type) => ({
    type_id: (category + 1) * 100 + type + 1,
    type_name,
    issue: issues.map((issue_name, issue) => ({
      issue_id: ((category + 1) * 100 + type + 1) * 100 + issue + 1,
      issue_name,
      group_id: category + 21,
    })),
  })),
}));

/**
 * Keeps the order of the matrix and hands out its own category objects, not copies, so changing a
 * result would change the matrix for every room.
 */
export const matrixOf = ({ kind }: Location): MatrixCategory[] =>
  matrix.filter(({ cat_name }) => categoriesOf[kind].includes(cat_name));

export interface Setting {
  category: string;
  category_id: number;
  type: string;
  type_id: number;
  issue: string;
  issue_id: number;
}

/** What an issue can be, by the id that is lodged. */
export const settings = new Map<string, Setting>(
  matrix.flatMap(({ cat_id, cat_name, type }) =>
    type.flatMap(({ type_id, type_name, issue }) =>
      issue.map(({ issue_id, issue_name }): [string, Setting] => [
        String(issue_id),
        { category: cat_name, category_id: cat_id, type: type_name, type_id, issue: issue_name, issue_id },
      ]),
    ),
  ),
);

/** "Wall > Hairline crack" names an issue in the sample data. */
export function settingNamed(name: string): number {
  // The type belongs to the name because issue texts repeat: "Water leaking" stands under three
  // types. The category is left out, so if two categories shared a type name, the first match
  // would win. "Floor Trap > Water ponding" gives 40401.
  for (const { type, issue, issue_id } of settings.values()) if (`${type} > ${issue}` === name) return issue_id;
  throw new Error(`No defect is called ${name}`);
}
