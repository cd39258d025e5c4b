import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours, Icon, radius, space } from '@/kit';
import { answerCall, endCall, ringingCall, watchCall } from '@/platform/callScreen.web';

/** Stands in for the phone's screen of incoming calls. */
export class CallCard extends React.Component {
  private release?: () => void;

  componentDidMount() {
    this.release = watchCall(() => this.forceUpdate());
  }

  componentWillUnmount() {
    this.release?.();
  }

  render() {
    const call = ringingCall();
    if (!call) return null;
    return (
      <View style={styles.card} role="dialog" aria-label="Incoming call">
        <View style={styles.caller}>
          <View style={styles.disc}>
            <Icon name="phone" colour={colours.white} size={20} />
          </View>
          <View style={styles.texts}>
            <AppText kind="small" colour="#B9C6CF">
              Incoming call
            </AppText>
            <AppText kind="heading" colour={colours.white} numberOfLines={1}>
              {call.caller || 'Intercom'}
            </AppText>
          </View>
        </View>
        <View style={styles.answers}>
          <Button title="Decline" kind="danger" onPress={() => endCall(call.uuid)} style={styles.answer} />
          <Button title="Answer" onPress={answerCall} style={[styles.answer, styles.accept]} />
        </View>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  card: {
    position: 'absolute',
    top: space.m,
    left: space.m,
    right: space.m,
    zIndex: 200,
    padding: space.l,
    gap: space.l,
    borderRadius: radius.sheet,
    backgroundColor: '#1B2A36',
    boxShadow: '0px 12px 40px rgba(9, 22, 32, 0.45)',
  },
  caller: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  disc: {
    width: 44,
    height: 44,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.success,
  },
  texts: { flex: 1 },
  answers: { flexDirection: 'row', gap: space.m },
  answer: { flex: 1 },
  accept: { backgroundColor: colours.success },
});
