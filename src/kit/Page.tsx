import React from 'react';
import { KeyboardAvoidingView, Platform, ScrollView, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { useKeyboard } from '@/platform/keyboard';
import { getLanguage } from '@/core/getLanguage';
import { isLumo } from '@/core/Global';
import type { Waiting } from '@/core/sharedOverlay';
import { BottomTabBar } from './BottomTabBar';
import { Header, type HeaderProps } from './Header';
import { UnderLayers } from './Layer';
import { LoadingOverlay } from './LoadingOverlay';
import { PageHeadPlace, usePageInFront } from './PageHead';
import { PullToRefresh } from './PullToRefresh';
import { ReaderStart } from './ReaderStart';
import { colours, isSmallPhone, space, unmarked } from './theme';
import { IntoView, useIntoView } from './intoView';
import { useBottomRoom } from './useBottomRoom';

interface Props extends Omit<HeaderProps, 'children'> {
  /** More of the header bar, under its title. */
  headerMore?: React.ReactNode;
  /** A header of the screen's own in place of the usual one. */
  header?: React.ReactNode;
  /** Leaves the header out. */
  bare?: boolean;
  loading?: Waiting;
  loadingMessage?: string;
  /** The content scrolls; a list scrolls by itself and leaves this out. */
  scroll?: boolean;
  scrollRef?: React.Ref<ScrollView>;
  /** How far the content has scrolled, in points. */
  onScroll?: (offset: number) => void;
  /** Loads the page again, after a pull. The wheel turns until its promise is done, and while the page is `refreshing` otherwise. */
  onRefresh?: () => unknown;
  refreshing?: boolean;
  /** Stays at the lower edge, above the phone's own bar. */
  footer?: React.ReactNode;
  /** While somebody types, the footer leaves its room to the field: on small phones, or on all. A drag puts the keyboard away. */
  footerYields?: boolean | 'always';
  /** One of the second brand's main screens: it ends with the tabs. */
  tabs?: boolean;
  /** Lies over content and footer, and leaves the header free. */
  cover?: React.ReactNode;
  /** Sheets and cards over the whole screen. */
  layers?: React.ReactNode;
  style?: StyleProp<ViewStyle>;
  children?: React.ReactNode;
}

/** The frame of a screen: header, content, footer, open sheets, and the loading overlay above them all. */
export function Page({
  bare,
  headerMore,
  header,
  loading,
  loadingMessage,
  scroll,
  scrollRef,
  onScroll,
  refreshing,
  onRefresh,
  footer,
  footerYields,
  tabs,
  cover,
  layers,
  style,
  children,
  ...usual
}: Props) {
  const bottom = useBottomRoom();
  const types = useKeyboard();
  const yields = footerYields === 'always' || (footerYields && isSmallPhone);
  const { name, page, noteHead } = usePageInFront(usual.title);
  const content = React.useRef<ScrollView>(null);
  React.useImperativeHandle(scrollRef, () => content.current!);
  const scrolling = useIntoView(
    () => content.current?.getNativeScrollRef() as unknown as View | undefined,
    (y) => content.current?.scrollTo({ y }),
  );
  const tabBar = tabs && isLumo() ? <BottomTabBar /> : null;
  // What closes the screen keeps clear of the phone's own bar.
  const room = tabBar ? 0 : bottom;
  return (
    <View
      ref={page}
      {...(Platform.OS === 'web' && { role: 'main', 'aria-label': name, tabIndex: -1 })}
      style={styles.page}
      testID={`page ${usual.title ?? ''}`}
    >
      <PageHeadPlace value={noteHead}>
        {bare || header ? <ReaderStart ref={noteHead} label={name} /> : null}
        <UnderLayers layers={<LoadingOverlay isLoading={loading} Message={loadingMessage ?? getLanguage('PLEASE_WAIT')} />}>
          <UnderLayers layers={layers}>
            {bare ? null : (header ?? <Header {...usual}>{headerMore}</Header>)}
            {/* Neither system makes the window smaller for its keyboard: iOS never did, Android draws edge to edge. */}
            <KeyboardAvoidingView style={styles.fill} behavior="padding">
              {scroll ? (
                <ScrollView
                  ref={content}
                  onScroll={(event) => {
                    scrolling.onScroll(event);
                    onScroll?.(event.nativeEvent.contentOffset.y);
                  }}
                  scrollEventThrottle={16}
                  style={styles.fill}
                  keyboardShouldPersistTaps="handled"
                  keyboardDismissMode={yields ? 'interactive' : 'none'}
                  contentContainerStyle={[styles.content, !footer && { paddingBottom: room + space.l }, style]}
                  refreshControl={onRefresh && <PullToRefresh onRefresh={onRefresh} busy={refreshing} />}
                >
                  <IntoView value={scrolling.intoView}>{children}</IntoView>
                </ScrollView>
              ) : (
                <View style={[styles.fill, style]}>{children}</View>
              )}
              {footer && !(yields && types) ? (
                <View style={[styles.footer, { paddingBottom: room + space.m }]}>{footer}</View>
              ) : null}
              {cover}
            </KeyboardAvoidingView>
            {tabBar}
          </UnderLayers>
        </UnderLayers>
      </PageHeadPlace>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colours.ground, ...unmarked },
  fill: { flex: 1 },
  content: { padding: space.l, gap: space.l, flexGrow: 1 },
  footer: {
    paddingHorizontal: space.l,
    paddingTop: space.m,
    backgroundColor: colours.card,
    borderTopWidth: 1,
    borderTopColor: colours.line,
  },
});
