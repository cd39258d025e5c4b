import React from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BrandTile } from '@/images/Logo';
import { AppText, colours, LiveRegion, radius, space, Touchable } from '@/kit';
import type { PushPayload } from '@/core/records';

interface Props {
  onPress: (payload: PushPayload) => void;
}

interface State {
  bln_ShowNotification: boolean;
  strNotificationTitle: string;
  strNotificationDescription: string;
  strNotificationData: PushPayload;
}

const hidden = -250;
const slide = 800;
const rest = 5000;

/** A push message along the upper edge: it slides in, stays for five seconds and slides out. */
export class PushBanner extends React.Component<Props, State> {
  state: State = {
    bln_ShowNotification: false,
    strNotificationTitle: '',
    strNotificationDescription: '',
    strNotificationData: {},
  };
  private offset = new Animated.Value(hidden);
  private movement?: Animated.CompositeAnimation;

  show(strNotificationTitle: string, strNotificationDescription: string, strNotificationData: PushPayload): void {
    this.setState({ bln_ShowNotification: true, strNotificationTitle, strNotificationDescription, strNotificationData });
    this.move(Animated.sequence([this.slideTo(0), Animated.delay(rest), this.slideTo(hidden)]));
  }

  hide(): void {
    this.movement?.stop();
    this.setState({ bln_ShowNotification: false });
  }

  /** In place of the movement under way: an earlier message must not take a later one with it. */
  private move(movement: Animated.CompositeAnimation): void {
    this.movement?.stop();
    this.movement = movement;
    movement.start(({ finished }) => finished && this.setState({ bln_ShowNotification: false }));
  }

  private slideTo(toValue: number) {
    return Animated.timing(this.offset, { toValue, duration: slide, useNativeDriver: false });
  }

  private press = () => {
    this.move(this.slideTo(hidden));
    this.props.onPress(this.state.strNotificationData);
  };

  render() {
    const { bln_ShowNotification, strNotificationTitle, strNotificationDescription, strNotificationData } = this.state;
    if (!bln_ShowNotification || strNotificationData.type === 'intercom') return null;
    return (
      <Animated.View style={[styles.place, { transform: [{ translateY: this.offset }] }]}>
        <Touchable hasText onPress={this.press}>
          <Card title={strNotificationTitle || 'lumo app'} description={strNotificationDescription} />
        </Touchable>
      </Animated.View>
    );
  }
}

function Card({ title, description }: { title: string; description: string }) {
  const { top } = useSafeAreaInsets();
  return (
    <LiveRegion style={[styles.card, { paddingTop: top + space.l }]}>
      <BrandTile size={40} />
      <View style={styles.texts}>
        <AppText bold numberOfLines={2} style={styles.title}>
          {title}
        </AppText>
        {description ? (
          <AppText numberOfLines={3} colour={colours.inkSoft} style={styles.description}>
            {description}
          </AppText>
        ) : null}
      </View>
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 60 },
  card: {
    flexDirection: 'row',
    gap: space.l,
    padding: space.l,
    borderBottomLeftRadius: radius.l,
    borderBottomRightRadius: radius.l,
    backgroundColor: colours.card,
    boxShadow: '0px 6px 24px rgba(16, 35, 47, 0.18)',
  },
  texts: { flex: 1, gap: 4, paddingRight: space.xl },
  title: { fontSize: 15, lineHeight: 20 },
  description: { fontSize: 14, lineHeight: 19 },
});
