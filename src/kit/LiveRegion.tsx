import React from 'react';
import { View, type ViewProps } from 'react-native';
import { useAnnouncement } from '@/platform/focus';

/**
 * What a screen reader says whenever it changes, wherever it stands. iPhones are told the texts, which have to stand
 * in here themselves: those that another component draws aren't found.
 */
export function LiveRegion({ children, ...rest }: ViewProps & { ref?: React.Ref<View> }) {
  useAnnouncement(textIn(children));
  return (
    <View accessibilityLiveRegion="polite" {...rest}>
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
