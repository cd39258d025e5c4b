import React from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, View } from 'react-native';
import { space } from './theme';

/** Scrolls a list as far as one of its views needs to be seen; the list gives it. */
export const IntoView = React.createContext<(view: View) => void>(() => undefined);

/**
 * Brings into view what a press opens in a list, near its lower edge:
 *
 *     const { opens, place } = useOpening();
 *     <Button title="Reject" onPress={() => { opens(); reject(); }} />
 *     {rejected ? <View {...place}>…</View> : null}
 */
export function useOpening() {
  const intoView = React.useContext(IntoView);
  const ref = React.useRef<View>(null);
  const isNew = React.useRef(false);
  const onLayout = () => {
    if (isNew.current && ref.current) intoView(ref.current);
    isNew.current = false;
  };
  const opens = React.useCallback(() => void (isNew.current = true), []);
  return { opens, place: { ref, onLayout } };
}

/**
 * For what scrolls: moves it as far as it needs to show one of its views, or of several at once the highest. The
 * upper edge counts where there isn't room for all.
 */
export function useIntoView(frameOf: () => View | undefined, scrollTo: (offset: number) => void) {
  const offset = React.useRef(0);
  const asking = React.useRef<View[]>([]);
  const intoView = (view: View) => {
    if (asking.current.push(view) > 1) return;
    const show = async () => {
      const views = asking.current.splice(0);
      const frame = frameOf();
      if (!frame) return;
      const [room, ...places] = await Promise.all([frame, ...views].map(placeOf));
      const highest = places.sort((one, other) => one.top - other.top)[0]!;
      const above = highest.top - space.l - room!.top;
      const below = highest.bottom + space.l - room!.bottom;
      if (above < 0 || below > 0) scrollTo(offset.current + (above < 0 ? above : Math.min(above, below)));
    };
    setTimeout(() => void show());
  };
  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    offset.current = nativeEvent.contentOffset.y;
  };
  return { intoView, onScroll };
}

const placeOf = (view: View) =>
  new Promise<{ top: number; bottom: number }>((resolve) =>
    view.measureInWindow((_left, top, _width, height) => resolve({ top, bottom: top + height })),
  );
