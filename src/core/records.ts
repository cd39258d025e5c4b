import type { RouteName } from './navigation/routeTable';
import { readDate } from './helpers/dates';

/**
 * The records that several subsystems share, as the server sends them or as the phone keeps them.
 * Servers send ids and numbers now as numbers, now as text: compare ids with `sameId`, read numbers
 * with `Number`. Every member that a reply may leave out is optional here.
 */

export type Id = string | number;

/** Ids are equal when their texts are: the number 12 and the text "12" name one thing. */
export function sameId(a: Id | null | undefined, b: Id | null | undefined): boolean {
  return a != null && b != null && String(a) === String(b);
}

/** A list of a reply; whatever else stands in its place, such as a text, counts as an empty one. */
export const asList = <T>(value: T[] | string | null | undefined): T[] => (Array.isArray(value) ? value : []);

/**
 * What the server's lists have now of a record that it refused to change or to end: somebody else may have done so. 'gone'
 * when all of them have come without it, and nothing when one is missing: whoever is refused everything has lost nothing.
 */
export function findAgain<T>(isIt: (record: T) => boolean, ...lists: (T[] | undefined)[]): T | 'gone' | undefined {
  const found = lists.flatMap(asList).find(isIt);
  return found ?? (lists.every(Array.isArray) ? 'gone' : undefined);
}

/** What came to a list since it held these ids: something new whose answer was lost is among it, if it has arrived. */
export const cameSince = <T extends { id?: Id }>(known: Id[], now: T[]): T[] =>
  now.filter((one) => !known.some((id) => sameId(id, one.id)));

export const idsOf = (records: { id?: Id }[] | undefined): Id[] => asList(records).flatMap(({ id }) => id ?? []);

/** What a tile or a row of the side menu stands for: that of the chosen unit, and that of the client. What they are called may change. */
export type TileKey =
  | 'inbox'
  | 'notices'
  | 'property'
  | 'appointment'
  | 'addIssue'
  | 'issues'
  | 'accessItem'
  | 'visitors'
  | 'users'
  | 'facilities'
  | 'billings'
  | 'intercom'
  | 'eForm'
  | 'progress'
  | 'medicalCall'
  | 'medicalCheckUp'
  | 'medical'
  | 'smartHome'
  | 'thirdParty'
  | ClientModule;

/** The client's own modules, by the names that the server gives them. */
export type ClientModule = 'banner' | 'whats-new' | 'project-marketing' | 'retail' | 'facility' | 'third-party-services';

/** One tile of the home grid or one row of the side menu. Icons are names of the icon table. */
export interface HomeTile {
  id: number;
  key: TileKey;
  name: string;
  name_sidemenu?: string;
  icon: string;
  icon_sidemenu: string;
  /** Empty where a tap does something else. */
  screen: RouteName | '';
  status?: string;
}

/** The signed-in user, as the sign-in reply carries it; kept whole under `PROFILE`. */
export interface UserProfile {
  token?: string;
  id?: Id;
  name?: string;
  email?: string;
  avatar?: string;
  contact?: string;
  ic_passport?: string;
  roles?: { id: Id; display_name: string }[];
  membership_no?: string;
  client_id?: Id;
  ftl?: Id;
}

export interface AppUpdateInfo {
  last_app_update_version_owner?: string;
  last_app_update_description_owner?: string;
  last_critical_app_update_version_owner?: string;
  last_critical_app_update_description_owner?: string;
}

export interface EotRequest {
  id?: Id;
  status?: string;
  reference_no?: string;
  /** "2024-01-05" */
  extend_start_date?: string;
  extend_end_date?: string;
  /** 0 when the purchaser deals with it, and not a representative. */
  is_purchaser_representative?: Id;
  purchaser_name?: string;
  purchaser_contact?: string;
  purchaser_representative_name?: string;
  purchaser_representative_contact?: string;
  developer_representative_name?: string;
  /** The contractor. */
  group_name?: string;
  /** The cause, by its number. */
  remark_type?: Id;
  remark_note?: string;
}

export interface UnitEntry {
  id?: Id;
  name?: string;
  block?: Id;
  level?: Id;
  unit?: Id;
  lot_id?: Id;
  dlp_status?: Id;
  dlp_start_date?: string;
  dlp_expiry_date?: string;
  // These are `null` where nothing of the kind was agreed.
  dlp_extend_date?: string | null;
  dlp_post_end_date?: string | null;
  owner_add_issue_dlp?: Id | null;
  owner_add_issue_post_dlp?: Id | null;
  clearance_letter?: Id;
  clearance_letter_issuance_message?: string;
  /** "handed over" or another text, such as "not handed over". */
  handover_status?: string;
  water_text?: string;
  pending_EOT_forms?: EotRequest[];
  representative?: UnitPerson[];
  joint_unit_owner?: UnitPerson[];
  unit_owner?: UnitPerson[];
}

export interface ProjectEntry {
  id?: Id;
  project_name?: string;
  logo?: string;
  logo_thumbnail?: string;
  unit?: UnitEntry[];
}

export interface AppointmentRecord {
  id?: Id;
  /** "Handover", "Joint Inspection" or "Rectification" */
  appointment_type?: string;
  status?: string;
  /** Why it was cancelled. */
  reason?: string;
  /** "05 Jan 2024" */
  start_date?: string;
  /** "09:30 AM" */
  start_time?: string;
  end_time?: string;
  unit_no?: string;
  primary_buyer?: UnitPerson[];
  joint_buyer?: UnitPerson[];
  issues?: unknown[];
}

export interface DashboardInfo {
  appointment?: AppointmentRecord[];
  issue_update?: IssueRecord[];
  pa_count?: Id;
  poa_count?: Id;
  access_item_message?: string;
  access_item_terms_and_condition?: string;
  invoice_count?: Id;
  invoice_due_date?: string;
}

export interface UnitPerson {
  id?: Id;
  name?: string;
  email?: string;
  contact?: string;
  ic_passport?: string;
}

export interface UnitDocument {
  name?: string;
  /** The address of a PDF file. */
  file?: string;
  datetime?: string;
}

/** What the server knows of one unit: its people, dates and documents. */
export interface UnitInfo {
  unit_owner?: UnitPerson[];
  joint_unit_owner?: UnitPerson[];
  representative?: UnitRepresentative[];
  handover_status?: string;
  clearance_letter?: Id;
  /** The layout picture and a small copy of it. */
  image?: string;
  thumb_image?: string;
  layout_type?: string;
  /** The layout type as the property details show it. */
  layout?: string;
  spa_date?: string;
  vp_date?: string | { date?: string };
  dlp_start_date?: string;
  dlp_expiry_date?: string;
  /** The address of a PDF file. */
  handover_document?: string;
  owner_document_project?: UnitDocument[];
  owner_document_phase?: UnitDocument[];
  owner_document_unit?: UnitDocument[];
}

/** Somebody who may come to the handover in the owner's place. */
export interface UnitRepresentative extends Omit<UnitPerson, 'contact'> {
  phone?: string;
  ic_photo?: string;
  letter?: string;
}

/** Keys, cards and the like that were given away for work in the unit, and each time that they changed hands. */
export interface AccessItemInfo {
  item_submitted?: SubmittedItemRecord[];
  item_transaction?: AccessItemTransaction[];
}

export interface SubmittedItemRecord {
  /** Who holds it: "handler", "manager"… */
  possessor?: string;
  name?: string;
  code?: string;
}

export interface AccessItemTransaction {
  /** "Rectification Appointment", "Return", or a text for items that were submitted. */
  status?: string;
  code?: string;
  /** "2024-03-05 14:30:00" */
  created_at?: string;
  owner_name?: string;
  items?: { name?: string; quantity?: Id }[];
  possession?: string;
  remarks?: string;
  /** Addresses of pictures, and who signed when. */
  signature_submit?: string;
  name_submit?: string;
  signature_submit_datetime?: string;
  signature_receive?: string;
  name_receive?: string;
  signature_receive_datetime?: string;
  // Of an appointment
  appointment_id?: Id;
  /** "05 Jan 2024" */
  appointment_date?: string;
  /** "9:30 AM" */
  appointment_time?: string;
  Issues?: { id: Id; reference?: string }[];
}

export interface PhotoRecord {
  id?: Id;
  image?: string;
  thumb_image?: string;
}

/** One defect, from the server's list or made from a queued row. */
export interface IssueRecord {
  id?: Id;
  issue_reference_id?: Id;
  issue_reference?: string;
  reference?: string;
  temp_reference?: string;
  status_external?: string;
  status_internal?: string;
  status_ex_color?: string;
  status_in_color?: string;
  status_id?: Id;
  /** `offlineStatus` on issues that wait on the phone, or whose edit does. */
  offline_status?: string;
  /** "DD/MM/YYYY" */
  created_at?: string;
  due_by?: string;
  location_id?: Id;
  location_name?: string;
  category?: string;
  category_id?: Id;
  type?: string;
  type_id?: Id;
  issue?: string;
  issue_id?: Id;
  join_id?: Id;
  remarks?: string;
  /** The creator; the server spells it so. */
  creted_by?: { name?: string; email?: string };
  /** Among the dashboard's news one address. */
  image?: string | unknown[];
  thumb_image?: unknown[];
  /** Photos before and after rectification. */
  first?: PhotoRecord[];
  last?: PhotoRecord[];
  /** How many photos this phone has added since the server sent this record. */
  photos_added?: number;
  rating?: { question_submitted_date?: string };
  /** "unit" for an issue on a unit's plan, another text for a common area. */
  plan_type?: string;
  plan_id?: Id;
  plan_name?: string;
  plan_block?: string;
  plan_level?: string;
  plan_unit?: string;
  plan_width?: Id;
  plan_height?: Id;
  plan_image?: string;
  plan_image_thumb?: string;
  /** The pin, in pixels of the plan picture. */
  pos_x?: Id;
  pos_y?: Id;
}

export interface PlanPoint {
  x?: Id;
  y?: Id;
}

/** A room or area of a plan. */
export interface PlanLocation {
  id?: Id;
  reference?: string;
  name?: string;
  pos_x?: Id;
  pos_y?: Id;
  points?: PlanPoint[];
  issue?: { id: Id }[];
  total_issues?: Id;
  status?: { name?: string };
}

export interface UnitPlan {
  width?: Id;
  height?: Id;
  image?: string;
  location?: PlanLocation[];
}

export interface DrillDownLink {
  id?: Id;
  pos_x?: Id;
  pos_y?: Id;
  link_plan_id?: Id;
}

export interface CommonAreaPlan extends UnitPlan {
  id?: Id;
  name?: string;
  /** "1" marks the plan that opens first. */
  default?: Id;
  drill?: DrillDownLink[];
}

export interface CommonAreaPlans {
  common_area_with_drill?: CommonAreaPlan[];
  common_area_without_drill?: CommonAreaPlan[];
}

/** The settings tree of a location or a project: categories, their types, their issues. */
export interface DefectMatrix {
  category?: MatrixCategory[];
}
export interface MatrixCategory {
  cat_id?: Id;
  cat_name?: string;
  type?: MatrixType[];
}
export interface MatrixType {
  type_id?: Id;
  type_name?: string;
  issue?: MatrixIssue[];
}
export interface MatrixIssue {
  issue_id?: Id;
  issue_name?: string;
  group_id?: Id;
}

/** The id that the server knows an issue by. */
export const serverId = ({ issue_reference_id, id }: Partial<IssueRecord>): Id => issue_reference_id || (id ?? '');

/** What the lists call an issue that is queued, or an edit of which is. */
export const offlineStatus = 'New *Offline';
export const waitsOnPhone = ({ offline_status }: Partial<IssueRecord>): boolean => offline_status === offlineStatus;

/** For orders by the day on which issues were lodged. */
export const createdTime = ({ created_at }: IssueRecord) => readDate(created_at, 'DD/MM/YYYY')?.getTime() ?? 0;

/** Issues of one day keep their order. */
export function newestFirst(issues: IssueRecord[]): IssueRecord[] {
  // Many share a day: each is read once.
  const times = new Map<string | undefined, number>();
  for (const issue of issues) if (!times.has(issue.created_at)) times.set(issue.created_at, createdTime(issue));
  return issues.slice().sort((a, b) => (times.get(b.created_at) ?? 0) - (times.get(a.created_at) ?? 0));
}

/** The data part of a push message: every value is a text. */
export interface PushPayload {
  type?: string;
  project_id?: string;
  plan_id?: string;
  issue_id?: string;
  appointment_id?: string;
  protocol?: string;
  uuid?: string;
  caller_name?: string;
  session_id?: string;
  drawing_plan_id?: string;
  intercom_id?: string;
  /** Set once the home screen has selected the message's unit. */
  used?: string;
}

/** One announcement, community notice or event. */
export interface NoticeRecord {
  /** It counts within its list. */
  id?: Id;
  /** The app's own note: the project in whose list it stands. The developer's have none. */
  of_project?: Id;
  title?: string;
  /** Its publisher. */
  name?: string;
  /** Picture address; may be empty. */
  cover?: string;
  /** HTML */
  description?: string;
  /** The day of publication, and the moment at which it ends. */
  date?: string;
  end_date?: string;
  /** "news" or "events" */
  category?: string;
  /** "Active" while it is live. */
  status?: string;
  /** 1: only for signed-in users. */
  for_member?: Id;
  /** Tags of the brands that it is meant for. */
  type?: string[];
  /** The hours of an announcement. */
  time?: string;
  /** First and last day of an event, as "2024-05-01". */
  event_date?: string;
  event_end_date?: string;
  /** "10:00 AM" */
  event_time?: string;
  venue?: string;
  /** What an event gives to whoever checks in, as HTML, and another gift for VIP guests. */
  description_reward?: string;
  vip_description_reward?: string;
  vip_image_reward?: string;
  /** "1": the home screen may show it as its popup. */
  popup?: Id;
  popup_button?: string;
}

/** The reply of the announcement request. */
export interface ClientAnnouncementData {
  client_announcement?: NoticeRecord[];
  project_announcement?: NoticeRecord[];
}

/** A challenge: steps that end in a voucher. */
export interface RewardRecord {
  id?: Id;
  title?: string;
  description?: string;
  cover?: string;
  /** "2024-05-01", with or without a time. */
  start_date?: string;
  end_date?: string;
  for_member?: Id;
  popup?: Id;
  /** The page with its terms. */
  tnc_path?: string;
  /** HTML texts: what there is to win, and how it is used, by the number of the step. */
  reward_detail?: string;
  how_to_claim?: Record<string, string>;
  reward_task?: RewardTask[];
}

/** The reply of the request for the challenges: the developer's, and those of the chosen project. */
export interface RewardsData {
  rewards?: RewardRecord[];
  project_rewards?: RewardRecord[];
}

/** One step of a challenge. */
export interface RewardTask {
  /** Its place, from 1 on. */
  id?: Id;
  task_name?: string;
  task_description?: string;
  /** "code", "survey_url", "web_game", "embedded_game" or "claim" */
  reward_type?: string;
  /** The text of the code, the address of the page, or the key of the game; "code" shows a voucher as text. */
  task_url?: string;
  /** The score that passes a game. */
  task_score?: Id;
}

export interface RetailPromotion {
  id?: Id;
  /** The outlet that offers it. */
  retail_id?: Id;
  promo_image?: string;
  promo_title?: string;
  /** HTML */
  promo_desc?: string;
  promo_start?: string;
  promo_end?: string;
  created_at?: string;
}

/** A shop or restaurant with its promotions. */
export interface RetailOutlet {
  id?: Id;
  name?: string;
  code?: string;
  logo?: string;
  /** The opening hours, as they are shown. */
  start?: string;
  end?: string;
  address?: string;
  email?: string;
  contact?: string;
  /** A picture that shows where it lies. */
  map?: string;
  promotion_details?: RetailPromotion[];
}
