import { endpoints } from './server/endpoints';
import type { HomeTile, Id, PushPayload } from './records';
import { settings, type Brand } from './settings';
import { tables } from './storage/tables';

/** What the running app knows of the person who is signed in, and of the chosen unit. */
function ofPerson() {
  return {
    /** Watermark text of the chosen unit. */
    WATERTEXT: '',
    PROJECT_MODULE: [] as HomeTile[],
    /** The user's relation to the chosen unit: "representative", "joint_owner" or "owner". */
    USER_ROLE: '',
    /** The membership number that the My QR code holds. */
    ENCRYPTED_USER: '',
    PROJECT_ID: '' as Id,
    PROJECT_NAME: '',
    PROJECT_IMAGE: '',
    UNIT_ID: '' as Id,
    UNIT_NAME: '',
    LOT_ID: '' as Id,
    /** "handed over" once the unit is. */
    HANDED_OVER: '',
    CLEARANCE_LETTER: false,
    UNIT_NOT_READY_HANDOVER_MESSAGE: '',
    /** An active handover appointment blocks a new one. */
    MAKEAPPTH: false,
    MAKEAPPTJ: false,
    /** The owner may add issues under the unit's defect-liability dates. */
    BLN_DLP: false,
    BLN_SECURITYALERT: false,
    INAPP_NOTIFICATION: false,
    INAPP_NOTIFICATION_DASHBOARD: false,
    BLN_RED_DOT: false,
    BLN_READ: false,
    NOTIFICATION_BADGE: 0,
    /** The sync reminder was opened. */
    LINK_TO_SYNC: false,
  };
}

/**
 * The one mutable record that every subsystem reads and assigns by name. It lives as long as the
 * process; whatever must outlive it is written to the store by the code that owns it.
 */
function defaults() {
  return {
    ...ofPerson(),

    // Brand and theme
    /** The brand in force: the installed app's display name. */
    APPNAME: 'tenvara' as string,
    /** Code of the developer firm; "ZEPH" has its own Redo colour and icons. */
    CLIENT: '',
    CLIENT_ID: '3' as Id,
    THEMECOLOR: '#00BAB5',
    THEMECOLOR_TENVARA: '#25C5D9',
    /** The client's personal-data notice. */
    PDPA_URL: '',
    CLIENT_MODULE: [] as HomeTile[],
    /** Route of the tab that the second brand's bottom bar shows as current. */
    PAGESFORTABBAR: 'HomeScreen',

    // Session
    TOKEN: '',
    LOGINDETECTED: false,
    USER_ID: '' as Id,
    ROLE_USER: 'Owner',
    ROLEUSER_ID: '' as Id,
    SIDEMENU_IMAGE: '',
    SIDEMENU_NAME: '',
    SIDEMENU_EMAIL: '',
    /** "YES" while the user must finish a first-time login. */
    FTL: '',
    /** The plan screen shows its tutorial once and clears this. */
    FIRSTTIME: false,
    CURRENT_COMPANY_CODE: '',
    BIOMETRY: false,
    BIOMETRY_ENABLE: false,
    PUSH_TOKEN: '',
    VOIP_PUSHTOKEN: '',
    LOGOUT_LABEL: false,
    DEMO: false,
    LANGUAGE: 'EN' as 'EN' | 'BM',

    // Device
    /** "AND" or "IOS" */
    OS: '',
    /** `OS`, a colon and the device's identifier. */
    IMEI: '',
    MODEL: '',
    OS_VERSION: '',
    APP_VERSION: '',
    BLN_CAMERA: false,
    BLN_GALLERY: false,

    // Screen and navigation
    /** The side menu is open or opening. */
    DRAWER: false,
    /** Tag of the area that was opened last, such as "HOME" or "LOGIN". */
    CURRENT_PAGE: '',
    SIDEMENU_CONTENT: true,
    /** Number of projects from which the picker shows a search field. */
    SHOW_SEARCH_INDEX: 5,
    POPUP: false,
    BLN_EVENT: false,
    BLN_SHORTCUT: false,
    MAINTENANCE_MODE: false,
    POA_DISPLAY: true,
    COLOR_OFFLINE: '#999999',
    ARROW: '→',
    DEFECT_MATRIX_ENABLE: true,
    /** Every request is also kept in the debug request log. */
    BLN_DEBUG: false,

    /** The messages of the intercom calls that ring or are answered. */
    INTERCOM_DETAILS: [] as PushPayload[],

    // Connectivity
    INTERNET: false,
    IS_ONLINE: true,
    /** New issues are queued instead of sent. */
    OFFLINE_MODE: false,
    SYNC_INTERNET_SPEED: 1,
    SYNC_INTERNET_SPEED_BACK_ON: 3,
    NET_CHECK_INTERVAL_MS: 20_000,
    BW_ALERT_COOLDOWN_MS: 120_000,
    _LAST_BW_ALERT_AT: 0,

    // Times and limits
    SPLASHSCREENTIME: 1200,
    /** Largest width and height of a photo before upload, in pixels. */
    UPLOADIMAGE_SIZE: 700,

    // Server base and links
    LINK: settings.servers.tenvara.live,
    LIVE_LINK: settings.servers.tenvara.live,
    TEST_LINK: settings.servers.tenvara.live,
    /** The live server is chosen, not the development one. */
    STATUS: true,
    ENCRYPTKEY: settings.rewardCodeKey,
    MEDICALALERTLINK: settings.medicalAlertPage,
    MEDICALLINK: settings.medicalPage,
    SMARTHOMEIOSLINK: settings.smartHomePages.ios,
    SMARTHOMEANDLINK: settings.smartHomePages.android,
  };
}

const state = defaults();
// A key of both records would hide an endpoint behind a state field, or the other way round.
type Clash = keyof typeof state & (keyof typeof endpoints | keyof typeof tables);

export const Global = { ...state, ...endpoints, ...tables } satisfies Record<Clash, never>;

/** A new session begins with what belongs to a person as a fresh process does. */
export function beginAnew(): void {
  Object.assign(Global, ofPerson());
}

/** Puts every field back to its value at the start of the process. */
export function resetGlobal(): void {
  Object.assign(Global, defaults());
}

export const isLumo = (): boolean => Global.APPNAME === 'lumo';
export const brandInForce = (): Brand => (isLumo() ? 'lumo' : 'tenvara');
