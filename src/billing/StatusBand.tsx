import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, colours, Icon, onStatus, radius, space } from '@/core/kit';

/** How a bill or a payment stands, over the whole width of its details. */
export function StatusBand({ status, colour }: { status?: string | null; colour: string }) {
  return (
    <View style={[styles.band, { backgroundColor: colour }]}>
      <Icon name="bill" size={20} colour={colours.white} />
      <AppText bold style={onStatus}>
        {status}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: 44,
    borderRadius: radius.m,
  },
});
