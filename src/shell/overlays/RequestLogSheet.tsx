import { copyText } from '@/platform/clipboard';
import React from 'react';
import { Animated, Dimensions, PanResponder, ScrollView, StyleSheet, View } from 'react-native';
import { eventEmitter } from '@/core/eventEmitter';
import { Global } from '@/core/Global';
import { AppText, Button, colours, EmptyState, Icon, radius, space, Touchable } from '@/kit';
import { clearDatabase, fetchLatestLogsFromDb, type DebugApiLog } from '@/core/server/requestLog';

/** The newest requests of debug mode, on a sheet that can be drawn down while the app is used. */

interface State {
  logEntries: DebugApiLog[];
}

const rows = 6;
const interval = 5000;

function indented(text: string): string {
  try {
    return JSON.stringify(JSON.parse(text), null, 2);
  } catch {
    return text;
  }
}

export class RequestLogSheet extends React.Component<object, State> {
  state: State = { logEntries: [] };

  /** The heights at which the sheet rests. */
  private snapPoints = { low: Dimensions.get('window').height * 0.05, full: Dimensions.get('window').height * 0.9 };
  private resting = this.snapPoints.full;
  private height = new Animated.Value(this.resting);
  private timer?: ReturnType<typeof setInterval>;

  private drag = PanResponder.create({
    onStartShouldSetPanResponder: () => true,
    onPanResponderMove: (_, { dy }) => {
      const { low, full } = this.snapPoints;
      this.height.setValue(Math.max(low, Math.min(full, this.resting - dy)));
    },
    // A tap on the grip changes between the two heights.
    onPanResponderRelease: (_, { dy }) => this.rest(Math.abs(dy) < 8 ? this.resting === this.snapPoints.low : dy < 0),
  });

  componentDidMount() {
    void this.read();
    this.timer = setInterval(() => void this.read(), interval);
  }

  componentWillUnmount() {
    clearInterval(this.timer);
  }

  private rest(up: boolean) {
    this.resting = up ? this.snapPoints.full : this.snapPoints.low;
    Animated.spring(this.height, { toValue: this.resting, bounciness: 0, useNativeDriver: false }).start();
  }

  private read = async () => this.setState({ logEntries: await fetchLatestLogsFromDb(rows) });

  private close = () => {
    void clearDatabase();
    Global.BLN_DEBUG = !Global.BLN_DEBUG;
    eventEmitter.emit('toggleDebugModal');
  };

  render() {
    const { logEntries } = this.state;
    return (
      <Animated.View style={[styles.sheet, { height: this.height }]} testID="request-log">
        <View style={styles.grip} tabIndex={-1} {...this.drag.panHandlers} testID="request-log-grip">
          <View style={styles.bar} />
        </View>
        {logEntries.length ? (
          <>
            <View style={styles.controls}>
              <Button kind="plain" title="Close" onPress={this.close} />
              <Button kind="plain" title="Refresh" onPress={() => void this.read()} />
            </View>
            <ScrollView contentContainerStyle={styles.list}>
              {logEntries.map((entry) => (
                <Entry key={entry.id} entry={entry} />
              ))}
            </ScrollView>
          </>
        ) : (
          <EmptyState icon="document" text="No Data, please trigger any api by refresh or navigate" />
        )}
      </Animated.View>
    );
  }
}

/** A tap on a box copies what it stands for. */
function Entry({ entry }: { entry: DebugApiLog }) {
  const body = indented(entry.logentry);
  const copy = (text: string) => () => void copyText(text);
  return (
    <View style={styles.entry}>
      <Touchable hasText onPress={copy(entry.endpoint)} style={styles.box}>
        <AppText kind="label">Url :</AppText>
        <AppText kind="small" style={styles.code}>
          {entry.endpoint}
        </AppText>
      </Touchable>
      <Touchable hasText onPress={copy(body)} style={styles.box}>
        <AppText kind="label">Data :</AppText>
        <AppText kind="small" style={styles.code}>
          {body}
        </AppText>
      </Touchable>
      <Touchable hasText onPress={copy(indented(entry.response))} style={[styles.box, styles.copy]}>
        <Icon name="copy" size={16} />
        <AppText kind="label">Copy response</AppText>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    zIndex: 70,
    overflow: 'hidden',
    backgroundColor: colours.card,
    borderTopLeftRadius: radius.sheet,
    borderTopRightRadius: radius.sheet,
    boxShadow: '0px -6px 24px rgba(16, 35, 47, 0.2)',
  },
  grip: { height: 40, alignItems: 'center', justifyContent: 'center' },
  bar: { width: 40, height: 4, borderRadius: 2, backgroundColor: colours.inkFaint },
  controls: { flexDirection: 'row', justifyContent: 'space-between', paddingHorizontal: space.s },
  list: { padding: space.l, gap: space.xl },
  entry: { gap: space.s },
  box: { gap: 2, padding: space.m, borderRadius: radius.s, backgroundColor: colours.ground },
  copy: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 44 },
  code: { fontFamily: 'monospace' },
});
