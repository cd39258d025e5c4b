import React from 'react';
import { StyleSheet, View } from 'react-native';
import { colours, covering, Heading, Icon, radius, space, Touchable } from '@/kit';
import { PdfView } from '@/kit/PdfView';

interface Props {
  heading: string;
  address: string;
  onPress: () => void;
}

/** The first page of a bill's or a payment's document; a press shows it over the whole screen. */
export function DocumentPreview({ heading, address, onPress }: Props) {
  return (
    <>
      <Heading>{heading}</Heading>
      <View style={styles.card}>
        <View pointerEvents="none" style={covering}>
          <PdfView key={address} uri={address} />
        </View>
        <Touchable label={`View ${heading.toLowerCase()}`} onPress={onPress} style={styles.cover}>
          <View style={styles.icon}>
            <Icon name="enlarge" size={20} colour={colours.white} />
          </View>
        </Touchable>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: { height: 260, borderRadius: radius.l, overflow: 'hidden', borderWidth: 1, borderColor: colours.line },
  cover: { ...covering, alignItems: 'flex-end', justifyContent: 'flex-end', padding: space.m },
  icon: { padding: space.s, borderRadius: radius.round, backgroundColor: colours.shade },
});
