import { unitOf } from './access';
import { isDue } from './billing';
import { issueRecord } from './defects';
import { shownDay } from './data/accessItems';
import { day } from './data/dates';
import { banners, clientAnnouncements, projectAnnouncements } from './data/notices';
import type { Call, Endpoints } from './frame';
import type { Appointment, Representative, Unit, World } from './world';

/** What the home screen asks for. */

const references = (world: World, usernames: string[]) =>
  usernames.map((username) => {
    const { id, name, email, contact, ic_passport } = world.user(username);
    return { id, name, email, contact, ic_passport };
  });

/** Somebody who may attend in the owner's place, as the unit's information lists them. */
export function representativeRecord(world: World, username: string): Representative {
  const { id, name, email, contact: phone, ic_passport } = world.user(username);
  const documents = { ic_photo: '/media/documents/identity.png', letter: '/media/documents/letter.png' };
  return { id, name, email, phone, ic_passport, ...documents };
}

/** The unit as the app gets it: people in place of usernames. */
function unitEntry(world: World, unit: Unit) {
  const [purchaser] = references(world, unit.owners);
  return {
    ...unit,
    pending_EOT_forms: world.eotRequests
      .filter(({ unit_id }) => unit_id === unit.id)
      .map((request) => ({ ...request, purchaser_name: purchaser?.name, purchaser_contact: purchaser?.contact })),
    unit_owner: references(world, unit.owners),
    joint_unit_owner: references(world, unit.jointOwners),
    representative: references(world, unit.representatives),
    owners: undefined,
    jointOwners: undefined,
    representatives: undefined,
    household: undefined,
  };
}

/** The projects in which the user holds a unit in one of the given ways, with those units. */
function projectList({ world, user }: Call, ...ways: ('owners' | 'jointOwners' | 'representatives' | 'household')[]) {
  return world.projects
    .map(({ id, project_name, logo, units }) => ({
      id,
      project_name,
      logo,
      logo_thumbnail: logo,
      unit: units.filter((unit) => ways.some((way) => unit[way].includes(user.username))).map((unit) => unitEntry(world, unit)),
    }))
    .filter(({ unit }) => unit.length);
}

function appointmentRecord(world: World, { id, type, day: date, from, to, status, reason, issues, unit_id }: Appointment) {
  const unit = world.unit(unit_id);
  return {
    id,
    appointment_type: type,
    status,
    reason: reason ?? '',
    start_date: shownDay(date),
    start_time: from,
    end_time: to,
    unit_no: unit.name,
    primary_buyer: references(world, unit.owners),
    joint_buyer: references(world, unit.jointOwners),
    issues: world.issues.filter((issue) => issues.includes(issue.id)).map((issue) => issueRecord(world, issue)),
  };
}

const documentRecord = (name: string) => ({
  name,
  file: '/media/documents/sample.pdf',
  datetime: `${shownDay(day(-92))}, 10:00 AM`,
});

export const home: Endpoints = {
  open: {
    '/clientAnnouncement': ({ brand, fields, world }) => {
      const project = world.projects.find(({ id }) => String(id) === String(fields.project_id));
      return {
        client_announcement: clientAnnouncements(brand).map((each) => (world.popups ? each : { ...each, popup: '0' })),
        project_announcement: project ? projectAnnouncements(project.project_name) : [],
      };
    },
    '/banner': () => banners,
  },

  session: {
    '/owner/project/listProject': (call) => projectList(call, 'owners', 'jointOwners', 'representatives'),
    '/owner/eusers/listProject': (call) => projectList(call, 'household'),

    '/owner/plan/getIssueUpdateAppointmentInfo': (call) => {
      const { world } = call;
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const issues = world.issues.filter(({ unit_id }) => unit_id === unit.id);
      const count = (status: string) => issues.filter((issue) => issue.status === status).length;
      const invoices = world.bills.filter((bill) => bill.unit_id === unit.id && bill.kind === 'invoice' && isDue(bill));
      return {
        appointment: world.appointments
          .filter(({ unit_id }) => unit_id === unit.id)
          .map((appointment) => appointmentRecord(world, appointment)),
        issue_update: issues
          .filter(({ status }) => status !== 'Lodged')
          .slice(0, 5)
          .map((issue) => ({ ...issueRecord(world, issue), issue_reference: issue.reference })),
        pa_count: count('Pending Access'),
        poa_count: count('Pending Owner Acceptance'),
        access_item_message: 'Submit your key for rectification to begin.',
        access_item_terms_and_condition:
          '<p>Keys and access cards are kept at the management office and returned on the day the work is done.</p>',
        invoice_count: invoices.length,
        invoice_due_date: invoices.map(({ due_date }) => due_date).sort()[0] ?? '',
      };
    },

    '/owner/plan/getUnitInfo': (call) => {
      const { world } = call;
      const unit = unitOf(call, call.fields.drawing_plan_id);
      const plan = world.plan(unit.id);
      const entry = unitEntry(world, unit);
      const handedOver = unit.handover_status === 'handed over';
      return {
        ...entry,
        representative: unit.representatives.map((username) => representativeRecord(world, username)),
        phase: 'Phase 1',
        image: plan.image,
        thumb_image: plan.image,
        width: plan.width,
        height: plan.height,
        layout_type: plan.name,
        spa_date: day(-1100),
        vp_date: unit.dlp_start_date,
        handover_document: handedOver ? '/media/documents/sample.pdf' : '',
        owner_document_project: [documentRecord('House Rules'), documentRecord('Fit-Out Guide')],
        owner_document_phase: [documentRecord('Floor Plan')],
        owner_document_unit: handedOver ? [documentRecord('Vacant Possession Letter'), documentRecord('Warranty Card')] : [],
      };
    },
  },
};
