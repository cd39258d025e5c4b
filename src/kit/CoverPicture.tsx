import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { isTablet, viewImage } from '@/core/phone/phone';
import { AppText } from './AppText';
import { IconButton } from './IconButton';
import { Picture } from './Picture';
import { brandColours, colours, covering, space } from './theme';

interface Props {
  source?: string;
  title?: string;
  /** In small type over the title, or under it. */
  over?: string;
  under?: string;
  /** A picture that shows where it is: a button opens it. */
  map?: string;
  onInfo?: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A picture with the name of what it shows along its lower edge. */
export function CoverPicture({ source, title, over, under, map, onInfo, style }: Props) {
  const { accent } = brandColours();
  const button = { size: 20, colour: accent, ground: colours.white };
  // A list has many of them.
  const named = (label: string) => (title ? `${label}: ${title}` : label);
  return (
    <View style={[styles.place, isTablet() && styles.wide, style]}>
      <Picture decorative source={source ?? ''} placeholder="picture" style={covering} />
      <View style={styles.buttons}>
        {map ? <IconButton icon="pin" label={named('Show the map')} {...button} onPress={() => viewImage(map)} /> : null}
        {onInfo ? <IconButton icon="info" label={named('Facility Info')} {...button} onPress={onInfo} /> : null}
      </View>
      <View style={styles.texts}>
        {over ? (
          <AppText kind="small" colour={colours.white}>
            {over}
          </AppText>
        ) : null}
        <AppText kind="heading" numberOfLines={1} colour={colours.white}>
          {title}
        </AppText>
        {under ? (
          <AppText kind="small" colour={colours.white}>
            {under}
          </AppText>
        ) : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  place: { minHeight: 160, justifyContent: 'space-between', overflow: 'hidden' },
  // Twice as wide: it shows as much of its picture as on a phone.
  wide: { minHeight: 320 },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: space.s, padding: space.m },
  texts: { paddingHorizontal: space.l, paddingVertical: space.s, backgroundColor: colours.shade },
});
