import { Animated, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppText, brandColours, colours, covering, HeaderTitle, IconButton, onColour, Picture, Scrim, space } from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';

const barHeight = 52;

interface BarProps {
  /** How far the page below it has scrolled. */
  scrolled: Animated.Value;
  projectName: string;
  unitName: string;
  /** The screen was opened above another one. */
  onBack?: () => void;
}

/** The bar names the project, and the unit once the picture with its name has scrolled away. */
export function DashboardBar({ scrolled, projectName, unitName, onBack }: BarProps) {
  const { top } = useSafeAreaInsets();
  const turn = (before: number, after: number) =>
    scrolled.interpolate({ inputRange: [100, 150], outputRange: [before, after], extrapolate: 'clamp' });
  return (
    <View style={{ backgroundColor: brandColours().bar, paddingTop: top }}>
      <View style={styles.bar}>
        {onBack ? <IconButton icon="back" label="Back" colour={colours.white} onPress={onBack} /> : <View style={styles.side} />}
        <View style={styles.titles}>
          <Animated.View style={{ opacity: turn(1, 0) }}>
            <HeaderTitle>{projectName}</HeaderTitle>
          </Animated.View>
          <Animated.View style={[covering, styles.unit, { opacity: turn(0, 1) }]} aria-hidden>
            <AppText kind="heading" numberOfLines={2} snug centred style={onColour}>
              {unitName}
            </AppText>
          </Animated.View>
        </View>
        <IconButton icon="menu" label="Menu" colour={colours.white} onPress={clickMenu} />
      </View>
    </View>
  );
}

interface BannerProps {
  logo: string;
  unitName: string;
  onInfo: () => void;
}

/** The project's picture with the unit's name, and the way to all that is known of it. */
export function UnitBanner({ logo, unitName, onInfo }: BannerProps) {
  const { height } = useWindowDimensions();
  return (
    <View style={[styles.banner, { height: Math.round(height * 0.31) - barHeight }]}>
      <Picture decorative source={logo} placeholder="picture" style={covering} />
      <Scrim />
      <AppText kind="title" colour={colours.white} style={styles.name}>
        {unitName}
      </AppText>
      <IconButton icon="info" label="Unit information" colour={colours.white} onPress={onInfo} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { height: barHeight, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.xs },
  side: { width: 44 },
  titles: { flex: 1 },
  unit: { justifyContent: 'center' },
  banner: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    marginTop: -space.l,
    marginHorizontal: -space.l,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingBottom: space.xs,
    overflow: 'hidden',
  },
  name: { flex: 1, paddingBottom: space.s },
});
