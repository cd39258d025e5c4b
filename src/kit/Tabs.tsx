import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space, textScale } from './theme';

interface Props {
  tabs: string[];
  /** The index of the tab in front. */
  chosen: number;
  onChoose: (index: number) => void;
  /** A number beside the label of a tab that holds something to do; none for 0. */
  badges?: number[];
}

/** Two or three views of one screen, side by side above its content. */
export function Tabs({ tabs, chosen, onChoose, badges }: Props) {
  const { accent } = brandColours();
  return (
    <View style={styles.bar} accessibilityRole="tablist">
      {tabs.map((label, index) => {
        const isChosen = index === chosen;
        const badge = badges?.[index];
        return (
          <Touchable
            hasText
            key={label}
            accessibilityRole="tab"
            aria-selected={isChosen}
            onPress={() => onChoose(index)}
            style={[styles.tab, tabs.length > 2 && textScale(true) > 1 && styles.byText, isChosen && styles.chosen]}
          >
            <AppText snug bold colour={isChosen ? accent : colours.inkSoft}>
              {label}
            </AppText>
            {badge ? (
              <View style={styles.badge}>
                <AppText kind="tiny" snug bold colour={colours.white}>
                  {badge > 99 ? '99+' : badge}
                </AppText>
              </View>
            ) : null}
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', padding: 3, borderRadius: radius.m, backgroundColor: colours.line },
  tab: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderRadius: radius.m - 3,
  },
  // Large texts have no room in thirds.
  byText: { flexBasis: 'auto' },
  chosen: { backgroundColor: colours.card, boxShadow: '0px 1px 3px rgba(16, 35, 47, 0.16)' },
  badge: {
    minWidth: 20,
    height: 20,
    paddingHorizontal: 5,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.warning,
  },
});
