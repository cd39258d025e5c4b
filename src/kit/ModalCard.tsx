import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Layer, LayerContent, type LayerContentProps, type LayerProps } from './Layer';
import { colours, radius, space } from './theme';

/** The heading of the card, or what a screen reader says of one without a heading. */
type Name = { title: string; label?: undefined } | { label: string; title?: undefined };

type Props = Name & Pick<LayerProps, 'alert' | 'onClose' | 'onBack'> & LayerContentProps;

/** A card in the middle of a darkened screen. Draw it only while it is open. */
export function ModalCard({ title, label = title ?? '', scroll, style, children, ...layer }: Props) {
  return (
    <Layer label={label} place="centre" {...layer}>
      <View style={styles.card}>
        <LayerContent scroll={scroll} style={[styles.content, style]}>
          {title ? (
            <AppText kind="heading" centred>
              {title}
            </AppText>
          ) : null}
          {children}
        </LayerContent>
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  card: { flexShrink: 1, backgroundColor: colours.card, borderRadius: radius.sheet, overflow: 'hidden' },
  content: { padding: space.xl, gap: space.l },
});
