import { useIsFocused } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BarDecoration, Skyline } from '@/images/Illustrations';
import { BrandLogo } from '@/images/Logo';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  brandColours,
  colours,
  isSmallPhone,
  Icon,
  IconButton,
  Page,
  Steady,
  radius,
  shadow,
  space,
  Touchable,
} from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { isIOS } from '@/core/phone/phone';
import { DebugHold, DebugPanels } from './debugSwitch';
import type { Home } from './homeState';
import { BannerCarousel } from './BannerCarousel';
import { PropertyPicker } from '@/kit/PropertyPicker';
import { PropertyCard } from './PropertyCard';
import { ContentPopup } from './ContentPopup';
import { EotSheet } from './reminders';
import { clickUnitSelected } from './unitSelection';
import { ContentStrips } from './ContentStrips';

/** The brand's layout of the home screen. It reads the state record on every drawing. */
export function HomeLayout({ home, onRefresh, onRetry }: { home: Home; onRefresh: () => void; onRetry: () => void }) {
  const { bln_Loading, refreshing, blnPulled, strLoadingMessage } = home.state;
  const inFront = useIsFocused();
  // Nobody sees what moves behind another screen, and some have asked their phone for less of it.
  const isCalm = useReducedMotion();
  const moves = inFront && !isCalm;
  return (
    <Page
      title="Home"
      header={<TopBar home={home} />}
      scroll
      // On iPhones the indicator pushes the content down: there it only answers a pull.
      refreshing={refreshing && (blnPulled || !isIOS())}
      onRefresh={onRefresh}
      loading={bln_Loading}
      loadingMessage={strLoadingMessage}
      tabs
      style={[styles.body, isLumo() && styles.cardFirst]}
      cover={Global.LOGINDETECTED ? null : <GuestBanner home={home} />}
      layers={
        <>
          <DebugHold home={home} />
          {Global.LOGINDETECTED && home.state.blnProperty ? (
            <PropertyPicker
              projects={home.state.str_ProjectList}
              chosen={Global.UNIT_ID}
              onChoose={(unit, project) => {
                Global.BLN_READ = false;
                clickUnitSelected(home, unit.id ?? '', project.id ?? '');
              }}
              onClose={() => home.setState({ blnProperty: false })}
            />
          ) : null}
          <EotSheet home={home} />
          <DebugPanels home={home} />
          {inFront ? <ContentPopup home={home} /> : null}
        </>
      }
    >
      <Steady style={styles.content}>
        {isLumo() ? (
          <>
            <PropertyCard home={home} onRetry={onRetry} />
            <BannerCarousel home={home} moves={moves} />
            <ContentStrips home={home} moves={moves} />
          </>
        ) : (
          <>
            <BannerCarousel home={home} moves={moves} covered={overlap} />
            <View style={styles.panel}>
              <PropertyCard home={home} onRetry={onRetry} />
              <View style={styles.end}>
                <Skyline colour={brandColours().accentSoft} />
              </View>
            </View>
          </>
        )}
      </Steady>
    </Page>
  );
}

/** The default brand's card lies with its round corners over the lower edge of the banners. */
const overlap = 20;

function TopBar({ home }: { home: Home }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { backgroundColor: brandColours().bar, paddingTop: top, height: top + 52 }]}>
      {isLumo() ? (
        <View style={styles.decoration} pointerEvents="none">
          <BarDecoration height={top + 52} />
        </View>
      ) : null}
      <BrandLogo height={30} onColour />
      <View style={styles.controls}>
        {Global.LOGINDETECTED ? (
          <IconButton icon="bell" label="Inbox" colour={colours.white} onPress={() => home.open('InboxScreen')} />
        ) : null}
        <IconButton icon="menu" label="Menu" colour={colours.white} onPress={clickMenu} />
      </View>
    </View>
  );
}

/** The way in for those who are not signed in. */
function GuestBanner({ home }: { home: Home }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Touchable
      hasText
      onPress={() => home.open('LoginScreen')}
      style={[styles.guest, { bottom: (isLumo() ? 0 : bottom) + space.m }]}
    >
      <View style={styles.decoration} pointerEvents="none">
        <BarDecoration width={170} height={68} />
      </View>
      <View>
        <AppText snug bold colour={brandColours().bar}>
          Welcome to LUMO app!
        </AppText>
        <AppText snug kind="small" colour={colours.white}>
          Login / Sign Up
        </AppText>
      </View>
      <Icon name="right" colour={colours.white} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  body: { padding: 0, paddingBottom: 0, backgroundColor: colours.white },
  content: { flexGrow: 1, gap: space.l },
  cardFirst: { paddingTop: isSmallPhone ? space.xs : space.l },
  panel: {
    flexGrow: 1,
    marginTop: -overlap - space.l,
    paddingTop: space.l,
    borderTopLeftRadius: overlap,
    borderTopRightRadius: overlap,
    backgroundColor: colours.white,
  },
  end: { flexGrow: 1, justifyContent: 'flex-end', paddingTop: space.xl },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: space.l,
    paddingRight: space.s,
  },
  decoration: { position: 'absolute', top: 0, right: 0 },
  controls: { flexDirection: 'row' },
  guest: {
    position: 'absolute',
    alignSelf: 'center',
    width: '92%',
    height: 68,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: space.xl,
    paddingRight: space.l,
    borderRadius: radius.round,
    backgroundColor: '#000000',
    overflow: 'hidden',
    ...shadow,
  },
});
