import { StyleSheet, View } from 'react-native';
import { Icon } from './Icon';
import { brandColours, colours, radius } from './theme';

interface Props {
  ticked: boolean;
  /** It stands among others: of squares several can be ticked, of dots one. */
  among?: 'squares' | 'dots';
  colour?: string;
  /** It is missing. */
  wrong?: boolean;
}

/** The mark of what can be ticked. What is pressed lies around it and tells a screen reader. */
export function Tick({ ticked, among, colour = brandColours().accent, wrong }: Props) {
  const dot = among === 'dots';
  return (
    <View
      style={[
        styles.box,
        among === 'squares' && styles.square,
        wrong && { borderColor: colours.danger },
        ticked && { borderColor: colour, backgroundColor: dot ? colours.white : colour },
      ]}
    >
      {!ticked ? null : dot ? (
        <View style={[styles.dot, { backgroundColor: colour }]} />
      ) : (
        <Icon name="check" size={15} strokeWidth={3} colour={colours.white} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    borderWidth: 2,
    borderColor: colours.inkFaint,
    backgroundColor: colours.white,
    alignItems: 'center',
    justifyContent: 'center',
  },
  square: { borderRadius: 6 },
  dot: { width: 12, height: 12, borderRadius: 6 },
});
