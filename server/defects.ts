/*
 * Answers the app's requests about plans and issues: it hands out plans with the issues lodged on
 * them and the settings to choose from, and carries an issue through lodging, editing, deletion
 * and rating. As a rule a handler looks up its plan, unit, project or issue through the access
 * helpers, checks the form, and then writes to `world.issues`, whose members are changed in place.
 * Adding and editing share the same field and photo checks, and a failed check throws a `Refusal`.
 */
import { holds, issueOf, planOf, projectOf, unitOf } from './access';
import { day, daysFromNow, slashedDay } from './data/dates';
import { matrix, matrixOf, settings } from './data/matrix';
import type { Plan } from './data/plans';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';
import type { Issue, IssueStatus, Photo, World } from './world';

/** Plans, the defect matrix, and lodging, editing and deleting issues. */

const colours: Record<IssueStatus, string> = {
  Lodged: '#3962FF',
  New: '#F99100',
  'Pending Start': '#BD5607',
  'Pending Access': '#F14915',
  'Not Me': '#1C9DFF',
  Reassign: '#7F7F7F',
  'W.I.P': '#FCB739',
  Redo: '#FF4A93',
  Completed: '#DF00D0',
  'Close Internal': '#58BA63',
  'Pending Owner Acceptance': '#EF7215',
  'Close External': '#58BA63',
  VOID: '#EFC089',
  Rejected: '#FF3939',
  Decline: '#FF4A93',
};
/**
 * The position in this list, counted from 1, is the number the app gets as `status_id`: 'Lodged'
 * is 1, 'Close Internal' is 10. Object keys like these keep their written order, so a status put
 * in the middle of `colours` would renumber those after it.
 */
const statuses = Object.keys(colours);

/** The issue as the app gets it. */
export function issueRecord(world: World, issue: Issue) {
  const plan = world.plan(issue.plan_id);
  // Looks up a unit only for a plan of type 'unit', whose id is the unit's id too. For another
  // plan the record falls back to the plan's name and to empty block, level and unit.
  const unit = plan.plan_type === 'unit' ? world.unit(plan.id) : undefined;
  const location = plan.locations.find(({ id }) => id === issue.location_id);
  const { id, name, email, contact } = world.user(issue.creator);
  return {
    id: issue.id,
    reference: issue.reference,
    temp_reference: '',
    status_id: statuses.indexOf(issue.status) + 1,
    status_external: issue.status,
    status_internal: issue.status,
    status_ex_color: colours[issue.status],
    status_in_color: colours[issue.status],
    created_at: issue.created_at,
    due_by: issue.due_by,
    location_id: issue.location_id,
    location_name: location?.name,
    ...settings.get(String(issue.setting_id)),
    join_id: '',
    remarks: issue.remarks,
    creted_by: { id, name, email, contact },
    image: issue.before.map(({ image }) => image),
    thumb_image: issue.before.map(({ thumb_image }) => thumb_image),
    first: issue.before,
    last: issue.after,
    rating: issue.status.startsWith('Close') ? { question_submitted_date: issue.rated_on } : null,
    plan_type: plan.plan_type,
    plan_id: plan.id,
    plan_name: unit?.name ?? plan.name,
    plan_block: unit?.block ?? '',
    plan_level: unit?.level ?? '',
    plan_unit: unit?.unit ?? '',
    plan_width: plan.width,
    plan_height: plan.height,
    plan_image: plan.image,
    plan_image_thumb: plan.image,
    pos_x: issue.pos_x,
    pos_y: issue.pos_y,
  };
}

function planRecord(world: World, plan: Plan) {
  const { locations, plan_type: _type, project_id: _project, ...rest } = plan;
  return {
    ...rest,
    location: locations.map((location) => {
      // Matches on the location's id alone, without the plan, so ids of locations must be unique
      // across plans.
      const issue = world.issues
        .filter(({ location_id }) => location_id === location.id)
        .map(({ id, pos_x, pos_y, status }) => ({ id, join_id: '', pos_x, pos_y, status }));
      // Issues count here whatever their status: two give `total_issues` 2 and 'Defect', an empty
      // list gives 0 and 'No defect'.
      return { ...location, issue, total_issues: issue.length, status: { name: issue.length ? 'Defect' : 'No defect' } };
    }),
  };
}

/**
 * Goes by the first bytes of the content, not by a file name: JPEG files begin with FF D8 FF, and
 * PNG files carry the letters PNG from their second byte. Content that is empty or too short
 * matches neither.
 */
export const isPicture = ({ content }: Upload) =>
  content.subarray(0, 3).equals(Buffer.from([0xff, 0xd8, 0xff])) || content.subarray(1, 4).toString() === 'PNG';

/** Keeps the photos of a form and gives their records. */
function photos({ world }: Call, uploads: unknown): Photo[] {
  return ((uploads ?? []) as (Upload | string)[]).map((upload) => {
    if (typeof upload === 'string' || !isPicture(upload)) throw new Refusal('The image must be a picture file.');
    const image = world.keep(upload);
    return { id: world.newId(), image, thumb_image: image };
  });
}

/** The members that an issue takes from a form, checked. Those that may be left out keep their value. */
function issueFields(call: Call, before?: Issue) {
  const { fields } = call;
  const plan = planOf(call, fields.plan_id ?? before?.plan_id);
  // Searches only the chosen plan, so a location of another plan is refused. An edit that changes
  // the plan has to send a fitting location too, since the old one is looked up in the new plan.
  const location = plan.locations.find(({ id }) => String(id) === String(fields.location_id ?? before?.location_id));
  if (!location) throw new Refusal('Location not found.');
  // Unlike plan and location, the setting has no fallback to `before`: an edit must send it again,
  // as it must the position.
  const setting = settings.get(String(fields.issue_setting_id));
  if (!setting) throw new Refusal('The issue setting is invalid.');
  // `Number('')` and `Number(null)` are 0, so empty text is ruled out first and a missing value is
  // turned into NaN: '12.5' passes, '', null and 'abc' do not.
  const isNumber = (text: unknown) => text !== '' && Number.isFinite(Number(text ?? NaN));
  if (!isNumber(fields.position_x) || !isNumber(fields.position_y)) throw new Refusal('The position is invalid.');
  return {
    plan_id: plan.id,
    location_id: location.id,
    setting_id: setting.issue_id,
    pos_x: String(fields.position_x),
    pos_y: String(fields.position_y),
    remarks: String(fields.comment ?? ''),
  };
}

const lists = {
  priority: [
    { id: 1, name: 'Normal' },
    { id: 2, name: 'Urgent' },
  ],
  contractor: [],
  new_issue_status: [],
  start_work_status: [],
  sub_contractor: [],
  location_status: [],
  not_me: '',
};

export const defects: Endpoints = {
  session: {
    '/owner/plan/getLocationByUnit': (call) => {
      const unit = unitOf(call, call.fields.drawing_plan_id);
      return [planRecord(call.world, call.world.plan(unit.id))];
    },

    '/owner/plan/getCommonArea': (call) => {
      const project = projectOf(call, call.fields.project_id);
      const plans = call.world.plans
        .filter(({ project_id, plan_type }) => project_id === project.id && plan_type === 'common area')
        .map((plan) => planRecord(call.world, plan));
      return {
        common_area_with_drill: plans.filter(({ drill }) => drill?.length),
        common_area_without_drill: plans.filter(({ drill }) => !drill?.length),
      };
    },

    '/issue/getGeneralSetting': (call) => {
      projectOf(call, call.fields.project_id);
      return { ...lists, category: matrix };
    },

    '/issue/getGeneralSettingByLocation': (call) => {
      const project = projectOf(call, call.fields.project_id);
      const location = call.world.plans
        .filter(({ project_id }) => project_id === project.id)
        .flatMap(({ locations }) => locations)
        .find(({ id }) => String(id) === String(call.fields.location_id));
      if (!location) throw new Refusal('Location not found.');
      return { category: matrixOf(location) };
    },

    '/issue/getGeneralSettingByUnit': (call) => {
      projectOf(call, call.fields.project_id);
      const locations = (call.fields.drawing_plan_id as unknown[]).flatMap((id) => planOf(call, id).locations);
      const kinds = [...new Set(locations.map(({ kind }) => kind))];
      return {
        ...lists,
        defect_matrix: kinds.map((kind) => {
          // One entry for each kind: locations 1 and 3 of one kind and 2 of another give the id
          // lists [1, 3] and [2]. The first location stands for all of its kind when the matrix is
          // fetched.
          const alike = locations.filter((location) => location.kind === kind);
          return { location_id: alike.map(({ id }) => id), category: alike[0] && matrixOf(alike[0]) };
        }),
      };
    },

    '/owner/issue/addIssue': (call) => {
      const { world, user } = call;
      const id = world.newId();
      const values = issueFields(call);
      const plan = world.plan(values.plan_id);
      const own = world.project(plan.project_id).units.filter((unit) => holds(call, unit));
      // On a unit's plan the issue belongs to that unit; on another plan it goes to the first unit
      // of the project that passes `holds`, or to 0 if there is none.
      const unit_id = plan.plan_type === 'unit' ? plan.id : own[0]?.id;
      // Built in full before the push below, so a picture refused by `photos` leaves no half-made
      // issue in the list.
      const issue: Issue = {
        id,
        reference: `${plan.project_id}-${id}`,
        unit_id: unit_id ?? 0,
        ...values,
        status: 'Lodged',
        created_at: slashedDay(new Date()),
        due_by: slashedDay(daysFromNow(30)),
        creator: user.username,
        before: photos(call, call.fields.image),
        after: [],
        rated_on: '',
      };
      world.issues.push(issue);
      call.say('Our team looks at new issues every working day and will update you within 3 working days.');
      return { issue_id: id, issue_reference: issue.reference };
    },

    '/owner/issue/updateIssue': (call) => {
      const issue = issueOf(call, call.fields.issue_id);
      if (issue.status !== 'Lodged') throw new Refusal('This issue is being worked on and can no longer be edited.');
      const values = issueFields(call, issue);
      const removed = ((call.fields.remove ?? []) as unknown[]).map(String);
      // The form sends new photos as `image`, the upload of the queue as `new`.
      const added = photos(call, call.fields.image ?? call.fields.new);
      // Changed only after the checks have passed. With photos 5 and 6, `remove` ['5'] and a new
      // photo 9, `before` becomes 6, 9.
      Object.assign(issue, values, {
        before: [...issue.before.filter(({ id }) => !removed.includes(String(id))), ...added],
      });
      return { issue_id: issue.id };
    },

    '/owner/issue/addInfo': (call) => {
      const issue = issueOf(call, call.fields.issue_id);
      (issue.information ??= []).push({
        remarks: String(call.fields.remarks ?? ''),
        photos: photos(call, call.fields.image),
      });
      return { issue_id: issue.id };
    },

    '/owner/issue/deleteIssue': (call) => {
      const issue = issueOf(call, call.fields.issue_id);
      if (!['Lodged', 'Pending Access'].includes(issue.status)) throw new Refusal('This issue can no longer be deleted.');
      if (!call.fields.remarks) throw new Refusal('The remarks field is required.');
      // Needs the very object from the list: for a copy `indexOf` would give -1, and `splice`
      // would then remove the last issue.
      call.world.issues.splice(call.world.issues.indexOf(issue), 1);
      return {};
    },

    '/owner/issue/submitRating': (call) => {
      const issue = issueOf(call, call.fields.issue_id);
      // `rated_on` is empty until a rating is stored, so it also bars a second one.
      if (issue.status !== 'Close Internal' || issue.rated_on) throw new Refusal('This issue cannot be rated.');
      const answers = [1, 2, 3].map((each) => ({
        stars: Number(call.fields[`question${each}`]),
        remarks: String(call.fields[`remark_q${each}`]),
      }));
      // A missing or unreadable answer becomes NaN and a zero stays 0; both are falsy and are
      // refused.
      if (answers.some(({ stars }) => !stars)) throw new Refusal('Please answer all questions.');
      Object.assign(issue, { rated_on: day(0), answers });
      return {};
    },

    '/debug/defect_matrix': () => ({}),
  },
};
