import BackgroundActions from 'react-native-background-actions';

/** What Android shows for as long as an app goes on behind others. */
interface Notice {
  title: string;
  text: string;
}

/** What the app goes on for. */
const wanted = new Set<'alert' | 'call'>();
let runs = false;
/** One step after another: Android ends an app that calls it off before it has begun. */
let last = Promise.resolve();

/**
 * Lets the app go on while its user looks elsewhere or has locked the phone, until it is called without a notice.
 * Otherwise Android holds the app's timers then, and takes the microphone from a call; iOS stops all of it, and grants
 * it half a minute this way. It begins while the app is in front: Android refuses it later.
 */
export function keepRunning(what: 'alert' | 'call', notice?: Notice): void {
  if (wanted.has(what) === !!notice) return;
  if (notice) wanted.add(what);
  else wanted.delete(what);
  // What goes on for something else needs no other beginning.
  if (!notice && wanted.size) return;
  last = last.then(() => change(notice)).catch((error: unknown) => console.warn('The app may be held in the background', error));
}

async function change(notice?: Notice): Promise<void> {
  if (runs) await BackgroundActions.stop();
  runs = !!notice;
  if (notice) await begin(notice);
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
      foregroundServiceType: wanted.has('call') ? ['phoneCall', 'microphone'] : ['phoneCall'],
    }).catch(reject);
  });
