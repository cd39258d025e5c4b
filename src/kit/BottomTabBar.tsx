import { useFocusEffect, useRoute } from '@react-navigation/native';
import React from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { RouteName } from '@/core/navigation/routeTable';
import { Global } from '@/core/Global';
import { openRoute } from '@/core/navigation/openRoute';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { NewTag } from './NewTag';
import { Touchable } from './Touchable';
import { brandColours, colours, onColour } from './theme';

const tabs: { label: string; icon: IconName; route: RouteName; isNew?: boolean }[] = [
  { label: 'Servigo', icon: 'services', route: 'ThirdServicesScreen', isNew: true },
  { label: 'Marketora', icon: 'shopping', route: 'RetailsScreen' },
  { label: 'Home', icon: 'home', route: 'HomeScreen' },
  { label: 'Property Listing', icon: 'building', route: 'FeaturedPropertiesScreen' },
  { label: 'Facilities', icon: 'facility', route: 'FacilityScreen' },
];

function open(route: RouteName): void {
  Global.PAGESFORTABBAR = route;
  openRoute(route);
}

/** The tabs at the foot of the second brand's main screens. The screen in front is the current one, however it was reached. */
export function BottomTabBar() {
  const { name } = useRoute();
  const [, redraw] = React.useReducer((count: number) => count + 1, 0);
  useFocusEffect(
    React.useCallback(() => {
      if (tabs.some(({ route }) => route === name)) Global.PAGESFORTABBAR = name;
      redraw();
    }, [name]),
  );
  const { bottom } = useSafeAreaInsets();
  const { bar, footer } = brandColours();
  return (
    <View style={[styles.bar, { backgroundColor: bar, paddingBottom: bottom }]} accessibilityRole="tablist">
      {tabs.map(({ label, icon, route, isNew }) => {
        const current = Global.PAGESFORTABBAR === route;
        return (
          <Touchable
            key={route}
            accessibilityRole="tab"
            aria-selected={current}
            label={label}
            onPress={() => open(route)}
            style={[styles.tab, current && [styles.current, { backgroundColor: footer }]]}
          >
            <Icon name={icon} size={26} colour={colours.white} strokeWidth={1.8} />
            <AppText kind="tiny" snug bold={current} centred style={onColour}>
              {label.replace(' ', '\n')}
            </AppText>
            {isNew ? <NewTag style={styles.tag} /> : null}
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  // From the top: the icons stand on one line, whether their labels have one or two.
  tab: { flex: 1, minHeight: 64, alignItems: 'center', paddingVertical: 4, gap: 2 },
  current: { borderBottomLeftRadius: 20, borderBottomRightRadius: 20 },
  // Beside its icon, however wide the tab is.
  tag: { position: 'absolute', top: 2, left: '50%', marginLeft: 7 },
});
