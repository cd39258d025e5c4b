import React from 'react';
import { StyleSheet, TextInput, View } from 'react-native';
import { Icon } from './Icon';
import { IconButton } from './IconButton';
import { brandColours, colours, radius, space, textScale, touchSize, type } from './theme';

interface Props {
  placeholder: string;
  value: string;
  onChange: (text: string) => void;
  /** A button at its end opens a filter. */
  onFilter?: () => void;
  /** The filter is on. */
  isFiltered?: boolean;
}

/** The field above a list that narrows it with each letter. What matches is found with `searchFor`. */
export function SearchField({ placeholder, value, onChange, onFilter, isFiltered }: Props) {
  const { accent, accentSoft } = brandColours();
  const field = React.useRef<TextInput>(null);
  const clear = () => {
    onChange('');
    field.current?.focus();
  };
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <Icon name="search" size={20} colour={colours.inkSoft} />
        <TextInput
          ref={field}
          accessibilityLabel={placeholder}
          placeholder={placeholder}
          placeholderTextColor={colours.inkHint}
          value={value}
          onChangeText={onChange}
          allowFontScaling={false}
          autoCorrect={false}
          autoCapitalize="none"
          returnKeyType="search"
          style={[styles.input, { fontSize: type.body.fontSize * textScale() }]}
        />
        {value ? <IconButton icon="close" label="Clear" size={18} colour={colours.inkSoft} onPress={clear} /> : null}
      </View>
      {onFilter ? (
        <IconButton
          icon="filter"
          label={isFiltered ? 'Filter, on' : 'Filter'}
          size={20}
          colour={isFiltered ? colours.white : accent}
          ground={isFiltered ? accent : accentSoft}
          onPress={onFilter}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  field: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: touchSize,
    paddingLeft: space.m,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colours.edge,
    backgroundColor: colours.white,
  },
  // A line height would cut descenders in one-line fields on Android.
  input: {
    ...type.body,
    lineHeight: undefined,
    flex: 1,
    // Browsers would take room from the icons beside it.
    minWidth: 0,
    minHeight: touchSize,
    padding: 0,
    color: colours.ink,
    // The browser's own mark of focus, which ignores the width in its own style.
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
});
