import React from 'react';
import { StyleSheet, View } from 'react-native';
import { colours, space } from './theme';

/** Tabs, a search and whose unit it is: what stands between the header and a list, and stays there while it scrolls. */
export const ListHead = ({ children }: { children: React.ReactNode }) => <View style={styles.head}>{children}</View>;

const styles = StyleSheet.create({
  head: { gap: space.m, paddingHorizontal: space.l, paddingVertical: space.m, backgroundColor: colours.card },
});
