import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from './Button';
import { space } from './theme';

/** Buttons side by side, all of one width and one height. */
export function ButtonRow({ children }: { children: React.ReactNode }) {
  return (
    <View style={styles.row}>
      {React.Children.map(children, (button) =>
        button ? (
          <View style={styles.place}>
            {React.isValidElement<Stretched>(button) && button.type === Button
              ? React.cloneElement(button, { style: [button.props.style, styles.whole] })
              : button}
          </View>
        ) : null,
      )}
    </View>
  );
}

type Stretched = React.ComponentProps<typeof Button>;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  place: { flex: 1, justifyContent: 'center' },
  whole: { flexGrow: 1 },
});
