import { randomInt, randomUUID } from 'node:crypto';
import type { Brand, Upload } from './frame';
import type { Participant } from './rewards';
import type { AccessLink } from './links';
import { sampleAccessItems, sampleSignOffs } from './data/accessItems';
import { sampleAppointments, sampleEotRequests, sampleSlots } from './data/appointments';
import { publicHolidays, sampleFacilityBookings } from './data/facilities';
import { sampleAccounts, sampleBills, samplePayments, type Bill, type BillingAccount, type Payment } from './data/billing';
import { sampleHousehold, type Housemate } from './data/household';
import { sampleSubmissions, type Submission } from './data/eforms';
import { sampleNotifications } from './data/inbox';
import { sampleIssues } from './data/issues';
import { sampleServices, type Service } from './data/marketplace';
import { samplePanics, type Panic } from './data/panics';
import { emergencyCall, sampleNominees, type EmergencyCall, type Nominee } from './data/medical';
import { samplePeople, samplePurchasers } from './data/people';
import { commonAreaPlans, unitPlan, type Plan } from './data/plans';
import { sampleProjects } from './data/projects';
import { sampleFavourites, sampleVisits, type Favourite, type Visit } from './data/visitors';

/**
 * All that one brand's stand-in server knows, in memory: it begins anew with each start. Tests read
 * and change it as they like, e.g. `server.world.user('owner').blocked = true`. Addresses that begin
 * with "/media/" are completed in the reply.
 */

export interface User {
  id: number;
  username: string;
  name: string;
  email: string;
  /** The mobile number, digits only; empty when there is none. */
  contact: string;
  ic_passport: string;
  /** Public: signed up without having bought anything. */
  role: 'Owner' | 'Resident' | 'Tenant' | 'Public';
  membership_no: string;
  avatar: string;
  blocked?: boolean;
  firstTime?: boolean;
  /** How the one-time code is sent: "otp" is by SMS. */
  submitType: 'email' | 'otp';
  /** What this sample user is good for. */
  purpose: string;
}

/** Somebody who bought a home and has no account yet. */
export interface Purchaser {
  id: number;
  ic_passport: string;
  name: string;
  email: string;
  /** Without the country's code. */
  contact: string;
  dial_code: string;
  /** Ids of the units. */
  units: number[];
}

export interface Profile {
  id: number;
  name: string;
  email: string;
  avatar: string;
  contact: string;
  ic_passport: string;
  membership_no: string;
  roles: [{ id: number; display_name: User['role'] }];
  client_id: number;
  ftl: 0 | 1;
}

export interface Unit {
  id: number;
  project_id: number;
  name: string;
  block: string;
  level: string;
  unit: string;
  lot_id: number;
  dlp_status: 0 | 1;
  /** Dates are "2025-03-09", or empty. */
  dlp_start_date: string;
  dlp_expiry_date: string;
  dlp_extend_date: string;
  dlp_post_end_date: string;
  owner_add_issue_dlp: 0 | 1;
  owner_add_issue_post_dlp: 0 | 1;
  clearance_letter: '0' | '1';
  clearance_letter_issuance_message: string;
  handover_status: 'handed over' | 'not handed over';
  layout: 'Type A' | 'Type B' | 'Type T';
  water_text: string;
  /** Usernames. */
  owners: string[];
  jointOwners: string[];
  representatives: string[];
  household: string[];
}

export interface Project {
  id: number;
  project_name: string;
  address: string;
  logo: string;
  modules: { id: number; name: string }[];
  units: Unit[];
}

export type IssueStatus =
  | 'Lodged'
  | 'New'
  | 'Pending Start'
  | 'Pending Access'
  | 'Not Me'
  | 'Reassign'
  | 'W.I.P'
  | 'Redo'
  | 'Completed'
  | 'Pending Owner Acceptance'
  | 'Close Internal'
  | 'Close External'
  | 'VOID'
  | 'Decline'
  | 'Rejected';

export interface Photo {
  id: number;
  image: string;
  thumb_image: string;
}

export interface Issue {
  id: number;
  reference: string;
  /** The unit in whose list it shows, also when its plan is a common area. */
  unit_id: number;
  plan_id: number;
  location_id: number;
  /** The `issue_id` of the defect matrix. */
  setting_id: number;
  /** As the app sent them. */
  pos_x: string;
  pos_y: string;
  remarks: string;
  status: IssueStatus;
  /** "09/03/2025" */
  created_at: string;
  due_by: string;
  /** Username. */
  creator: string;
  /** Photos before and after the rectification. */
  before: Photo[];
  after: Photo[];
  /** The day on which the owner rated it, as "2025-03-09"; empty before. */
  rated_on: string;
  /** The owner's rating. */
  answers?: { stars: number; remarks: string }[];
  /** Remarks that were added later. */
  information?: { remarks: string; photos: Photo[] }[];
}

export interface Appointment {
  id: number;
  unit_id: number;
  type: 'Handover' | 'Joint Inspection' | 'Rectification';
  /** "2025-03-09" */
  day: string;
  /** "09:30 AM" */
  from: string;
  to: string;
  status: 'Active' | 'Completed' | 'Cancelled';
  reason?: string;
  /** Ids of the issues that a rectification covers. */
  issues: number[];
  /** Who comes, as the booking said: "owner", "representative"… and the representative. */
  attendee?: { type: string; representative?: Representative };
}

/** Somebody who attends in an owner's place. */
export interface Representative {
  id: number;
  name: string;
  email: string;
  phone: string;
  ic_passport: string;
  /** Pictures. */
  ic_photo: string;
  letter: string;
}

/** A time at which appointments can be booked. */
export interface Slot {
  id: number;
  type: 'handover' | 'joint_inspection';
  day: string;
  /** "09:30:00" */
  start_time: string;
  /** Places, and how many of them are gone. */
  created: number;
  taken: number;
}

/** A contractor's request for an extension of time. */
export interface EotRequest {
  id: number;
  unit_id: number;
  status: 'Pending' | 'Accepted' | 'Rejected';
  reference_no: string;
  extend_start_date: string;
  extend_end_date: string;
  /** Cause: 1 to 4. */
  remark_type: string;
  remark_note: string;
  is_purchaser_representative: string;
  purchaser_representative_name: string;
  purchaser_representative_contact: string;
  developer_representative_name: string;
  group_name: string;
  /** The picture that the owner signed with, or why the request was refused. */
  signature?: string;
  reason?: string;
}

/** Items that an owner gave away for work in the unit, and each time that they changed hands. */
export interface AccessItems {
  unit_id: number;
  item_submitted: object[];
  item_transaction: object[];
}

/** Issues that an owner signed off together. */
export interface SignOff {
  id: number;
  unit_id: number;
  reference_no: string;
  submitted_on: string;
  accepted: number;
  rejected: number;
  /** As it was sent. */
  name: string;
  signed_at: string;
  signature: string;
}

/** A message for everybody who holds the unit. */
export interface Notification {
  id: number;
  unit_id: number;
  type: string;
  date_time: string;
  read_status: 0 | 1;
  title?: string;
  message?: string;
  issue_id?: number;
  /** Whose action it tells of. */
  by?: string;
  appointment_id?: number;
  invoice_number?: string;
  reference_number?: string;
}

/** The booking of a facility. */
export interface FacilityBooking {
  batch_number: number;
  unit_id: number;
  /** Id of the court or hall. */
  location: number;
  /** "2025-03-09" */
  day: string;
  /** "08:00 - 09:00" */
  slots: string[];
  status: string;
  /** Why it was rejected or cancelled. */
  remarks: string;
  created_at: string;
  user_name: string;
}

/** Somebody who will come to an event. */
export interface Registration {
  event_id: number;
  /** Of a signed-in user. */
  username?: string;
  uuid: string;
  user_type: 'USER' | 'VIP';
  qr_code: string;
  name: string;
  email: string;
  phone: string;
  claimed_at: string;
}

export interface World {
  brand: Brand;
  /** The developer firm whose app this is. */
  clientId: number;
  users: User[];
  purchasers: Purchaser[];
  projects: Project[];
  /** Plans of units (with the unit's id) and of common areas. */
  plans: Plan[];
  /** The newest is the last. */
  issues: Issue[];
  appointments: Appointment[];
  slots: Slot[];
  eotRequests: EotRequest[];
  accessItems: AccessItems[];
  signOffs: SignOff[];
  links: AccessLink[];
  visits: Visit[];
  facilityBookings: FacilityBooking[];
  bills: Bill[];
  /** The newest is the first. */
  payments: Payment[];
  /** How units pay, and what they have on their accounts. */
  accounts: BillingAccount[];
  /** Tenants and residents, as their owners entered them. */
  household: Housemate[];
  /** The visitors whom users keep for the next visit. */
  favourites: Favourite[];
  /** What neighbours offer on the marketplace. */
  services: Service[];
  /** The panic alerts of all units. */
  panics: Panic[];
  /** What people have written to the developer, and the names of those who ask to be called. */
  enquiries: string[];
  /** The newest is the first. */
  notifications: Notification[];
  registrations: Registration[];
  /** Forms that were handed in. The newest is the last. */
  submissions: Submission[];
  emergencyCall: EmergencyCall;
  /** Who gets a medical check-up. */
  nominees: Nominee[];
  /** Who takes part in the challenges. */
  participants: Participant[];
  /** Files that were sent and the replies of other services, by the path under which they are served. */
  files: Map<string, Upload>;
  /** Session tokens and whom they belong to. */
  sessions: Map<string, User>;
  /** Tokens that are answered with "Token has expired". */
  expired: Set<string>;
  /** The one-time code that was sent last, by username; to people without one by identity number or e-mail address. */
  codes: Map<string, string>;
  /** Those of them whose code was right: they may go on to an account. */
  proven: Set<string>;
  /** Members of the public who asked for a code: their e-mail addresses by name. */
  applicants: Map<string, string>;
  /** The passwords that were changed, by username; the others have the first one. */
  passwords: Map<string, string>;
  firstPassword: string;
  /** A code that signs in anyone, for a sign-in for which no code is sent. */
  pregeneratedCode: string;
  maintenance: boolean;
  /** Announcements may ask to be shown as the home screen's popup. */
  popups: boolean;
  user(username: string): User;
  /** By id or by name, as in "A-12-05". */
  unit(unit: number | string): Unit;
  project(id: number | string): Project;
  userOf(token: string | null): User | undefined;
  /** Begins a session and gives its token. */
  signIn(user: User): string;
  /** The record that the app keeps of its user; a sign-in adds the token to it. */
  profile(user: User): Profile;
  /** Ends all sessions of a user: the next call finds its token expired. */
  expire(username: string): void;
  plan(id: number | string): Plan;
  issue(id: number | string): Issue;
  /** Keeps a file and gives its path. */
  keep(upload: Upload): string;
  /** An id that nothing else has. */
  newId(): number;
  print(line: string): void;
}

/** What is missing is a mistake of the test that asks for it. */
function found<T>(value: T | undefined, name: number | string): T {
  if (value === undefined) throw new Error(`The sample data has no ${name}`);
  return value;
}

export const newCode = (digits = 4): string => String(randomInt(10 ** digits)).padStart(digits, '0');

export function createWorld(brand: Brand, print: (line: string) => void): World {
  let lastId = 90_000;
  const projects = sampleProjects(brand);
  const plans = projects.flatMap(({ id, units }) => [
    ...units.map(unitPlan),
    // The second development has terraced houses and no common area that could have defects.
    ...(id === 102 ? [] : commonAreaPlans(id)),
  ]);
  const byId = <T extends { id: number }>(list: T[], id: number | string) =>
    found(
      list.find((each) => String(each.id) === String(id)),
      id,
    );
  const world: World = {
    brand,
    clientId: brand === 'lumo' ? 3 : 12,
    users: samplePeople(brand),
    purchasers: samplePurchasers(brand),
    projects,
    plans,
    issues: sampleIssues(projects, plans),
    appointments: sampleAppointments(),
    slots: sampleSlots(),
    eotRequests: sampleEotRequests(),
    accessItems: sampleAccessItems(),
    signOffs: sampleSignOffs(),
    bills: sampleBills(),
    payments: samplePayments(),
    accounts: sampleAccounts(),
    household: sampleHousehold(samplePeople(brand)),
    links: [],
    visits: sampleVisits(),
    facilityBookings: sampleFacilityBookings(),
    favourites: sampleFavourites(),
    services: sampleServices(),
    panics: samplePanics(),
    enquiries: [],
    notifications: sampleNotifications(),
    registrations: [],
    submissions: sampleSubmissions(),
    emergencyCall: emergencyCall(),
    nominees: sampleNominees(),
    participants: [],
    files: new Map(publicHolidays()),
    sessions: new Map(),
    expired: new Set(),
    codes: new Map(),
    proven: new Set(),
    applicants: new Map(),
    passwords: new Map(),
    firstPassword: `Start${newCode()}`,
    pregeneratedCode: newCode(),
    maintenance: false,
    popups: true,
    user: (username) =>
      found(
        world.users.find((user) => user.username === username),
        username,
      ),
    unit: (unit) =>
      found(
        world.projects.flatMap((project) => project.units).find(({ id, name }) => String(id) === String(unit) || name === unit),
        unit,
      ),
    project: (id) => byId(world.projects, id),
    plan: (id) => byId(world.plans, id),
    issue: (id) => byId(world.issues, id),
    keep(upload) {
      const path = `/media/uploads/${world.newId()}.${upload.type.split('/')[1]}`;
      world.files.set(path, upload);
      return path;
    },
    userOf: (token) => (token ? world.sessions.get(token) : undefined),
    signIn(user) {
      const token = randomUUID();
      world.sessions.set(token, user);
      return token;
    },
    profile({ id, name, email, avatar, contact, ic_passport, membership_no, role, firstTime }) {
      const roles: Profile['roles'] = [{ id: { Owner: 4, Resident: 5, Tenant: 6, Public: 7 }[role], display_name: role }];
      const client_id = world.clientId;
      return { id, name, email, avatar, contact, ic_passport, membership_no, roles, client_id, ftl: firstTime ? 1 : 0 };
    },
    expire(username) {
      for (const [token, user] of world.sessions) if (user.username === username) world.expired.add(token);
    },
    newId: () => ++lastId,
    print,
  };
  return world;
}
