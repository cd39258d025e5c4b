import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, BottomSheet, brandColours, Button, colours, radius, space, Touchable } from '@/kit';

export type IssuePlace = 'internal' | 'commonarea';

const places: Record<IssuePlace, { title: string; text: string }> = {
  internal: { title: 'Internal', text: 'Areas within your unit such as Living Room, Dining Room, Kitchen and Bedroom.' },
  commonarea: { title: 'Common Area', text: 'Areas outside of your unit such as Corridor & Facilities.' },
};

interface Props {
  /** The project has plans of its common areas. */
  hasCommonArea: boolean;
  onProceed: (place: IssuePlace) => void;
  onClose: () => void;
}

/** Asks where the defect is: within the unit or outside of it. */
export function AddIssueSheet({ hasCommonArea, onProceed, onClose }: Props) {
  const [chosen, choose] = React.useState<IssuePlace>('internal');
  const { accent } = brandColours();
  const offered: IssuePlace[] = hasCommonArea ? ['internal', 'commonarea'] : ['internal'];
  return (
    <BottomSheet title="Add Issue" subtitle="Select issue type" onClose={onClose}>
      <View style={styles.choices} accessibilityRole="radiogroup">
        {offered.map((place) => {
          const isChosen = place === chosen;
          const ink = isChosen ? colours.white : colours.ink;
          return (
            <Touchable
              hasText
              key={place}
              accessibilityRole="radio"
              aria-checked={isChosen}
              onPress={() => choose(place)}
              style={[styles.choice, isChosen && { backgroundColor: accent, borderColor: accent }]}
            >
              <AppText bold colour={ink}>
                {places[place].title}
              </AppText>
              <AppText kind="small" colour={ink}>
                {places[place].text}
              </AppText>
            </Touchable>
          );
        })}
        <Button title="Proceed" onPress={() => onProceed(chosen)} />
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  choices: { gap: space.m },
  choice: { gap: space.xs, padding: space.l, borderRadius: radius.m, borderWidth: 1, borderColor: colours.line },
});
