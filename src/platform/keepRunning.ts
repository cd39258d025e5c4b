import BackgroundActions from 'react-native-background-actions';

/** What Android shows for as long as an app goes on behind others. */
interface Notice {
  title: string;
  text: string;
}

let notice: Notice | undefined;
let runs = false;
let change = (): void => undefined;

/**
 * Lets the app go on while its user looks elsewhere or has locked the phone, until it is called without a notice.
 * Otherwise Android holds the app's timers then; iOS stops all of it, and grants it half a minute this way.
 */
export function keepRunning(next?: Notice): void {
  notice = next;
  change();
  if (notice && !runs) run().catch((error: unknown) => console.warn('The app may be held in the background', error));
}

async function run(): Promise<void> {
  runs = true;
  try {
    while (notice) {
      await begin(notice);
      while (notice) await new Promise<void>((resolve) => (change = resolve));
      await BackgroundActions.stop();
    }
  } finally {
    runs = false;
  }
}

/** Done once it has begun: Android ends an app that calls it off before. */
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
