import { Placeholder } from '@/core/Placeholder';

export const routes = {
  FacilityScreen: () => Placeholder,
  FacilityBookingScreen: () => Placeholder,
  FacilityBookingGroupScreen: () => Placeholder,
  FacilityBookingLocationScreen: () => Placeholder,
  FacilityBookingCalendar: () => Placeholder,
  FacilityBookingTimeSlot: () => Placeholder,
  FacilityBookingTnC: () => Placeholder,
  FacilityBookingDetailsScreen: () => Placeholder,
};
