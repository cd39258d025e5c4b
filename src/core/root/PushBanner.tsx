import React from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BrandTile } from '@/images/Logo';
import { AppText, colours, radius, space, Touchable } from '../kit';
import type { PushPayload } from '../records';

export interface Notice {
  title: string;
  description: string;
  payload: PushPayload;
}

interface Props {
  onPress: (payload: PushPayload) => void;
}

interface State {
  notice?: Notice;
}

const hidden = -250;
const slide = 800;
const rest = 5000;

/** A push message along the upper edge: it slides in, stays for five seconds and slides out. */
export class PushBanner extends React.Component<Props, State> {
  state: State = {};
  private offset = new Animated.Value(hidden);

  show(notice: Notice): void {
    this.setState({ notice });
    Animated.sequence([this.slideTo(0), Animated.delay(rest), this.slideTo(hidden)]).start(this.end);
  }

  private slideTo(toValue: number) {
    return Animated.timing(this.offset, { toValue, duration: slide, useNativeDriver: false });
  }

  private end = ({ finished }: { finished: boolean }) => {
    if (finished) this.setState({ notice: undefined });
  };

  private press = () => {
    const { notice } = this.state;
    this.slideTo(hidden).start(this.end);
    if (notice) this.props.onPress(notice.payload);
  };

  render() {
    const { notice } = this.state;
    if (!notice || notice.payload.type === 'intercom') return null;
    return (
      <Animated.View style={[styles.place, { transform: [{ translateY: this.offset }] }]}>
        <Touchable onPress={this.press} testID="push-banner">
          <BannerCard {...notice} />
        </Touchable>
      </Animated.View>
    );
  }
}

function BannerCard({ title, description }: Notice) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.card, { paddingTop: top + space.l }]} accessibilityLiveRegion="polite">
      <BrandTile size={40} />
      <View style={styles.texts}>
        <AppText bold numberOfLines={2} style={styles.title}>
          {title || 'lumo app'}
        </AppText>
        {description ? (
          <AppText numberOfLines={3} colour={colours.inkSoft} style={styles.description}>
            {description}
          </AppText>
        ) : null}
      </View>
    </View>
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
