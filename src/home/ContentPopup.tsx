import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Button, colours, IconButton, Layer, Picture, radius, space, Steady } from '@/kit';
import type { RouteName } from '@/core/navigation/routeTable';
import type { NoticeRecord, RewardRecord } from '@/core/records';
import type { Home } from './homeState';

/**
 * The popup advertises one announcement, event or reward in each run of the app: the first that wants it.
 * The announcement and reward loads offer theirs.
 */
export function offerPopup(home: Home, record: NoticeRecord | RewardRecord, from: 'client' | 'community' | 'rewards'): void {
  if (Global.POPUP) return;
  Global.POPUP = true;
  const popup = { objPopup: record, blnPopup: true };
  if (from === 'rewards') home.setState({ ...popup, strTypePopUp: 'rewards', strButtonPopup: 'Find Out More ' });
  else {
    const { category = '', popup_button = '' } = record as NoticeRecord;
    home.setState({ ...popup, strTypePopUp: category, strButtonPopup: popup_button, strTitleNav: from });
  }
}

export function ContentPopup({ home }: { home: Home }) {
  const [shape, setShape] = useState(4 / 3);
  const { blnPopup, objPopup, strButtonPopup } = home.state;
  if (!blnPopup || !objPopup) return null;
  const close = () => home.setState({ blnPopup: false });
  const open = () => {
    close();
    openPopup(home);
  };
  return (
    <Layer label={objPopup.title ?? 'News'} place="centre" onClose={close}>
      <Steady style={styles.card}>
        <Picture
          decorative
          source={objPopup.cover ?? ''}
          placeholder="picture"
          // A poster stands upright, a photo lies.
          onLoad={({ width, height }) => setShape(Math.min(1.5, Math.max(0.72, width / height)))}
          style={{ width: '100%', aspectRatio: shape }}
        />
        <View style={styles.foot}>
          {/* The picture may be missing, or not tell what this is about. */}
          <AppText kind="heading" centred numberOfLines={2}>
            {objPopup.title}
          </AppText>
          <Button title={strButtonPopup || ' View More '} onPress={open} />
        </View>
        <IconButton
          icon="close"
          label="Close"
          onPress={close}
          size={20}
          colour={colours.white}
          ground="rgba(9, 22, 32, 0.45)"
          style={styles.close}
        />
      </Steady>
    </Layer>
  );
}

function openPopup(home: Home): void {
  const { objPopup: data, strTypePopUp, strTitleNav } = home.state;
  const news = strTitleNav === 'client' ? 'AnnouncementDetailsScreen' : 'CommunityNoticeDetailsScreen';
  const routes: Record<string, RouteName> = { events: 'EventDetailsScreen', rewards: 'RewardsMainScreen', news };
  const route = routes[strTypePopUp];
  if (route) home.open(route, { data });
}

const styles = StyleSheet.create({
  card: { borderRadius: radius.sheet, overflow: 'hidden', backgroundColor: colours.card },
  foot: { padding: space.l, gap: space.l },
  close: { position: 'absolute', top: space.s, right: space.s },
});
