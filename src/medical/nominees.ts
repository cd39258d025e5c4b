import { Global } from '@/core/Global';
import { formatDate, readDate } from '@/core/helpers/dates';
import { samePhone } from '@/core/helpers/phoneNumbers';
import { sameEmail, sameWords, toLowerCase } from '@/core/helpers/text';
import { asList, type Id } from '@/core/records';
import { callServer, type CallingScreen, type Outcome, type ServerCall } from '@/core/server/call';
import { readPlain, storeData } from '@/core/storage/store';
import type { UnitFacts } from '@/core/unit/chosen';

/** Who gets the yearly check-up, year by year. */

export interface NomineeRecord {
  id?: Id;
  /** "Available", "Pending", "submitted" or another text. */
  status?: string;
  name?: string;
  ic_number?: string;
  contact?: string;
  email?: string;
  /** The voucher, as its code holds it. */
  uuid?: string;
  qr_status?: string;
  submit_at?: string;
}

/** A year in which nominees can be registered, both days included. */
interface NomineeYear {
  start_date?: string;
  end_date?: string;
  nominees?: NomineeRecord[];
}

export interface NomineeReply {
  config?: { tnc?: string; max_nominees?: Id };
  medical_nominee?: Record<string, NomineeYear>;
}

/** A year as its card shows it. */
export interface YearItem {
  /** "Year 1" */
  title: string;
  start_date: string;
  end_date: string;
  /** Nominees can be added today. */
  isActiveYear: boolean;
  /** In their places. Of those that are missing here only the server knows whether they are free. */
  nominees: (NomineeRecord | undefined)[];
}

const shown = 'D MMM YYYY';

/** A day of the server as the pages show it. */
export function shownDay(text?: string): string {
  const date = readDate(text);
  return date ? formatDate(date, shown) : (text ?? '');
}

/** The years of a reply. Each follows its own dates; before there is a first year nobody can be added. */
export function getYearItems(years: NonNullable<NomineeReply['medical_nominee']>, today = new Date()): YearItem[] {
  const day = (text?: string) => {
    const date = readDate(text);
    return date && formatDate(date, 'YYYY-MM-DD');
  };
  const now = formatDate(today, 'YYYY-MM-DD');
  return [1, 2, 3].flatMap((number) => {
    const year = years[`year_${number}`];
    if (!year) return [];
    const [first, last] = [day(year.start_date), day(year.end_date)];
    return {
      title: `Year ${number}`,
      start_date: year.start_date ?? '',
      end_date: year.end_date ?? '',
      isActiveYear: !!years.year_1 && !!first && !!last && first <= now && now <= last,
      nominees: asList(year.nominees),
    };
  });
}

/** Asks for the nominees of a unit. */
export const requestNominees = (
  screen: CallingScreen,
  { UNIT_ID: drawing_plan_id, PROJECT_ID: project_id }: UnitFacts,
  how?: Pick<ServerCall, 'policy'>,
): Promise<Outcome<NomineeReply>> =>
  callServer<NomineeReply>({
    path: Global.VIEW_MEDICAL_LIST,
    fields: { project_id, drawing_plan_id },
    rules: { userNotFound: 'alert' },
    report: { os: Global.OS, drawing_plan_id },
    screen,
    ...how,
  });

/** Whether two are the same person: by the identity number, however its blanks and dashes are written. */
function isSame(one: NomineeRecord, other?: NomineeRecord): boolean {
  const number = (of?: NomineeRecord) => toLowerCase(of?.ic_number).replace(/[\s-]/g, '');
  return !!number(one) && number(one) === number(other);
}

/** The nominee of that year who was registered as entered. */
export const findNominee = ({ medical_nominee }: NomineeReply, year: string, entered: NomineeRecord): NomineeRecord | undefined =>
  getYearItems(medical_nominee ?? {})
    .find(({ title }) => title === year)
    ?.nominees.find(
      (each) =>
        isSame(entered, each) &&
        sameWords(entered.name, each?.name) &&
        samePhone(entered.contact, each?.contact) &&
        sameEmail(entered.email, each?.email),
    );

// --- Those that were registered with this phone, which show without a connection ---

export interface KeptNominee {
  status: string;
  register_date: string;
  unit_no: string;
  name: string;
  nric: string;
  contact_no: string;
  email: string;
  uuid: string;
  qr_status: string;
}

interface NomineeLocalCache {
  years: Record<string, { nominees?: KeptNominee[] }>;
}

const free: KeptNominee = {
  status: 'Available',
  register_date: '',
  unit_no: '',
  name: '',
  nric: '',
  contact_no: '',
  email: '',
  uuid: '',
  qr_status: '',
};

const keyOf = (unit: Id) => `MEDICAL_NOMINEES_${unit}`;

const keptIn = (unit: Id): NomineeLocalCache['years'] => readPlain<NomineeLocalCache>(keyOf(unit))?.years ?? {};

/** The years with a kept nominee. Nothing can be added to them: who else was registered only the server knows. */
export const keptYears = (unit: Id): YearItem[] =>
  Object.entries(keptIn(unit)).flatMap(([title, year]) => {
    const nominees = asList(year.nominees).map((kept) =>
      kept.name ? { ...kept, ic_number: kept.nric, contact: kept.contact_no, submit_at: kept.register_date } : undefined,
    );
    return nominees.some(Boolean) ? { title, start_date: '', end_date: '', isActiveYear: false, nominees } : [];
  });

/** The years as last known, with those who were registered with this phone since: they have their places at once. */
export function withKept(years: YearItem[], unit: Id): YearItem[] {
  const isFree = (nominee?: NomineeRecord) => !nominee || nominee.status === 'Available';
  const kept = new Map(keptYears(unit).map(({ title, nominees }) => [title, nominees]));
  return years.map((year) => {
    const nominees = year.nominees.slice();
    kept.get(year.title)?.forEach((nominee, slot) => {
      const isListed = nominee && year.nominees.some((each) => isSame(nominee, each));
      if (!isListed && isFree(nominees[slot])) nominees[slot] = nominee;
    });
    return { ...year, nominees };
  });
}

interface Slot {
  unit_id: Id;
  unit_name: string;
  /** "Year 1" */
  year_label: string;
  /** From 1. */
  slot_index: number;
}

export function saveNomineeToStorage({ unit_id, unit_name, year_label, slot_index }: Slot, nominee: NomineeRecord): void {
  const years = keptIn(unit_id);
  const nominees = asList(years[year_label]?.nominees).slice();
  nominees[slot_index - 1] = {
    status: nominee.status ?? '',
    register_date: formatDate(new Date(), shown),
    unit_no: unit_name,
    name: nominee.name ?? '',
    nric: nominee.ic_number ?? '',
    contact_no: nominee.contact ?? '',
    email: nominee.email ?? '',
    uuid: nominee.uuid ?? '',
    qr_status: nominee.qr_status ?? '',
  };
  const slots = Array.from({ length: Math.max(2, nominees.length) }, (_, slot) =>
    nominees[slot]?.status ? nominees[slot] : free,
  );
  storeData(keyOf(unit_id), JSON.stringify({ years: { ...years, [year_label]: { nominees: slots } } }));
}
