import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, BottomSheet, brandColours, colours, radius, space, Touchable } from '@/core/kit';
import { groupings, type Grouping } from './grouping';

interface Props {
  chosen: Grouping;
  onChoose: (grouping: Grouping) => void;
  onClose: () => void;
}

/** Chooses by what the issues are grouped. */
export function GroupingSheet({ chosen, onChoose, onClose }: Props) {
  const { bar } = brandColours();
  return (
    <BottomSheet title="Filter Issue" subtitle="Select to filter issue list." onClose={onClose}>
      <View style={styles.choices}>
        {groupings.map((grouping) => {
          const isChosen = grouping === chosen;
          return (
            <Touchable
              hasText
              key={grouping}
              accessibilityRole="radio"
              aria-checked={isChosen}
              onPress={() => onChoose(grouping)}
              style={[styles.choice, isChosen && { backgroundColor: bar, borderColor: bar }]}
            >
              <AppText bold colour={isChosen ? colours.white : colours.ink}>
                {grouping}
              </AppText>
            </Touchable>
          );
        })}
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  choices: { flexDirection: 'row', gap: space.s, paddingTop: space.l, borderTopWidth: 1, borderTopColor: colours.line },
  choice: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: '#E8E8E8',
    backgroundColor: colours.white,
  },
});
