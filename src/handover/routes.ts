import { Placeholder } from '@/core/Placeholder';
import { AppointmentScreen } from './AppointmentScreen';
import { AppointmentTimeSlotScreen } from './AppointmentTimeSlotScreen';

export const routes = {
  AccessItemScreen: () => Placeholder,
  AppointmentScreen: () => AppointmentScreen,
  AppointmentTimeSlotScreen: () => AppointmentTimeSlotScreen,
  AppointmentConfirmationScreen: () => Placeholder,
  AppointmentDetailsScreen: () => Placeholder,
  AppointmentViewMoreScreen: () => Placeholder,
  OwnerAcceptanceScreen: () => Placeholder,
  POAScreen: () => Placeholder,
  EOTRequestDetailsScreen: () => Placeholder,
};
