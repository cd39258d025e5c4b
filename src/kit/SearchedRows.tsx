import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Field } from './Field';
import { colours, space } from './theme';

interface Props {
  /** There are so many that typing finds one sooner than scrolling. */
  many: boolean;
  /** What the search field says while it is empty. */
  placeholder?: string;
  /** Draws the list of those that match what was typed. */
  children: (typed: string) => React.ReactNode;
}

/** The rows of a sheet, with a search field above them when they are many. */
export function SearchedRows({ many, placeholder = 'Search', children }: Props) {
  const [text, setText] = React.useState('');
  return (
    <View style={[styles.room, many && styles.tall]}>
      {many ? (
        <Field placeholder={placeholder} value={text} onChangeText={setText} autoCorrect={false} returnKeyType="search" />
      ) : null}
      {children(text.trim())}
    </View>
  );
}

export const NothingFound = () => (
  <AppText centred colour={colours.inkSoft} style={styles.none}>
    Nothing found
  </AppText>
);

const styles = StyleSheet.create({
  room: { flexShrink: 1, gap: space.s },
  // It keeps its place while the search shortens it.
  tall: { height: 1000 },
  none: { padding: space.xl },
});
