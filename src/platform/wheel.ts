import type { View } from 'react-native';

/** Phones have no wheel. */
export function followWheel(_view: View | null, _zoom: (factor: number, focus: { x: number; y: number }) => void): () => void {
  return () => undefined;
}
