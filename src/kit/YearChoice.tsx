import React from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { AppText } from './AppText';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, touchSize } from './theme';

interface Props {
  chosen: number;
  /** The earliest year. */
  from?: number;
  onChoose: (year: number) => void;
}

/** Years to choose from, those of a birthday too. The latest stand first. */
export function YearChoice({ chosen, from, onChoose }: Props) {
  const [last] = React.useState(() => new Date().getFullYear() + 10);
  const first = from ?? last - 110;
  const list = React.useRef<ScrollView>(null);
  // A year that lies far back stands in the middle.
  const start = Math.max(0, Math.floor((last - chosen) / 4) - 2) * height;
  return (
    <ScrollView
      ref={list}
      style={styles.room}
      contentContainerStyle={styles.grid}
      nestedScrollEnabled
      onLayout={() => list.current?.scrollTo({ y: start, animated: false })}
    >
      {Array.from({ length: last - first + 1 }, (_, index) => last - index).map((year) => (
        <Touchable
          key={year}
          hasText
          aria-selected={year === chosen}
          onPress={() => onChoose(year)}
          style={[styles.year, year === chosen && { backgroundColor: brandColours().accent }]}
        >
          <AppText snug colour={year === chosen ? colours.white : colours.ink}>
            {year}
          </AppText>
        </Touchable>
      ))}
    </ScrollView>
  );
}

const height = touchSize + 4;

const styles = StyleSheet.create({
  // As high as the weeks of a month, so that nothing moves.
  room: { height: 6 * height },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  year: { width: '25%', height, alignItems: 'center', justifyContent: 'center', borderRadius: radius.m },
});
