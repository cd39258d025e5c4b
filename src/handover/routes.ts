import { AccessItemScreen } from './AccessItemScreen';
import { AppointmentConfirmationScreen } from './AppointmentConfirmationScreen';
import { AppointmentDetailsScreen } from './AppointmentDetailsScreen';
import { AppointmentScreen } from './AppointmentScreen';
import { AppointmentTimeSlotScreen } from './AppointmentTimeSlotScreen';
import { AppointmentViewMoreScreen } from './AppointmentViewMoreScreen';
import { EOTRequestDetailsScreen } from './EOTRequestDetailsScreen';
import { OwnerAcceptanceScreen } from './OwnerAcceptanceScreen';
import { POAScreen } from './POAScreen';

export const routes = {
  AccessItemScreen: () => AccessItemScreen,
  AppointmentScreen: () => AppointmentScreen,
  AppointmentTimeSlotScreen: () => AppointmentTimeSlotScreen,
  AppointmentConfirmationScreen: () => AppointmentConfirmationScreen,
  AppointmentDetailsScreen: () => AppointmentDetailsScreen,
  AppointmentViewMoreScreen: () => AppointmentViewMoreScreen,
  OwnerAcceptanceScreen: () => OwnerAcceptanceScreen,
  POAScreen: () => POAScreen,
  EOTRequestDetailsScreen: () => EOTRequestDetailsScreen,
};
