import { StyleSheet, View } from 'react-native';
import { AppText, colours, Icon, isIconName, NewTag, onColour, radius, space, Touchable } from '@/kit';

interface Props {
  label: string;
  /** The name of an icon; other texts leave its place empty. */
  icon: string;
  /** The colour of the icon. */
  ink: string;
  /** It lies on the brand's colour. */
  onBrand?: boolean;
  isNew?: boolean;
  onPress: () => void;
}

export function MenuRow({ label, icon, ink, onBrand, isNew, onPress }: Props) {
  return (
    <Touchable hasText testID="menu row" onPress={onPress} style={styles.row}>
      <View style={styles.icon}>{isIconName(icon) ? <Icon name={icon} size={22} colour={ink} strokeWidth={1.9} /> : null}</View>
      <AppText style={[styles.label, onBrand && onColour]}>{label}</AppText>
      {isNew ? <NewTag /> : null}
    </Touchable>
  );
}

/** The way out of the session, set apart from the entries. */
export function LogoutButton({ onPress }: { onPress: () => void }) {
  return (
    <Touchable hasText onPress={onPress} style={styles.logout}>
      <Icon name="logout" size={18} colour={colours.white} />
      <AppText bold colour={colours.white}>
        Logout
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 48, paddingHorizontal: space.l },
  icon: { width: 24, alignItems: 'center' },
  label: { flexShrink: 1, fontWeight: '500' },
  logout: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: 44,
    marginHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colours.danger,
  },
});
