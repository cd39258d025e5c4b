import { NavigationContext, NavigationRouteContext } from '@react-navigation/native';
import React from 'react';
import type { View } from 'react-native';
import { enterPage, namePage, type Place } from '@/platform/focus';
import { AppText } from './AppText';

/** Where the head of the page says that it stands. */
const Head = React.createContext<(head: unknown) => void>(() => undefined);
export const PageHeadPlace = Head.Provider;

/** The text with which a new page begins for a screen reader: its title, unless the page has another one. */
export function PageHead(props: React.ComponentProps<typeof AppText>) {
  const head = React.useContext(Head);
  return <AppText accessibilityRole="header" {...props} ref={head} />;
}

/** What somebody calls a page that shows no title: "ForgotUserScreen" is "Forgot User". */
const nameOfRoute = (route = '') => route.replace(/Screen$/, '').replace(/([a-z])(?=[A-Z])/g, '$1 ');

/** Whoever comes to a page stands at its head, and whoever returns to it where he was. */
export function usePageInFront(title?: string) {
  const navigation = React.useContext(NavigationContext);
  const route = React.useContext(NavigationRouteContext);
  const name = title || nameOfRoute(route?.name);
  const page = React.useRef<View>(null);
  const head = React.useRef<Place>(null);

  React.useEffect(() => {
    if (!navigation) return undefined;
    const place = page.current as Place | null;
    const enter = () => enterPage(place, head.current);
    if (navigation.isFocused()) enter();
    return navigation.addListener('focus', enter);
  }, [navigation]);

  React.useEffect(() => {
    if (!navigation) return undefined;
    const tell = () => namePage(name);
    if (navigation.isFocused()) tell();
    return navigation.addListener('focus', tell);
  }, [navigation, name]);

  const noteHead = React.useCallback((place: unknown) => {
    if (place) head.current = place as Place;
  }, []);
  return { name, page, noteHead };
}
