import { StyleSheet, View } from 'react-native';
import { isWebAddress } from '@/core/helpers/webAddress';
import { CardsToCome, colours, covering, Heading, Icon, NotLoaded, radius, space, Touchable } from '@/kit';
import { PdfView } from '@/kit/PdfView';

interface Props {
  heading: string;
  /** Missing until it is known; empty when there is no document. */
  address?: string;
  /** It couldn't be found out. */
  failed?: boolean;
  onRetry: () => unknown;
  onPress: () => void;
}

/** The first page of a bill's or a payment's document; a press shows it over the whole screen. */
export function DocumentPreview({ heading, address, failed, onRetry, onPress }: Props) {
  if (address === undefined)
    return failed ? (
      <NotLoaded text={`The ${heading.toLowerCase()} couldn't be loaded.`} onRetry={onRetry} />
    ) : (
      <CardsToCome inset />
    );
  if (!isWebAddress(address)) return null;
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
