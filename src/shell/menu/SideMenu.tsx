import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { BrandLogo } from '@/images/Logo';
import type { RouteName } from '@/core/navigation/routeTable';
import { installedVersion } from '@/platform/device';
import { eventEmitter } from '@/core/eventEmitter';
import { Global, isLumo } from '@/core/Global';
import { AppText, brandColours, colours, Icon, onColour, Picture, PlaceNames, radius, space, Touchable } from '@/kit';
import { openRoute } from '@/core/navigation/openRoute';
import type { HomeTile } from '@/core/records';
import { closeDrawer } from '@/core/navigation/sideMenu';
import { openUnitEntry, unitEntries } from './unitEntries';
import { clickLogoutButton } from '@/outbox/askLogout';
import { LogoutButton, MenuRow } from './MenuRow';
import { OwnerCentreSection } from './OwnerCentreSection';
import { WhileOpen } from './WhileOpen';

/** Closes the drawer and opens a screen. */
function leaveFor(route: RouteName | '', page?: string): void {
  closeDrawer();
  if (page !== undefined) Global.CURRENT_PAGE = page;
  if (route) openRoute(route);
}

function openHome(): void {
  if (isLumo()) Global.PAGESFORTABBAR = 'HomeScreen';
  leaveFor('HomeScreen', 'HOME');
}

function openClientEntry({ key, name, screen }: HomeTile): void {
  if (key !== 'whats-new') Global.PAGESFORTABBAR = screen;
  leaveFor(screen, name);
}

function showQRCode(): void {
  // A second tap on the menu that is closing would take it away again.
  if (!Global.DRAWER) return;
  closeDrawer();
  eventEmitter.emit('toggleQRCode');
}

/** The content of the drawer that opens from the right edge. It keeps nothing: each drawing reads the shared record. */
export class SideMenu extends React.Component {
  render() {
    const { menuHeader, bar } = brandColours();
    return (
      <WhileOpen>
        <View style={[styles.menu, { backgroundColor: isLumo() ? bar : colours.card }]}>
          <ScrollView bounces={false} overScrollMode="never" showsVerticalScrollIndicator={false}>
            <MenuHeader colour={menuHeader}>
              {this.displayPicture()}
              {this.displayProfileSideMenu()}
            </MenuHeader>
            <View style={styles.entries}>
              {this.displayMenu()}
              {isLumo() && Global.LOGINDETECTED ? <OwnerCentreSection /> : null}
            </View>
          </ScrollView>
          {this.getUIVersion()}
        </View>
      </WhileOpen>
    );
  }

  private displayPicture() {
    if (!Global.LOGINDETECTED) return <BrandLogo height={44} onColour={!isLumo()} />;
    const { accent, accentSoft } = brandColours();
    return (
      <View style={styles.pictureLine}>
        <View style={[styles.ring, { borderColor: isLumo() ? accentSoft : 'rgba(255, 255, 255, 0.6)' }]}>
          <Picture decorative source={Global.SIDEMENU_IMAGE} placeholder="avatar" style={styles.avatar} />
        </View>
        {isLumo() ? (
          <Touchable hasText onPress={showQRCode} style={[styles.qr, { backgroundColor: accentSoft }]}>
            <Icon name="qr" size={18} colour={accent} />
            <AppText kind="label" colour={accent}>
              My QR
            </AppText>
          </Touchable>
        ) : null}
      </View>
    );
  }

  displayProfileSideMenu() {
    const { accent } = brandColours();
    const ink = isLumo() ? colours.ink : colours.white;
    const signedIn = Global.LOGINDETECTED;
    const purchaser = !isLumo() || Global.ROLE_USER === 'Owner';
    const place = [Global.PROJECT_NAME, Global.UNIT_NAME];
    return (
      <>
        <Touchable hasText onPress={() => leaveFor(signedIn ? 'ProfileScreen' : 'LoginScreen')} style={styles.profile}>
          <View style={styles.names}>
            <AppText kind="heading" style={!isLumo() && onColour}>
              {signedIn ? Global.SIDEMENU_NAME : 'Account Login'}
            </AppText>
            {signedIn && purchaser ? (
              <PlaceNames kind="small" colour={colours.inkSoft} style={!isLumo() && onColour} names={place} />
            ) : null}
          </View>
          <Icon name="right" size={20} colour={isLumo() ? accent : ink} />
        </Touchable>
        {signedIn && !purchaser ? <ClaimOffer /> : null}
      </>
    );
  }

  displayMenu() {
    const lumo = isLumo();
    const ink = lumo ? colours.white : brandColours().accent;
    const look = { ink, onBrand: lumo };
    return (
      <>
        <MenuRow {...look} label="Home" icon="home" onPress={openHome} />
        {lumo
          ? Global.CLIENT_MODULE.filter(({ key }) => key !== 'banner').map((entry, index) => (
              <MenuRow
                {...look}
                key={index}
                label={entry.name}
                icon={entry.icon_sidemenu}
                isNew={entry.key === 'third-party-services'}
                onPress={() => openClientEntry(entry)}
              />
            ))
          : unitEntries().map((entry, index) => (
              <MenuRow
                {...look}
                key={index}
                label={entry.name_sidemenu ?? ''}
                icon={entry.icon_sidemenu}
                onPress={() => openUnitEntry(entry)}
              />
            ))}
        <MenuRow {...look} label="Contact Us" icon="message" onPress={() => leaveFor('ContactUsScreen', 'CONTACT US')} />
        {!lumo || (Global.LOGINDETECTED && Global.ROLE_USER !== 'Owner') ? (
          <>
            <View style={[styles.line, lumo && styles.lineOnColour]} />
            <LogoutButton onPress={clickLogoutButton} />
          </>
        ) : null}
      </>
    );
  }

  getUIVersion() {
    Global.APP_VERSION ||= installedVersion();
    return <VersionBar />;
  }
}

/** The brand's ground under the phone's own bar, the picture and the name. */
function MenuHeader({ colour, children }: { colour: string; children: React.ReactNode }) {
  const { top } = useSafeAreaInsets();
  return <View style={[styles.header, { backgroundColor: colour, paddingTop: top + space.l }]}>{children}</View>;
}

/** Tells those who aren't purchasers yet how to become one. */
function ClaimOffer() {
  const { accent, accentSoft } = brandColours();
  return (
    <View style={[styles.offer, { backgroundColor: accentSoft }]}>
      <Icon name="info" size={18} colour={accent} />
      <View style={styles.names}>
        <AppText kind="small" colour={colours.inkSoft}>
          Unlock more features and benefits if you are one of our purchasers.
        </AppText>
        <Touchable hasText onPress={() => leaveFor('ClaimAccount')} style={styles.link}>
          <AppText kind="label" colour={accent} style={styles.linkText}>
            {'Are you \nCendana Homeowner?'}
          </AppText>
        </Touchable>
      </View>
    </View>
  );
}

function VersionBar() {
  const { bottom } = useSafeAreaInsets();
  return (
    <View style={[styles.version, { backgroundColor: brandColours().footer, paddingBottom: bottom + space.s }]}>
      <AppText kind="small" centred colour={colours.white}>
        {`Version ${Global.APP_VERSION}`}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  menu: { flex: 1 },
  header: { paddingHorizontal: space.l, paddingBottom: space.m, gap: space.s },
  pictureLine: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  ring: { borderWidth: 3, borderRadius: radius.round },
  avatar: { width: 68, height: 68, borderRadius: 34 },
  qr: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    minHeight: 44,
    paddingHorizontal: space.l,
    borderRadius: radius.round,
  },
  profile: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 52 },
  names: { flex: 1, gap: 2 },
  offer: { flexDirection: 'row', gap: space.s, padding: space.m, borderRadius: radius.m },
  link: { minHeight: 44, justifyContent: 'center' },
  linkText: { textDecorationLine: 'underline' },
  entries: { paddingTop: space.s, paddingBottom: space.l },
  line: { height: 1, marginHorizontal: space.l, marginVertical: space.m, backgroundColor: colours.line },
  lineOnColour: { backgroundColor: 'rgba(255, 255, 255, 0.35)' },
  version: { paddingTop: space.s },
});
