import type { HomeScreen } from './HomeScreen';

/** "My Property": the chosen unit with its reminders and tiles, in the form of the brand and the role. */
export function PropertyCard(_props: { screen: HomeScreen }) {
  return null;
}
