import { RefreshControl } from '@/platform/RefreshControl';
import { Global } from '@/core/Global';
import { brandColours } from './theme';
import { useRun } from './useRun';

interface Props {
  onRefresh: () => unknown;
  /** The wheel turns for another reason, too. */
  busy?: boolean;
}

/**
 * What a pull at the top of a list or page does, as its `refreshControl`: it loads again, and its wheel turns until
 * the promise is done. Without a connection a pull changes nothing.
 */
export function PullToRefresh({ onRefresh, busy, ...place }: Props) {
  const [refreshing, refresh] = useRun(onRefresh);
  const { bar } = brandColours();
  return (
    <RefreshControl
      // A scrolling view gives it its style and, on Android and in the browser, itself as the child.
      {...place}
      refreshing={refreshing || !!busy}
      onRefresh={() => (Global.INTERNET ? refresh() : undefined)}
      colors={[bar]}
      tintColor={bar}
    />
  );
}
