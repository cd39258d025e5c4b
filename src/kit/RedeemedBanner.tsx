import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { colours, radius, space } from './theme';

/** Says at the code of a voucher that it was used. */
export function RedeemedBanner() {
  return (
    <View style={styles.banner}>
      <Icon name="info" size={18} colour={colours.white} />
      <AppText kind="label" colour={colours.white} style={styles.text}>
        This voucher code has been redeemed.
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.round,
    backgroundColor: colours.dangerText,
  },
  text: { flexShrink: 1 },
});
