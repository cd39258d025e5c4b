import { StyleSheet, View, type ViewProps } from 'react-native';
import { colours, radius, shadow, space } from './theme';

/** A white box with room around its content. */
export function Card({ style, ...rest }: ViewProps) {
  return <View style={[styles.card, style]} {...rest} />;
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.l, padding: space.l, gap: space.s, ...shadow },
});
