import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  tiles: { icon: IconName; label: string; onPress: () => void }[];
}

/** A few ways to go on, side by side in a sheet. */
export function Tiles({ tiles }: Props) {
  return (
    <View style={styles.row}>
      {tiles.map(({ icon, label, onPress }) => (
        <Touchable key={label} hasText onPress={onPress} style={styles.tile}>
          <Icon name={icon} size={26} colour={brandColours().accent} />
          <AppText kind="label" snug centred>
            {label}
          </AppText>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.l,
    borderRadius: radius.m,
    backgroundColor: colours.ground,
  },
});
