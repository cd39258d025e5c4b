import { showAlert } from '@/core/dialogs/alerts';

/** The browser asks with an alert in place of the sensor. */
export const canRecogniseOwner = async (): Promise<boolean> => true;

export const recogniseOwner = (): Promise<boolean> =>
  new Promise((resolve) =>
    showAlert('Authentication Required', '', [
      { text: 'Cancel', onPress: () => resolve(false) },
      { text: 'Touch sensor', onPress: () => resolve(true) },
    ]),
  );
