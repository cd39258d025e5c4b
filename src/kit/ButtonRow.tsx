import React from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { space } from './theme';

/** Buttons side by side, all of one size. */
export function ButtonRow({ children }: { children: React.ReactNode }) {
  return (
    <View style={styles.row}>
      {React.Children.map(children, (button) =>
        React.isValidElement<{ style?: StyleProp<ViewStyle> }>(button) ? (
          <View style={styles.place}>{React.cloneElement(button, { style: [styles.whole, button.props.style] })}</View>
        ) : null,
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  place: { flex: 1 },
  whole: { flexGrow: 1, justifyContent: 'center' },
});
