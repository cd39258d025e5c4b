import React from 'react';
import { StyleSheet, View, type KeyboardTypeOptions, type TextInput } from 'react-native';
import { AppText } from './AppText';
import { Button } from './Button';
import { CodeField } from './CodeField';
import { PageHead } from './PageHead';
import { colours, space } from './theme';

interface Props {
  /** signIn: the field has the focus at once; registration: it waits for a tap, and the words differ a little. */
  kind: keyof typeof kinds;
  /** Where the code went, as it may be read by others. */
  sentTo: string;
  /** When the last code was sent, as `Date.now()` gives it. A minute later the next can be asked for. */
  sentAt: number;
  onResend: () => void | Promise<void>;
  /** Number of characters. */
  length: number;
  code: string;
  onChange: (code: string) => void;
  /** Enter was pressed. */
  onSubmit: () => void;
  keyboard?: KeyboardTypeOptions;
  /** For `focus()`, after a code that was wrong. */
  field?: React.Ref<TextInput>;
}

const kinds = {
  signIn: {
    focused: true,
    wait: (seconds: number) => `You are able to resend code after ${seconds} second(s)`,
    over: "Didn't receive code?",
  },
  registration: {
    focused: false,
    wait: (seconds: number) => `You will be able to resend code in ${seconds} second(s)`,
    over: "Didn't received the code?",
  },
};

/** Asks for the one-time code that was sent to somebody, and offers to send it again. */
export function CodeStep({ kind, sentTo, sentAt, onResend, length, code, onChange, onSubmit, keyboard, field }: Props) {
  return (
    <View style={styles.step}>
      <View style={styles.texts}>
        <PageHead kind="title" centred>
          Enter OTP Verification Code
        </PageHead>
        <AppText centred colour={colours.inkSoft}>
          Please enter the OTP code that have been sent to
        </AppText>
        <AppText centred bold snug>
          {/* The line is there from the start: nothing moves when it is known. */}
          {sentTo || '\u00a0'}
        </AppText>
      </View>
      <CodeField
        ref={field}
        length={length}
        value={code}
        onChange={onChange}
        onSubmit={onSubmit}
        keyboard={keyboard}
        autoFocus={kinds[kind].focused}
      />
      <ResendLine key={sentAt} {...{ kind, sentAt, onResend }} />
    </View>
  );
}

/** It counts by the clock, for timers rest while the app does. */
function ResendLine({ kind, sentAt, onResend }: Pick<Props, 'kind' | 'sentAt' | 'onResend'>) {
  const [now, setNow] = React.useState(Date.now);
  React.useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  // A clock that was set back doesn't make anybody wait longer.
  const left = 60 - Math.floor(Math.abs(now - sentAt) / 1000);
  return (
    <View style={styles.row}>
      <AppText kind="small" centred colour={colours.inkSoft}>
        {left > 0 ? kinds[kind].wait(left) : kinds[kind].over}
      </AppText>
      {left > 0 ? null : <Button kind="plain" icon="refresh" title="Resend" onPress={onResend} />}
    </View>
  );
}

const styles = StyleSheet.create({
  step: { gap: space.xl },
  texts: { gap: space.s },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', minHeight: 44 },
});
