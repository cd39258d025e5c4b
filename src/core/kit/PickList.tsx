import React from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import type { PickItem } from '../dialogs/alerts';
import { AppText } from './AppText';
import { Field } from './Field';
import { Icon } from './Icon';
import { Touchable } from './Touchable';
import { brandColours, colours, radius, space } from './theme';

interface Props {
  /** The first row: the way to choose nothing. */
  placeholder?: string;
  items: PickItem[];
  chosen?: string;
  /** What the search field says while it is empty. */
  search?: string;
  onChoose: (value: string) => void;
}

/** From this many rows on, typing finds one sooner than scrolling. */
const manyItems = 10;

/** The rows of a sheet to choose from, with a search field when they are many. */
export function PickList({ placeholder, items, chosen, search = 'Search', onChoose }: Props) {
  const [text, setText] = React.useState('');
  const sought = text.trim().toLowerCase();
  const found = sought ? items.filter(({ label }) => label.toLowerCase().includes(sought)) : items;
  const rows = sought || placeholder === undefined ? found : [{ value: '', label: placeholder }, ...found];
  const searches = items.length >= manyItems;
  return (
    <View style={[styles.list, searches && styles.tall]}>
      {searches ? (
        <Field placeholder={search} value={text} onChangeText={setText} autoCorrect={false} returnKeyType="search" />
      ) : null}
      <FlatList
        data={rows}
        // A value may stand in the list twice.
        keyExtractor={({ value }, index) => `${index} ${value}`}
        keyboardShouldPersistTaps="handled"
        initialNumToRender={14}
        ListEmptyComponent={
          <AppText centred colour={colours.inkSoft} style={styles.none}>
            Nothing found
          </AppText>
        }
        renderItem={({ item: { value, label } }) => {
          const isChosen = !!value && value === chosen;
          return (
            <Touchable
              hasText
              aria-selected={isChosen}
              onPress={() => onChoose(value)}
              style={[styles.row, isChosen && { backgroundColor: brandColours().accentSoft }]}
            >
              <AppText bold={isChosen} colour={value ? colours.ink : colours.inkSoft} style={styles.text}>
                {label}
              </AppText>
              {isChosen ? <Icon name="check" size={20} colour={brandColours().accent} /> : null}
            </Touchable>
          );
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flexShrink: 1, gap: space.s },
  // It keeps its place while the search shortens it.
  tall: { height: 1000 },
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    borderRadius: radius.m,
  },
  text: { flex: 1 },
  none: { padding: space.xl },
});
