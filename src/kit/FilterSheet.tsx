import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { BottomSheet } from './BottomSheet';
import { Touchable } from './Touchable';
import { brandColours, colours, onColour, radius, space } from './theme';

interface Choices<Choice extends string> {
  heading?: string;
  choices: readonly Choice[];
}

interface Props<Choice extends string> {
  title: string;
  subtitle: string;
  /** One choice holds for all groups together. */
  groups: Choices<Choice>[];
  chosen: Choice;
  onChoose: (choice: Choice) => void;
  onClose: () => void;
}

/** Chooses how a list is filtered, sorted or grouped. Draw it only while it is open. */
export function FilterSheet<Choice extends string>({ title, subtitle, groups, chosen, onChoose, onClose }: Props<Choice>) {
  const { bar } = brandColours();
  return (
    <BottomSheet title={title} subtitle={subtitle} onClose={onClose}>
      <View style={styles.groups}>
        {groups.map(({ heading, choices }) => (
          <View key={choices.join()} style={styles.group}>
            {heading ? <AppText kind="label">{heading}</AppText> : null}
            <View style={styles.choices} accessibilityRole="radiogroup">
              {choices.map((choice) => {
                const isChosen = choice === chosen;
                return (
                  <Touchable
                    hasText
                    key={choice}
                    accessibilityRole="radio"
                    aria-checked={isChosen}
                    onPress={() => onChoose(choice)}
                    style={[
                      styles.choice,
                      // Three short ones fit beside each other.
                      { flexBasis: choices.length === 3 ? '30%' : '45%' },
                      isChosen && { backgroundColor: bar, borderColor: bar },
                    ]}
                  >
                    <AppText snug bold centred style={isChosen && onColour}>
                      {choice}
                    </AppText>
                  </Touchable>
                );
              })}
            </View>
          </View>
        ))}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  groups: { gap: space.l, paddingTop: space.l, borderTopWidth: 1, borderTopColor: colours.line },
  group: { gap: space.s },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  choice: {
    flexGrow: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.s,
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colours.edge,
    backgroundColor: colours.white,
  },
});
