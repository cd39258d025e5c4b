import React from 'react';
import { closeSideMenu, openSideMenu } from '@/core/navigation/openRoute';
import { Global } from '@/core/Global';
import { Page } from '@/core/kit';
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
  return (
    <Page
      title="Home"
      right={{ icon: 'menu', label: 'Menu', onPress: () => (Global.DRAWER ? closeSideMenu() : openSideMenu()) }}
      scroll
      refreshing={refreshing}
      onRefresh={() => _onRefresh(screen)}
      loading={bln_Loading}
      loadingMessage={strLoadingMessage}
      layers={
        <>
          <DebugHold screen={screen} />
          <PropertyPicker screen={screen} />
          <EotSheet screen={screen} />
          <DebugPanels screen={screen} />
          <ContentPopup screen={screen} />
        </>
      }
    >
      <PropertyCard screen={screen} />
      <BannerCarousel screen={screen} />
      <ContentStrips screen={screen} />
    </Page>
  );
}
