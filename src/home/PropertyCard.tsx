import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  Button,
  colours,
  Heading,
  Icon,
  isIconName,
  isSmallPhone,
  ListRow,
  Picture,
  radius,
  space,
  Touchable,
} from '@/kit';
import type { HomeTile, IssueRecord, TileKey } from '@/core/records';
import { chosenUnit, isHandedOver } from '@/core/unit/chosen';
import { homelessIssues } from '@/outbox/queuedInLists';
import type { Home } from './homeState';
import { Reminders } from './reminders';
import { isDisabled, shownTiles, tapTile } from './tiles';

const roles = ['Owner', 'Resident', 'Tenant'];

/** "My Property": the chosen unit with its reminders and tiles, in the form of the brand and the role. */
export function PropertyCard({ home, onRetry }: { home: Home; onRetry: () => void }) {
  if (!Global.LOGINDETECTED || !roles.includes(Global.ROLE_USER)) return null;
  const isComing = !Global.PROJECT_ID && !home.state.blnNoUnits && home.state.refreshing;
  const hasReminders = !isLumo() || Global.ROLE_USER === 'Owner';
  return (
    <View style={styles.card}>
      <View style={styles.heading}>
        <Heading>My Property</Heading>
        <SecurityAlert home={home} />
      </View>
      {isComing ? <UnitToCome /> : Global.PROJECT_ID ? <UnitLine home={home} /> : <NoUnit home={home} onRetry={onRetry} />}
      {hasReminders && (isComing || Global.UNIT_ID) ? <Reminders key={home.state.strPropertyUnitId} home={home} /> : null}
      {isComing ? <TilesToCome /> : <TileGrid home={home} />}
    </View>
  );
}

function SecurityAlert({ home }: { home: Home }) {
  if (!Global.BLN_SECURITYALERT || (!isLumo() && !isHandedOver())) return null;
  return (
    <Touchable hasText onPress={() => home.open('PanicButtonScreen', chosenUnit())} style={styles.alert}>
      <Icon name="alarm" size={18} colour="#D42428" />
      <AppText kind="label" snug colour="#D42428">
        Security Alert
      </AppText>
    </Touchable>
  );
}

/** The chosen project and unit. With projects to choose from, a tap opens the picker. */
function UnitLine({ home }: { home: Home }) {
  const { PROJECT_NAME, PROJECT_IMAGE } = Global;
  const hasChoice = home.state.str_ProjectList.length > 0;
  return (
    <Touchable
      hasText
      testID="chosen-unit"
      disabled={!hasChoice}
      onPress={() => home.setState({ blnProperty: true })}
      style={styles.line}
    >
      <Picture decorative source={PROJECT_IMAGE} placeholder="picture" style={styles.logo} />
      <View style={styles.names}>
        <AppText kind="small" colour={colours.inkSoft} numberOfLines={1}>
          {PROJECT_NAME}
        </AppText>
        <AppText kind="heading" numberOfLines={2}>
          {home.state.strPropertyUnitName || Global.UNIT_NAME}
        </AppText>
      </View>
      {hasChoice ? <Icon name="down" size={20} colour={colours.inkSoft} /> : null}
    </Touchable>
  );
}

/** What was lodged on this phone for units that the owner no longer has: it would wait for ever, unless it is removed. */
function LeftIssues({ home }: { home: Home }) {
  const inFront = useIsFocused();
  const [issues, setIssues] = useState<IssueRecord[]>([]);
  useEffect(() => {
    if (inFront) void homelessIssues().then(setIssues);
  }, [inFront]);
  return issues.map((data) => (
    <ListRow
      key={data.id}
      icon="upload"
      title="Not submitted: its unit is not in your account"
      subtitle={data.location_name}
      onPress={() => home.open('IssueDetailsScreen', { data })}
    />
  ));
}

/** That there is none is only said when the server has said so. */
function NoUnit({ home, onRetry }: { home: Home; onRetry: () => void }) {
  if (home.state.blnNoUnits)
    return (
      <>
        <View style={[styles.line, styles.unknown]}>
          <AppText colour={colours.inkSoft} style={styles.names}>
            No unit is linked to your account
          </AppText>
        </View>
        {home.state.strNoUnits ? (
          <AppText colour={colours.inkSoft} style={styles.reason}>
            {home.state.strNoUnits}
          </AppText>
        ) : null}
        <LeftIssues home={home} />
      </>
    );
  return (
    <View style={[styles.line, styles.unknown]}>
      <AppText colour={colours.inkSoft} style={styles.names}>
        Your units could not be loaded.
      </AppText>
      <Button kind="plain" icon="refresh" title="Try again" onPress={onRetry} />
    </View>
  );
}

function TileGrid({ home }: { home: Home }) {
  const lumo = isLumo();
  const tiles = shownTiles(home, lumo);
  if (!tiles.length) return null;
  return (
    <View testID="tiles" style={[styles.grid, { backgroundColor: gridGround() }]}>
      {tiles.map((tile, index) => (
        <Tile
          key={`${tile.name} ${index}`}
          tile={tile}
          disabled={isDisabled(home, tile)}
          hasNews={tile.key === 'notices' && Global.BLN_RED_DOT && !Global.BLN_READ}
          onPress={() => tapTile(home, tile)}
        />
      ))}
    </View>
  );
}

const gridGround = () => (isLumo() ? '#E5F8F8' : '#25C5D926');

interface TileProps {
  tile: HomeTile;
  /** It looks asleep, and its tap says why. */
  disabled: boolean;
  hasNews: boolean;
  onPress: () => void;
}

function Tile({ tile: { key, name, icon }, disabled, hasNews, onPress }: TileProps) {
  const look = disabled ? asleep : (looks[key] ?? { ground: isLumo() ? '#008681' : '#25C5D9', ink: colours.white });
  return (
    <Touchable onPress={onPress} label={hasNews ? `${name}, new` : name} style={styles.tile}>
      <View style={[styles.icon, { backgroundColor: look.ground }]}>
        {isIconName(icon) ? <Icon name={icon} size={25} colour={look.ink} strokeWidth={1.9} /> : null}
        {hasNews ? <View style={styles.dot} testID="red-dot" /> : null}
      </View>
      <AppText snug centred numberOfLines={2} colour={disabled ? colours.inkSoft : colours.ink} style={styles.label}>
        {name.replace(' ', '\n')}
      </AppText>
    </Touchable>
  );
}

const asleep = { ground: '#ACACAC', ink: colours.white };

const looks: Partial<Record<TileKey, { ground: string; ink: string }>> = {
  medicalCall: { ground: '#E84C4F', ink: colours.white },
  medicalCheckUp: { ground: '#FFFFFF', ink: '#E84C4F' },
};

/** The places of what the first load brings, so that nothing moves when it comes. */
function UnitToCome() {
  return (
    <View style={styles.line}>
      <View style={[styles.grey, styles.logo]} />
      <View style={styles.names}>
        <View style={[styles.grey, { width: 150, height: 12 }]} />
        <View style={[styles.grey, { width: 90, height: 16 }]} />
      </View>
    </View>
  );
}

function TilesToCome() {
  return (
    <View style={[styles.grid, { backgroundColor: gridGround() }]}>
      {Array.from({ length: 8 }, (_, index) => (
        <View key={index} style={styles.tile}>
          <View style={[styles.icon, { backgroundColor: colours.white }]} />
        </View>
      ))}
    </View>
  );
}

const logoSize = isSmallPhone ? 40 : 48;
const iconSize = isSmallPhone ? 38 : 46;

const styles = StyleSheet.create({
  card: { paddingHorizontal: space.l, gap: isSmallPhone ? space.s : space.m },
  // As high with the alert as without: nothing moves when it comes.
  heading: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  alert: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingLeft: space.m,
    paddingRight: space.l,
    marginRight: -space.l,
    borderTopLeftRadius: radius.round,
    borderBottomLeftRadius: radius.round,
    backgroundColor: '#FFEEEB',
  },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: isSmallPhone ? 56 : 68,
    paddingVertical: space.xs,
    paddingLeft: isSmallPhone ? 7 : 9,
    paddingRight: space.l + 4,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colours.line,
    backgroundColor: colours.white,
  },
  reason: { paddingHorizontal: space.l + 4 },
  unknown: { paddingLeft: space.l + 4, paddingRight: space.s },
  logo: { width: logoSize, height: logoSize, borderRadius: logoSize / 2 },
  names: { flex: 1, gap: 1 },
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    borderRadius: radius.l,
    paddingVertical: isSmallPhone ? space.xs : space.s,
    paddingHorizontal: space.xs,
  },
  tile: { width: '25%', height: iconSize + 52, alignItems: 'center', paddingTop: space.s, gap: 6 },
  icon: { width: iconSize, height: iconSize, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: 12, lineHeight: 15, fontWeight: '500' },
  dot: {
    position: 'absolute',
    left: -4,
    top: -4,
    width: 13,
    height: 13,
    borderRadius: 7,
    borderWidth: 2,
    borderColor: colours.white,
    backgroundColor: colours.danger,
  },
  grey: { backgroundColor: colours.ground, borderRadius: 6 },
});
