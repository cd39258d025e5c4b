import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Tick } from './Tick';
import { TouchArea, Touchable } from './Touchable';
import { colours, space, touchSize, type } from './theme';

interface Props {
  ticked: boolean;
  onToggle: () => void;
  /** It is missing: the box says so beside a text whose end, and what stands below it, may be out of sight. */
  wrong?: boolean;
  /** What a screen reader says of the box, when the text is long: that is then read by itself. */
  label?: string;
  /** The text beside the box. It can be pressed, too, unless it holds links of its own. */
  children: React.ReactNode;
}

/** A round box to tick, and what is agreed to by it. */
export function TickLine({ ticked, onToggle, wrong, label, children }: Props) {
  const isPlain = typeof children === 'string';
  const isName = isPlain && !label;
  const text = (
    <AppText colour={colours.inkSoft} style={styles.text}>
      {children}
    </AppText>
  );
  return (
    <View style={styles.line}>
      <Touchable
        accessibilityRole="checkbox"
        aria-checked={ticked}
        label={label ?? (isPlain ? children : 'I agree')}
        onPress={onToggle}
        style={isName && styles.whole}
      >
        <View style={styles.place}>
          <Tick ticked={ticked} wrong={wrong} />
        </View>
        {isName ? text : null}
      </Touchable>
      {isName ? null : isPlain ? (
        <TouchArea onPress={onToggle} style={styles.beside}>
          {text}
        </TouchArea>
      ) : (
        text
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.xs, marginLeft: -space.s },
  whole: { flex: 1, flexDirection: 'row', gap: space.xs },
  beside: { flex: 1, flexDirection: 'row' },
  place: { width: touchSize, height: touchSize, alignItems: 'center', justifyContent: 'center' },
  // The box stands beside the first line, however long the text is.
  text: { flex: 1, paddingTop: (touchSize - type.body.lineHeight) / 2 },
});
