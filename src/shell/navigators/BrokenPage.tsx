import { useIsFocused } from '@react-navigation/native';
import React from 'react';
import { closeScreen, emergencies, tellFocus } from '@/core/navigation/openRoute';
import { clickMenu } from '@/core/navigation/sideMenu';
import type { PushPayload } from '@/core/records';
import { distrustKept } from '@/core/storage/store';
import { hangUp } from '@/intercom/incomingCalls';
import { onHardwareBack } from '@/platform/hardwareBack';
import { Button, EmptyState, Page } from '@/kit';

interface Props {
  route: { key: string; name: string; params?: object };
  onAgain: () => void;
}

/** In place of a screen that can't be drawn. Whatever goes on beside it goes on; a call can still be ended. */
export function BrokenPage({ route, onAgain }: Props) {
  const { item } = (route.params ?? {}) as { item?: PushPayload };
  const back = () => closeScreen(route.key);
  const again = () => {
    distrustKept();
    onAgain();
    // The new one begins while the page is in front already.
    setTimeout(() => tellFocus(route.key));
  };
  const end = () => {
    if (item) hangUp(item);
    back();
  };
  const isCall = emergencies.some((name) => name === route.name);
  const leave = isCall ? end : back;
  // Behind the home there is nothing, but the menu leads on.
  const isHome = route.name === 'HomeScreen';
  const ways = isHome
    ? ({ right: { icon: 'menu', label: 'Menu', onPress: clickMenu }, tabs: true } as const)
    : ({ left: 'back', onLeft: leave } as const);
  const inFront = useIsFocused();
  const press = React.useEffectEvent(() => {
    if (!isHome) leave();
    return true;
  });
  React.useEffect(() => (inFront ? onHardwareBack(() => press()) : undefined), [inFront]);
  return (
    <Page {...ways} scroll footer={isCall ? <Button title="End Call" kind="danger" icon="hangUp" onPress={end} /> : null}>
      <EmptyState icon="warning" text="This page can't be shown." />
      <Button title="Try again" kind="secondary" icon="refresh" onPress={again} />
    </Page>
  );
}
