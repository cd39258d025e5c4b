import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from './Button';
import { space } from './theme';

/** Buttons side by side, all of one width and one height. Where one says more than "Cancel", all keep their texts small. */
export function ButtonRow({ children }: { children: React.ReactNode }) {
  const buttons = React.Children.toArray(children).filter(isButton);
  const snug = buttons.some(({ props }) => props.title.length > 6);
  return (
    <View style={styles.row}>
      {React.Children.map(children, (button) =>
        button ? (
          <View style={styles.place}>
            {isButton(button) ? React.cloneElement(button, { snug, style: [button.props.style, styles.whole] }) : button}
          </View>
        ) : null,
      )}
    </View>
  );
}

const isButton = (child: React.ReactNode): child is React.ReactElement<React.ComponentProps<typeof Button>> =>
  React.isValidElement(child) && child.type === Button;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  place: { flex: 1, justifyContent: 'center' },
  whole: { flexGrow: 1 },
});
