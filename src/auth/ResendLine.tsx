import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours } from '@/core/kit';

interface Props {
  /** Counts down anew from 60 whenever this changes. */
  round: number;
  onResend: () => void;
}

interface State {
  intCountDown: number;
}

/** Tells when a one-time code can be asked for again, and then offers it. */
export class ResendLine extends React.Component<Props, State> {
  state: State = { intCountDown: 60 };
  private timer?: ReturnType<typeof setInterval>;

  componentDidMount() {
    this.timer = setInterval(() => this.setState(({ intCountDown }) => ({ intCountDown: Math.max(0, intCountDown - 1) })), 1000);
  }

  componentDidUpdate({ round }: Props) {
    if (round !== this.props.round) this.setState({ intCountDown: 60 });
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
