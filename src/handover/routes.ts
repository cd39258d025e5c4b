import { Placeholder } from '@/core/Placeholder';

export const routes = {
  AccessItemScreen: () => Placeholder,
  AppointmentScreen: () => Placeholder,
  AppointmentTimeSlotScreen: () => Placeholder,
  AppointmentConfirmationScreen: () => Placeholder,
  AppointmentDetailsScreen: () => Placeholder,
  AppointmentViewMoreScreen: () => Placeholder,
  OwnerAcceptanceScreen: () => Placeholder,
  POAScreen: () => Placeholder,
  EOTRequestDetailsScreen: () => Placeholder,
};
