import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours } from '@/core/kit';

interface Props {
  onResend: () => void | Promise<void>;
}

interface State {
  intCountDown: number;
}

/** Tells when a one-time code can be asked for again, and then offers it. A new `key` counts down anew. */
export class ResendLine extends React.Component<Props, State> {
  state: State = { intCountDown: 60 };
  private timer?: ReturnType<typeof setInterval>;

  componentDidMount() {
    this.timer = setInterval(() => this.setState(({ intCountDown }) => ({ intCountDown: Math.max(0, intCountDown - 1) })), 1000);
  }

  componentWillUnmount() {
    clearInterval(this.timer);
  }

  render() {
    const { intCountDown } = this.state;
    return (
      <View style={styles.row}>
        <AppText kind="small" colour={colours.inkSoft}>
          {intCountDown ? `You are able to resend code after ${intCountDown} second(s)` : "Didn't receive code?"}
        </AppText>
        {intCountDown ? null : <Button kind="plain" icon="refresh" title="Resend" onPress={this.props.onResend} />}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', minHeight: 44 },
});
