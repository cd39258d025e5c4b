import BackgroundActions from 'react-native-background-actions';

/** What Android shows for as long as an app goes on behind others. */
interface Notice {
  title: string;
  text: string;
}

let isOn = false;
/** One step after another: Android ends an app that calls it off before it has begun. */
let last = Promise.resolve();

/**
 * Lets the app go on while its user looks elsewhere or has locked the phone, until it is called without a notice.
 * Otherwise Android holds the app's timers then; iOS stops all of it, and grants it half a minute this way.
 */
export function keepRunning(notice?: Notice): void {
  if (isOn === !!notice) return;
  isOn = !!notice;
  last = last
    .then(() => (notice ? begin(notice) : BackgroundActions.stop()))
    .catch((error: unknown) => console.warn('The app may be held in the background', error));
}

/** Done once it has begun. */
const begin = ({ title, text }: Notice): Promise<void> =>
  new Promise((resolve, reject) => {
    const work = () => {
      resolve();
      return new Promise<void>(() => undefined);
    };
    BackgroundActions.start(work, {
      taskName: 'keepRunning',
      taskTitle: title,
      taskDesc: text,
      taskIcon: { name: 'notification_icon', type: 'drawable' },
      foregroundServiceType: ['phoneCall'],
    }).catch(reject);
  });
