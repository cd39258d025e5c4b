import { urgentDialogs } from '@/core/dialogs';
import { sensor } from '@/platform/biometrics.web';

/** In the browser an alert stands in for the phone's sensor. */
sensor.touch = () =>
  new Promise((resolve) =>
    urgentDialogs.showAlert('Authentication Required', '', [
      { text: 'Cancel', onPress: () => resolve(false) },
      { text: 'Touch sensor', onPress: () => resolve(true) },
    ]),
  );
