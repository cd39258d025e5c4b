import type { ViewProps } from 'react-native';
import Animated, { FadeOut, SlideOutDown } from 'react-native-reanimated';

export interface LeavingProps extends ViewProps {
  /** It sinks below the lower edge; otherwise it fades. */
  sinks?: boolean;
}

/** What lies over a screen leaves as it came: it can be seen going after the app has taken it away. */
export const Leaving = ({ sinks, ...view }: LeavingProps) => (
  <Animated.View exiting={(sinks ? SlideOutDown : FadeOut).duration(180)} {...view} />
);
