import { StyleSheet, View } from 'react-native';
import { AppText, colours, PageHead, space } from '@/kit';

/** What a step asks for, above its fields: with that it is read. */
export function StepHeading({ title, text }: { title: string; text: string }) {
  return (
    <View style={styles.heading}>
      <PageHead kind="heading">{title}</PageHead>
      <AppText colour={colours.inkSoft}>{text}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({ heading: { gap: space.s } });
