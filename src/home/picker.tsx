import type { HomeScreen } from './HomeScreen';

/** The Select Property sheet, while `blnProperty` is true. Its rows call `clickUnitSelected`. */
export function PropertyPicker(_props: { screen: HomeScreen }) {
  return null;
}
