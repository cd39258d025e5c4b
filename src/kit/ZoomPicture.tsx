import React from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { fitted, type Size } from '@/core/helpers/geometry';
import { PanZoom, type Pages, type PanZoomHandle } from './PanZoom';
import { Picture } from './Picture';
import { colours, covering } from './theme';

interface Props {
  /** In the place of an empty one, and of one that fails, stands a placeholder. */
  source: string;
  /** What a screen reader says. */
  label?: string;
  maxZoom?: number;
  /** Sideways drags turn to the neighbouring pictures. */
  pages?: Pages;
  /** A picture that is no longer in front goes back to its whole. */
  inFront?: boolean;
  onError?: () => void;
}

/** One picture that fills the place it gets and can be enlarged there. */
export function ZoomPicture({ source, label = 'Picture', maxZoom = 3, pages, inFront = true, onError }: Props) {
  const [place, setPlace] = React.useState<Size>();
  const [picture, setPicture] = React.useState<Size>();
  const [failed, setFailed] = React.useState(false);
  const isMissing = failed || !source;
  const view = React.useRef<PanZoomHandle>(null);
  React.useEffect(() => {
    if (!inFront) view.current?.reset();
  }, [inFront]);
  return (
    <View
      style={styles.fill}
      onLayout={({ nativeEvent: { layout } }) => setPlace({ width: layout.width, height: layout.height })}
    >
      <PanZoom ref={view} size={place && picture && fitted(picture, place)} maxZoom={maxZoom} pages={pages}>
        <Picture
          source={source}
          label={label}
          fit="contain"
          zoomable
          placeholder={isMissing ? 'picture' : undefined}
          // Signatures and plans are often black on nothing.
          style={[styles.fill, picture && { backgroundColor: colours.white }]}
          onLoad={setPicture}
          onError={() => {
            setFailed(true);
            onError?.();
          }}
        />
      </PanZoom>
      {picture || isMissing ? null : (
        <View style={[covering, styles.busy]} pointerEvents="none">
          <ActivityIndicator size="large" color={colours.white} accessibilityLabel="Loading" />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  busy: { alignItems: 'center', justifyContent: 'center' },
});
