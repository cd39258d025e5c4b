import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { colours, onColour, radius } from './theme';

/** A status in white on its colour. Where the server names none there is no pill. */
export function StatusPill({ status, colour = colours.inkSoft }: { status?: string; colour?: string }) {
  if (!status) return null;
  return (
    <View style={[styles.pill, { backgroundColor: colour }]}>
      <AppText kind="label" snug centred style={onColour}>
        {status}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { flexShrink: 0, maxWidth: 210, paddingHorizontal: 10, paddingVertical: 3, borderRadius: radius.m },
});
