import { NavigationContext } from '@react-navigation/native';
import React from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { useAnnouncement } from '@/platform/focus';

/**
 * What a screen reader says whenever it changes, wherever it stands. Android hears only what comes into a region that is
 * there already: it stays while it is empty, and takes no room then. iPhones are told the texts, which have to stand in
 * here themselves: those that another component draws aren't found.
 */
export function LiveRegion({ children, style, ...rest }: ViewProps & { ref?: React.Ref<View> }) {
  const isEmpty = !React.Children.toArray(children).length;
  const navigation = React.useContext(NavigationContext);
  useAnnouncement(textIn(children), () => navigation?.isFocused() ?? true);
  return (
    // Android builds no view for what has neither looks nor touches, and one that isn't there says nothing.
    <View collapsable={false} accessibilityLiveRegion="polite" {...rest} style={isEmpty ? styles.empty : style}>
      {children}
    </View>
  );
}

const textIn = (children: React.ReactNode): string =>
  React.Children.toArray(children)
    .map((child) =>
      typeof child === 'object' && 'props' in child
        ? textIn((child.props as React.PropsWithChildren).children)
        : `${child as string}`,
    )
    .filter(Boolean)
    .join(' ');

const styles = StyleSheet.create({ empty: { position: 'absolute', pointerEvents: 'none' } });
