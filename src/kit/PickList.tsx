import { FlatList, StyleSheet } from 'react-native';
import type { PickItem } from '@/core/dialogs';
import { searchFor } from '@/core/helpers/search';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { NothingFound, SearchedRows } from './SearchedRows';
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

/** The rows of a sheet to choose from, with a search field when they are many. */
export function PickList({ placeholder, items, chosen, search, onChoose }: Props) {
  const rowsFor = (typed: string) => {
    const matches = searchFor(typed);
    const found = items.filter(({ label }) => matches(label));
    return typed || placeholder === undefined ? found : [{ value: '', label: placeholder.trim() }, ...found];
  };
  return (
    <SearchedRows many={items.length >= 10} placeholder={search}>
      {(typed) => (
        <FlatList
          data={rowsFor(typed)}
          // A value may stand in the list twice.
          keyExtractor={({ value }, index) => `${index} ${value}`}
          keyboardShouldPersistTaps="handled"
          initialNumToRender={14}
          ListEmptyComponent={NothingFound}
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
      )}
    </SearchedRows>
  );
}

const styles = StyleSheet.create({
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
});
