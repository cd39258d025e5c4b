import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { AppText } from './AppText';
import { colours } from './theme';

/** The small red mark of what was added lately. */
export function NewTag({ style }: { style?: StyleProp<ViewStyle> }) {
  return (
    <View style={[styles.tag, style]}>
      <AppText kind="tiny" snug bold colour={colours.white} style={styles.text}>
        New
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  tag: { backgroundColor: colours.danger, borderRadius: 3, paddingHorizontal: 4, paddingVertical: 1 },
  text: { fontSize: 9, lineHeight: 12 },
});
