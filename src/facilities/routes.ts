/*
 * Maps the name of each facility screen to a function that returns its component. Since an entry
 * is a function, the component is looked up when the entry is called and not while the map is
 * being built. Adding a screen takes both an import and an entry here.
 */
import { FacilityBookingCalendar } from './FacilityBookingCalendar';
import { FacilityBookingDetailsScreen } from './FacilityBookingDetailsScreen';
import { FacilityBookingGroupScreen } from './FacilityBookingGroupScreen';
import { FacilityBookingLocationScreen } from './FacilityBookingLocationScreen';
import { FacilityBookingScreen } from './FacilityBookingScreen';
import { FacilityBookingTimeSlot } from './FacilityBookingTimeSlot';
import { FacilityBookingTnC } from './FacilityBookingTnC';
import { FacilityScreen } from './FacilityScreen';

export const routes = {
  FacilityScreen: () => FacilityScreen,
  FacilityBookingScreen: () => FacilityBookingScreen,
  FacilityBookingGroupScreen: () => FacilityBookingGroupScreen,
  FacilityBookingLocationScreen: () => FacilityBookingLocationScreen,
  FacilityBookingCalendar: () => FacilityBookingCalendar,
  FacilityBookingTimeSlot: () => FacilityBookingTimeSlot,
  FacilityBookingTnC: () => FacilityBookingTnC,
  FacilityBookingDetailsScreen: () => FacilityBookingDetailsScreen,
};
