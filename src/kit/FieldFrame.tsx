import React from 'react';
import { StyleSheet, View, type Text } from 'react-native';
import { takeFocus, type Place } from '@/platform/focus';
import { AppText } from './AppText';
import { LiveRegion } from './LiveRegion';
import { colours } from './theme';
import { IntoView } from './intoView';

interface Props {
  label?: string;
  /** A star says that the field has to be filled in. */
  required?: boolean;
  /** Shown under the field in red. */
  error?: string;
  children: React.ReactNode;
}

/** What belongs to every field of a form: the label above it, and the line that says what is wrong. */
export function FieldFrame({ label, required, error, children }: Props) {
  // What is found wrong is shown to whoever has scrolled past it.
  const box = React.useRef<View>(null);
  const name = React.useRef<React.ComponentRef<typeof Text>>(null);
  const intoView = React.useContext(IntoView);
  const isWrong = React.useRef(!!error);
  React.useEffect(() => {
    if (error && !isWrong.current && box.current) {
      intoView(box.current);
      // Whoever has just emptied it types on.
      takeFocus(name.current as unknown as Place | null, box.current as unknown as Place);
    }
    isWrong.current = !!error;
  });
  return (
    <View ref={box} style={styles.box}>
      {label ? (
        <AppText ref={name} kind="label" colour={colours.inkSoft}>
          {required ? (
            <AppText kind="label" colour={colours.dangerText}>
              {'* '}
            </AppText>
          ) : null}
          {label}
        </AppText>
      ) : null}
      {children}
      <LiveRegion role={error ? 'alert' : undefined}>
        {error ? (
          <AppText kind="small" colour={colours.dangerText}>
            {error}
          </AppText>
        ) : null}
      </LiveRegion>
    </View>
  );
}

const styles = StyleSheet.create({ box: { gap: 6 } });
