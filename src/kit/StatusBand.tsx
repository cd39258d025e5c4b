import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon, type IconName } from './Icon';
import { colours, onColour, radius, space } from './theme';

interface Props {
  icon: IconName;
  colour: string;
  status?: string;
  /** It reaches the edges of what it stands in. */
  flat?: boolean;
}

/** How the subject of a page stands, in white over the whole width. */
export function StatusBand({ icon, colour, status, flat }: Props) {
  return (
    <View style={[styles.band, { backgroundColor: colour }, flat && styles.flat]}>
      <Icon name={icon} size={20} colour={colours.white} />
      <AppText bold style={onColour}>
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
    padding: space.s,
    borderRadius: radius.m,
  },
  flat: { borderRadius: 0 },
});
