import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { Icon, type IconName } from './Icon';
import { colours, radius, touchSize } from './theme';
import { Touchable } from './Touchable';

interface Props {
  icon: IconName;
  /** What a screen reader says. */
  label: string;
  onPress?: () => void;
  colour?: string;
  size?: number;
  /** The colour of the disc that it stands on; without it there is none. */
  ground?: string;
  style?: StyleProp<ViewStyle>;
}

/** An icon to press, such as the cross of a sheet. */
export function IconButton({ icon, label, onPress, colour = colours.ink, size, ground, style }: Props) {
  return (
    <Touchable label={label} onPress={onPress} style={[styles.button, { backgroundColor: ground }, style]}>
      <Icon name={icon} size={size} colour={colour} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  button: { width: touchSize, height: touchSize, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
});
