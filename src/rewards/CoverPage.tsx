import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { colours, IconButton, isSmallPhone, Page, Picture, space } from '@/kit';

interface Props extends Omit<React.ComponentProps<typeof Page>, 'bare' | 'scroll' | 'style'> {
  cover?: string;
  onBack: () => void;
}

/** A page under a large picture, over which the way back stays in its corner. */
export function CoverPage({ cover, onBack, children, ...page }: Props) {
  const { top } = useSafeAreaInsets();
  const back = <IconButton icon="back" label="Back" onPress={onBack} colour={colours.white} ground="rgba(60, 70, 80, 0.72)" />;
  return (
    <Page {...page} bare scroll style={styles.page} cover={<View style={[styles.back, { top: top + space.s }]}>{back}</View>}>
      <Picture decorative source={cover ?? ''} placeholder="picture" style={styles.cover} />
      {children}
    </Page>
  );
}

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0, backgroundColor: colours.white },
  cover: { height: isSmallPhone ? 220 : 300 },
  back: { position: 'absolute', left: space.m },
});
