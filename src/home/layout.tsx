import React, { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BrandLogo } from '@/images/Logo';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  brandColours,
  colours,
  Icon,
  Page,
  radius,
  shadow,
  space,
  Touchable,
  touchSize,
  type IconName,
} from '@/core/kit';
import { clickMenu } from '@/core/menu/drawer';
import { openRoute } from '@/core/navigation/openRoute';
import { DebugHold, DebugPanels } from './debugSwitch';
import type { HomeScreen } from './HomeScreen';
import { _onRefresh } from './loading';
import { PropertyPicker } from './picker';
import { PropertyCard } from './propertyCard';
import { ContentPopup, EotSheet } from './reminders';
import { BannerCarousel, ContentStrips } from './strips';

/** The brand's layout of the home screen. It reads the state record on every drawing. */
export function HomeLayout({ screen }: { screen: HomeScreen }) {
  const { bln_Loading, refreshing, strLoadingMessage } = screen.state;
  const inFront = useInFront(screen);
  const banners = <BannerCarousel screen={screen} inFront={inFront} />;
  const card = <PropertyCard screen={screen} />;
  return (
    <Page
      title="Home"
      header={<TopBar />}
      scroll
      refreshing={refreshing}
      onRefresh={() => _onRefresh(screen)}
      loading={bln_Loading}
      loadingMessage={strLoadingMessage}
      tabs
      style={[styles.body, isLumo() && Global.LOGINDETECTED && styles.cardFirst]}
      layers={
        <>
          {Global.LOGINDETECTED ? null : <GuestBanner />}
          <DebugHold screen={screen} />
          <PropertyPicker screen={screen} />
          <EotSheet screen={screen} />
          <DebugPanels screen={screen} />
          {inFront ? <ContentPopup screen={screen} /> : null}
        </>
      }
    >
      {isLumo() ? card : banners}
      {isLumo() ? banners : card}
      <ContentStrips screen={screen} />
    </Page>
  );
}

/** Whether the screen is the one that the user looks at. */
function useInFront({ props: { navigation } }: HomeScreen): boolean {
  const [inFront, setInFront] = useState(() => navigation.isFocused());
  useEffect(() => {
    const endings = [
      navigation.addListener('focus', () => setInFront(true)),
      navigation.addListener('blur', () => setInFront(false)),
    ];
    return () => endings.forEach((end) => end());
  }, [navigation]);
  return inFront;
}

function TopBar() {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.bar, { backgroundColor: brandColours().bar, paddingTop: top, height: top + 52 }]}>
      {isLumo() ? (
        <View style={styles.decoration} pointerEvents="none">
          <View style={styles.sun} />
        </View>
      ) : null}
      <BrandLogo height={30} onColour />
      <View style={styles.controls}>
        {Global.LOGINDETECTED ? <Control icon="bell" label="Inbox" onPress={() => openRoute('InboxScreen')} /> : null}
        <Control icon="menu" label="Menu" onPress={clickMenu} />
      </View>
    </View>
  );
}

function Control({ icon, label, onPress }: { icon: IconName; label: string; onPress: () => void }) {
  return (
    <Touchable label={label} onPress={onPress} style={styles.control}>
      <Icon name={icon} colour={colours.white} />
    </Touchable>
  );
}

/** The way in for those who are not signed in. */
function GuestBanner() {
  const { bottom } = useSafeAreaInsets();
  return (
    <Touchable
      onPress={() => openRoute('LoginScreen')}
      style={[styles.guest, { bottom: bottom + (isLumo() ? 64 : 0) + space.m }]}
    >
      <View style={styles.guestSun} />
      <View>
        <AppText bold colour={brandColours().bar}>
          Welcome to LUMO app!
        </AppText>
        <AppText kind="small" colour={colours.white}>
          Login / Sign Up
        </AppText>
      </View>
      <Icon name="right" colour={colours.white} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  body: { padding: 0, gap: space.l, backgroundColor: colours.white },
  cardFirst: { paddingTop: space.l },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingLeft: space.l,
    paddingRight: space.s,
  },
  decoration: { position: 'absolute', top: 0, right: 0, bottom: 0, width: 140, overflow: 'hidden' },
  sun: {
    position: 'absolute',
    right: -30,
    top: -60,
    width: 150,
    height: 150,
    borderRadius: 75,
    backgroundColor: 'rgba(255, 255, 255, 0.14)',
  },
  controls: { flexDirection: 'row' },
  control: { width: touchSize, height: touchSize, alignItems: 'center', justifyContent: 'center' },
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
  guestSun: {
    position: 'absolute',
    right: -20,
    top: -20,
    width: 130,
    height: 130,
    borderRadius: 65,
    backgroundColor: 'rgba(0, 186, 181, 0.35)',
  },
});
