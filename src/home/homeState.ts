import { Global } from '@/core/Global';
import type { Screen } from '@/core/Screen';
import type { Waiting } from '@/core/sharedOverlay';
import type { CallingScreen, Outcome, ServerCall } from '@/core/server/call';
import type { EotRequest, HomeTile, Id, NoticeRecord, ProjectEntry, RetailPromotion, RewardRecord } from '@/core/records';
import type { ClientConfiguration } from './clientModules';

export interface BannerRecord {
  id?: Id;
  photo?: string;
  /** "Image" or "Web Link" */
  type?: string;
  /** What a picture leads to: nothing, "Service List" or "Sign up". */
  page?: string;
  link?: string;
}

/** The home screen, as the files of its topics see it. */
export interface Home extends CallingScreen, Pick<Screen, 'tell' | 'askYesNo' | 'open' | 'answerSoon' | 'oneAtATime'> {
  readonly state: Readonly<HomeState>;
  setState<Member extends keyof HomeState>(changes: Pick<HomeState, Member>): void;
  call<T>(call: Omit<ServerCall, 'screen'>): Promise<Outcome<T>>;
  /** Sends requests of the running load, each once for each project and unit. */
  ask(...requests: Request[]): Promise<void>;
  /** Which units are the user's by now. */
  askForUnits(): Promise<void>;
  /** Runs a load while the indicator shows. It takes the place of one that is under way. */
  load(run: () => Promise<unknown>): void;
  /** Runs something later, unless the screen is left before. */
  after(milliseconds: number, run: () => void): () => void;
  /** Runs something now or, while another screen is in front, on the next return: nothing here interrupts the others. */
  whenInFront(step: () => unknown): void;
  /** The modules of the client's projects; the tiles are made from those of the chosen one. */
  arrProjectModuleTemp: NonNullable<ClientConfiguration['projects']>;
}

export type Request = (home: Home) => Promise<void>;

/** The state record of the home screen. Each topic's file changes the group that it owns. */
export interface HomeState extends Choice, TileGates, UnitFigures {
  // Loading (HomeScreen.tsx)
  bln_Loading?: Waiting;
  /** The pull-to-refresh indicator shows. */
  refreshing: boolean;
  /** The running load was asked for by a pull. */
  blnPulled: boolean;
  /** The first load of the session runs: what it hasn't brought yet may still come. */
  blnFirstLoad: boolean;
  strLoadingMessage: string;

  // Selection (unitSelection.ts)
  str_ProjectList: ProjectEntry[];
  /** The server has listed no unit, or has refused the first list. Until then a missing list means that it isn't known. */
  blnNoUnits: boolean;
  /** What it said when it refused the list. */
  strNoUnits: string;
  /** The Select Property sheet is open. */
  blnProperty: boolean;

  // Tiles (tiles.ts)
  arr_project_module: HomeTile[];
  disableMessage: string;
  /** The community-notice tile carries a red dot. */
  blnCommunityNotice: boolean;

  // Content strips (loadContents.ts)
  aryBanner: BannerRecord[];
  // Undefined until the phone knows them: an empty list says that there is nothing.
  aryPromo: RetailPromotion[] | undefined;
  arrayAnnouncement: NoticeRecord[] | undefined;
  arrayRewards: RewardRecord[] | undefined;

  // Popup (ContentPopup.tsx)
  blnPopup: boolean;
  objPopup: NoticeRecord | RewardRecord | undefined;
  strButtonPopup: string;
  /** "news", "events", "rewards" or another category */
  strTypePopUp: string;
  /** Where an announcement popup comes from: "client" or "community". */
  strTitleNav: string;

  // Reminders (reminders.tsx)
  /** The list of extension-of-time requests is open. */
  blnEOTForm: boolean;

  // Hidden debug switch (debugSwitch.tsx)
  blnPasswordEnv: boolean;
  blnChangeEnv: boolean;
  strChangeServer: string;
}

/** What the chosen unit's own record says; its names and ids for the rest of the app are in `Global`. */
interface Choice {
  strPropertyUnitId: Id;
  /** The unit's name, or its place when it has none. */
  strPropertyUnitName: string;
  bln_Clearance_Letter: boolean;
  strHandedOverStatus: string;
  blnReminderEotForm: boolean;
  arrayEOTForm: EotRequest[];
}

/** Tiles that the unit's handover state disables; true refuses the tap. */
export interface TileGates {
  blnAddIssue: boolean;
  blnAccessItem: boolean;
  blnMyIssueList: boolean;
  blnBillings: boolean;
  blnFacilityBooking: boolean;
}

/** What the unit's dashboard and issues say (unitFigures.ts). */
export interface UnitFigures {
  /** They are what the phone has kept: the server hasn't told them since. */
  blnKept: boolean;
  bln_ReminderPA: boolean;
  strPendingAccessReminder: string;
  intPOACount: number;
  bln_POASignOff: boolean;
  bln_Block_MakeAppointment_Handover: boolean;
  bln_Block_MakeAppointment_JointInspection: boolean;
  blnWarningInvoice: boolean;
  invoiceCount: Id;
  // The counts are undefined until the phone knows them: a zero would say that there is nothing.
  intAppt: number | undefined;
  /** Issues created this week. */
  intIssueCount: number | undefined;
  /** Closed issues that wait for a rating. */
  intRatingIssueCount: number | undefined;
}

export const noUnitData: UnitFigures = {
  blnKept: true,
  bln_ReminderPA: false,
  strPendingAccessReminder: 'Submit key for rectification to begin.',
  intPOACount: 0,
  bln_POASignOff: false,
  bln_Block_MakeAppointment_Handover: false,
  bln_Block_MakeAppointment_JointInspection: false,
  blnWarningInvoice: false,
  invoiceCount: '',
  intAppt: undefined,
  intIssueCount: undefined,
  intRatingIssueCount: undefined,
};

const noChoice: Choice & TileGates = {
  strPropertyUnitId: '',
  strPropertyUnitName: '',
  bln_Clearance_Letter: false,
  strHandedOverStatus: '',
  blnReminderEotForm: false,
  arrayEOTForm: [],
  blnAddIssue: false,
  blnAccessItem: false,
  blnMyIssueList: false,
  blnBillings: false,
  blnFacilityBooking: false,
};

export function initialState(): HomeState {
  return {
    refreshing: false,
    blnPulled: false,
    blnFirstLoad: false,
    strLoadingMessage: 'Please Wait',
    str_ProjectList: [],
    blnNoUnits: false,
    strNoUnits: '',
    blnProperty: false,
    ...noChoice,
    ...noUnitData,
    arr_project_module: [],
    disableMessage: 'Unit is not handed over yet',
    blnCommunityNotice: Global.BLN_RED_DOT,
    aryBanner: [],
    aryPromo: undefined,
    arrayAnnouncement: undefined,
    arrayRewards: undefined,
    blnPopup: false,
    objPopup: undefined,
    strButtonPopup: '',
    strTypePopUp: ' ',
    strTitleNav: '',
    blnEOTForm: false,
    blnPasswordEnv: false,
    blnChangeEnv: false,
    strChangeServer: '',
  };
}
