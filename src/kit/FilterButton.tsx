import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { Touchable } from './Touchable';
import { brandColours, radius, space } from './theme';

interface Props {
  /** The choice in force. */
  chosen: string;
  onPress: () => void;
}

/** Shows how a list is filtered, sorted or grouped, and opens the `FilterSheet` that changes it. */
export function FilterButton({ chosen, onPress }: Props) {
  const { accent, accentSoft } = brandColours();
  return (
    <Touchable hasText onPress={onPress} style={styles.place}>
      <View style={[styles.button, { backgroundColor: accentSoft }]}>
        <AppText kind="label" snug colour={accent}>
          {chosen}
        </AppText>
        <Icon name="filter" size={16} colour={accent} />
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  // The thumb has more than the eye sees.
  place: { justifyContent: 'center' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: 34,
    paddingHorizontal: space.m,
    borderRadius: radius.round,
  },
});
