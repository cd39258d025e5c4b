import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { AppText } from './AppText';
import { Card } from './Card';
import { Picture } from './Picture';
import { StatusPill } from './StatusPill';
import { Touchable } from './Touchable';
import { colours, radius, space } from './theme';

interface Props {
  picture?: string;
  title?: string;
  note: string;
  /** On the corner of the picture. */
  tag?: { text: string; colour: string };
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A property, a promotion or an album in a list: the picture has its place before it is there. */
export function PictureCard({ picture, title, note, tag, onPress, style }: Props) {
  return (
    <Touchable hasText onPress={onPress} style={style}>
      <Card style={styles.card}>
        <Picture decorative source={picture ?? ''} placeholder="picture" style={styles.picture} />
        {tag ? (
          <View style={styles.tag}>
            <StatusPill status={tag.text} colour={tag.colour} />
          </View>
        ) : null}
        <View style={styles.texts}>
          <AppText bold numberOfLines={2}>
            {title}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft} numberOfLines={2}>
            {note}
          </AppText>
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, padding: 0, gap: 0 },
  picture: { aspectRatio: 2.2, borderTopLeftRadius: radius.l, borderTopRightRadius: radius.l },
  tag: { position: 'absolute', top: space.m, right: space.m },
  texts: { padding: space.m, gap: 2 },
});
