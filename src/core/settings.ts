import { readSettings } from '@/platform/buildSettings';

export type Brand = 'tenvara' | 'lumo';

interface Servers {
  /** Bases that end in "/api"; endpoint paths follow them. */
  live: string;
  development: string;
}

/**
 * Everything that differs from one deployment to another. The defaults point at the stand-in server
 * of this project. On phones the build's environment overrides them (see app.config.ts), in the
 * browser the file settings.json beside the page does. Secrets have no value here.
 */
export interface Settings {
  /** The app's display name, which is the brand. Only the browser reads it: phones ask the installed app. */
  displayName: Brand;
  /** The browser's page offers `window.phone` and obeys `?launch=`: for tests, since both act as the user. */
  testPhone: boolean;
  servers: Record<Brand, Servers>;
  /** The brands' pages in the app stores. */
  storePages: Record<Brand, { android: string; ios: string }>;
  /**
   * A file whose download time tells the speed of the connection. It has to hold 12 MB (12,000,000 bytes): the result
   * assumes so. The app loads it every 20 seconds while it is in use, which costs its users some 2 GB an hour.
   */
  speedTestFile: string;
  smartHomePages: { android: string; ios: string };
  /** Where the help pages lie, without a path. */
  helpHost: string;
  /** The web service that knows the public holidays of a country by year; its path follows. */
  publicHolidays: string;
  medicalAlertPage: string;
  medicalPage: string;
  /** The survey of a challenge whose step names none, and the page that thanks for a survey: after it the user registers. */
  surveyPage: string;
  surveyThanksPage: string;
  /** Key of the reward codes, 32 bytes as base64. */
  rewardCodeKey: string;
  /** Opens the hidden debug switch of the home screen; empty: it never opens. */
  debugAccessCode: string;
}

const defaults: Settings = {
  displayName: 'tenvara',
  testPhone: false,
  servers: {
    tenvara: { live: 'http://localhost:4100/api', development: 'http://localhost:4100/dev/api' },
    lumo: { live: 'http://localhost:4101/api', development: 'http://localhost:4101/dev/api' },
  },
  storePages: {
    tenvara: {
      android: 'https://play.google.com/store/apps/details?id=com.tenvara.owner',
      ios: 'https://apps.apple.com/app/tenvara/id0000000001',
    },
    lumo: {
      android: 'https://play.google.com/store/apps/details?id=com.lumo.owner',
      ios: 'https://apps.apple.com/app/lumo/id0000000002',
    },
  },
  speedTestFile: 'http://localhost:4100/speedtest.bin',
  smartHomePages: {
    android: 'https://play.google.com/store/apps/details?id=com.example.smarthome',
    ios: 'https://apps.apple.com/app/smart-home/id0000000003',
  },
  helpHost: 'http://localhost:4100',
  publicHolidays: 'http://localhost:4100/holidays',
  medicalAlertPage: 'https://example.com/medical-sos',
  medicalPage: 'http://localhost:4100/media/medical/index.html',
  surveyPage: 'https://example.com/survey',
  surveyThanksPage: 'https://example.com/survey-thanks/',
  rewardCodeKey: '',
  debugAccessCode: '',
};

export const settings: Settings = { ...defaults, ...readSettings() };
