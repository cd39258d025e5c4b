/*
 * Builds the starting issues by laying short sample rows over the units and plans it is given.
 * sampleIssues walks through the handed-over units: unit 1001 gets the long list and the
 * common-area list, other units a short one. For each row it finds the plan and the location of
 * the room, resolves the defect through settingNamed, converts the position with pinAt and turns
 * the age into dates. Ids are counted from the length of the growing result, so they depend on the
 * order of projects, units and rows.
 */
import type { IssueStatus, Issue, Project, Unit } from '../world';
import { day, daysFromNow, slashedDay } from './dates';
import { settingNamed } from './matrix';
import type { Location, Plan } from './plans';

/** The issues that exist when the server starts. */

interface SampleIssue {
  status: IssueStatus;
  /**
   * Must equal the name of a location on the plan exactly, or sampleIssues throws.
   */
  room: string;
  /**
   * Written as "type > issue" in the spelling of the defect tree, because settingNamed compares
   * the whole text and throws when nothing matches.
   */
  what: string;
  /** Days ago. */
  age: number;
  /** Names of the pictures before and after the rectification. */
  before: string[];
  after?: string[];
  remarks?: string;
  by?: string;
  /**
   * Dates the rating two days after the lodging, so a rated row needs an age of at least 2 to stay
   * out of the future.
   */
  rated?: boolean;
}

/** The owner's first unit has issues in every status. */
const inEveryStatus: SampleIssue[] = [
  {
    status: 'Lodged',
    room: 'Living Room',
    what: 'Wall > Hairline crack',
    age: 0,
    before: ['wall-crack', 'wall-crack-close'],
    remarks: 'Crack runs from the window corner towards the ceiling, about 40 cm long.',
  },
  {
    status: 'Lodged',
    room: 'Kitchen',
    what: 'Kitchen Cabinet > Door misaligned',
    age: 1,
    before: ['cabinet-door'],
    remarks: 'Upper cabinet, second door from the left.',
  },
  { status: 'Lodged', room: 'Balcony', what: 'Railing > Rust stain', age: 2, before: ['railing-rust'], by: 'joint' },
  {
    status: 'New',
    room: 'Master Bathroom',
    what: 'Floor Trap > Water ponding',
    age: 4,
    before: ['water-ponding'],
    remarks: 'Water stays in the corner after every shower.',
  },
  { status: 'New', room: 'Bedroom 2', what: 'Window > Sealant missing', age: 5, before: ['window-sealant'] },
  { status: 'Pending Start', room: 'Foyer', what: 'Door > Scratch or dent', age: 8, before: ['door-scratch'] },
  {
    status: 'Pending Access',
    room: 'Master Bedroom',
    what: 'Ceiling > Water stain',
    age: 9,
    before: ['ceiling-stain'],
    remarks: 'Getting bigger after rain.',
  },
  { status: 'Pending Access', room: 'Bathroom 2', what: 'Basin > Water leaking', age: 9, before: ['basin-leak'] },
  { status: 'Not Me', room: 'Corridor', what: 'Lighting > Flickering', age: 12, before: ['downlight'] },
  { status: 'Reassign', room: 'Yard', what: 'Floor Trap > Choked', age: 13, before: ['floor-trap'] },
  { status: 'W.I.P', room: 'Living Room', what: 'Floor Tile > Hollow tile', age: 16, before: ['tile-hollow'] },
  {
    status: 'W.I.P',
    room: 'Dining Room',
    what: 'Floor Tile > Chipped tile',
    age: 17,
    before: ['tile-chipped'],
    remarks: 'Next to the balcony door.',
  },
  {
    status: 'Redo',
    room: 'Bedroom 3',
    what: 'Wall > Paint peeling',
    age: 21,
    before: ['paint-peeling'],
    after: ['wall-patched'],
    remarks: 'The patch has another colour than the wall.',
  },
  {
    status: 'Completed',
    room: 'Kitchen',
    what: 'Power Point > Loose cover plate',
    age: 24,
    before: ['socket-loose'],
    after: ['socket-fixed'],
  },
  {
    status: 'Pending Owner Acceptance',
    room: 'Master Bedroom',
    what: 'Door > Loose hinge',
    age: 27,
    before: ['door-scratch'],
    after: ['door-fixed'],
  },
  {
    status: 'Pending Owner Acceptance',
    room: 'Bathroom 2',
    what: 'Floor Tile > Uneven grout line',
    age: 28,
    before: ['grout-uneven'],
    after: ['grout-fixed'],
  },
  {
    status: 'Close Internal',
    room: 'Bedroom 2',
    what: 'Wall > Hairline crack',
    age: 34,
    before: ['wall-crack-close'],
    after: ['wall-fixed', 'wall-patched'],
  },
  {
    status: 'Close Internal',
    room: 'Kitchen',
    what: 'Countertop > Joint not sealed',
    age: 36,
    before: ['window-sealant'],
    after: ['grout-fixed'],
  },
  {
    status: 'Close Internal',
    room: 'Living Room',
    what: 'Floor Tile > Cracked tile',
    age: 41,
    before: ['tile-chipped'],
    after: ['tile-fixed'],
    rated: true,
  },
  {
    status: 'Close External',
    room: 'Yard',
    what: 'Wall > Dampness',
    age: 45,
    before: ['ceiling-stain'],
    after: ['wall-fixed'],
    rated: true,
  },
  { status: 'VOID', room: 'Corridor', what: 'Skirting > Loose skirting', age: 50, before: ['tile-hollow'] },
  { status: 'Decline', room: 'Balcony', what: 'Floor Tile > Scratched surface', age: 55, before: ['tile-hollow'] },
  { status: 'Rejected', room: 'Other', what: 'Landscape > Damaged paving', age: 60, before: ['floor-trap'] },
];

/**
 * These rooms are looked up on common-area plans, yet the issues are still filed under unit 1001.
 */
const inCommonAreas: SampleIssue[] = [
  {
    status: 'Lodged',
    room: 'Swimming Pool',
    what: 'Equipment > Damaged',
    age: 3,
    before: ['pool-tile'],
    remarks: 'Loose tile at the steps, sharp edge.',
  },
  { status: 'W.I.P', room: 'Lift Lobby', what: 'Lighting > Light does not work', age: 11, before: ['downlight'] },
];

const aFew: SampleIssue[] = [
  { status: 'Lodged', room: 'Kitchen', what: 'Basin > Slow drainage', age: 2, before: ['basin-leak'] },
  { status: 'W.I.P', room: 'Living Room', what: 'Floor Tile > Cracked tile', age: 15, before: ['tile-chipped'] },
  {
    status: 'Close Internal',
    room: 'Master Bedroom',
    what: 'Window > Frame misaligned',
    age: 52,
    before: ['window-sealant'],
    after: ['wall-fixed'],
    rated: true,
  },
];

export const photo = (id: number, name: string) => ({
  id,
  image: `/media/defects/${name}.jpg`,
  thumb_image: `/media/defects/${name}.jpg`,
});

/**
 * The app measures the height of a pin in widths of its plan, so that the stored number depends on
 * the picture as a phone of 390 points shows it.
 */
export function pinAt({ width, height }: Plan, { pos_x, pos_y }: Location): { pos_x: string; pos_y: string } {
  const [frame, margin] = [390, 28];
  // The plan is scaled to the width of the frame and the margin taken off its height: a plan of
  // 100 by 100 becomes 390 high, so shown is 362.
  const shown = (frame * height) / width - margin;
  // With pos_y 50 on that plan, half of 362 plus the margin gives 209.
  const tap = (pos_y / height) * shown + margin;
  // 209 / 390 * 100 is 53.59, and less 10 it is 43.59; a pos_x of 50 becomes 43.33. Positions
  // close to the left or top edge can come out negative.
  return { pos_x: String(pos_x - 30 / 4.5), pos_y: String((tap / frame) * height - 10) };
}

export function sampleIssues(projects: Project[], plans: Plan[]): Issue[] {
  const issues: Issue[] = [];
  // The caller passes in how to find a plan, since a unit has a plan of its own while each common
  // area has to be searched for.
  const add = (unit: Unit, planOf: (room: string) => Plan | undefined, samples: SampleIssue[]) => {
    for (const { status, room, what, age, before, after = [], remarks = '', by, rated } of samples) {
      const plan = planOf(room);
      const location = plan?.locations.find(({ name }) => name === room);
      if (!plan || !location) throw new Error(`${unit.name} has no ${room}`);
      // All calls of add share one issues array, so the count runs on across units: 7001, 7002 and
      // so forth. The id has to be read before the push.
      const id = 7001 + issues.length;
      // Each issue has ten picture ids: 7001 uses 70010 and 70011 for the pictures before, and
      // those after would begin at 70015. More than five in either list would run into the next
      // group. The due date lies 30 days after the lodging, so an age of 45 gives a date 15 days
      // ago.
      issues.push({
        id,
        reference: `${unit.project_id}-${id}`,
        unit_id: unit.id,
        plan_id: plan.id,
        location_id: location.id,
        setting_id: settingNamed(what),
        ...pinAt(plan, location),
        remarks,
        status,
        created_at: slashedDay(daysFromNow(-age)),
        due_by: slashedDay(daysFromNow(30 - age)),
        creator: by ?? unit.owners[0] ?? 'owner',
        before: before.map((name, index) => photo(id * 10 + index, name)),
        after: after.map((name, index) => photo(id * 10 + 5 + index, name)),
        rated_on: rated ? day(2 - age) : '',
      });
    }
  };
  const units = projects.flatMap((project) => project.units).filter((unit) => unit.handover_status === 'handed over');
  for (const unit of units) {
    // A unit's own plan carries the same id as the unit, so the room that add passes is ignored
    // here.
    const ownPlan = () => plans.find((plan) => plan.id === unit.id);
    if (unit.id === 1001) {
      add(unit, ownPlan, inEveryStatus);
      add(
        unit,
        (room) => plans.find((plan) => plan.plan_type === 'common area' && plan.locations.some(({ name }) => name === room)),
        inCommonAreas,
      );
    } else add(unit, ownPlan, aFew);
  }
  return issues;
}
