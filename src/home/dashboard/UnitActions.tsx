import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, Icon, radius, space, Touchable, type IconName } from '@/kit';

interface Props {
  actions: { icon: IconName; label: string; onPress: () => void }[];
}

/** What can be done for the unit, side by side in one low bar: the page keeps its room, whatever size its texts have. */
export function UnitActions({ actions }: Props) {
  return (
    <View style={styles.bar}>
      {actions.map(({ icon, label, onPress }) => (
        <Touchable
          key={label}
          hasText
          onPress={onPress}
          style={[styles.action, { backgroundColor: brandColours().accent }, actions.length === 1 && styles.alone]}
        >
          <Icon name={icon} size={20} colour={colours.white} />
          <AppText kind="label" snug centred colour={colours.white} style={actions.length > 1 && styles.label}>
            {label}
          </AppText>
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', gap: 1, borderRadius: radius.m, overflow: 'hidden' },
  action: { flex: 1, minHeight: 48, alignItems: 'center', gap: 2, paddingVertical: space.s, paddingHorizontal: space.xs },
  label: { fontSize: 12, lineHeight: 15 },
  alone: { flexDirection: 'row', justifyContent: 'center', gap: space.s },
});
