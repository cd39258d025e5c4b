import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useKeyboard } from '@/platform/keyboard';

/** The room that the phone's own bar needs at the lower edge. While the keyboard is up, it lies over that bar. */
export function useBottomRoom(): number {
  const { bottom } = useSafeAreaInsets();
  return useKeyboard() ? 0 : bottom;
}
