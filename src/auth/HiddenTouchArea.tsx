import React from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { TouchArea, touchSize } from '@/kit';

interface Props {
  onLongPress: () => void;
  onPressOut: () => void;
}

/** An invisible place at the right end of the header bar that testers hold to open a hidden panel. */
export function HiddenTouchArea(props: Props) {
  const { top } = useSafeAreaInsets();
  return (
    <TouchArea
      testID="hidden-panel"
      style={{ position: 'absolute', top: top + 4, right: 0, width: touchSize, height: touchSize, zIndex: 5 }}
      {...props}
    />
  );
}
