import { StyleSheet, View } from 'react-native';
import { AppText, colours } from '@/kit';
import { isIphoneX } from '@/core/phone/phone';

/** Tells along the lower edge that this is the demo environment. */
export function DemoLabel() {
  const large = isIphoneX();
  return (
    <View style={[styles.strip, { height: large ? 30 : 16 }]}>
      <AppText bold centred colour={colours.white} style={large ? styles.large : styles.small}>
        Demo: Unit Owner
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    justifyContent: 'center',
    backgroundColor: '#000000',
    pointerEvents: 'none',
  },
  large: { fontSize: 14, lineHeight: 18 },
  small: { fontSize: 12, lineHeight: 16 },
});
