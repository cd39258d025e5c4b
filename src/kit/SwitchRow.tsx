import { StyleSheet, Switch, View } from 'react-native';
import { AppText } from './AppText';
import { brandColours, colours, space, touchSize } from './theme';

interface Props {
  label: string;
  /** A line under the label. */
  detail?: string;
  on: boolean;
  onChange: (on: boolean) => void;
}

/** Something that is on or off. */
export function SwitchRow({ label, detail, on, onChange }: Props) {
  const { bar } = brandColours();
  return (
    <View style={styles.row}>
      <View style={styles.texts}>
        <AppText>{label}</AppText>
        {detail ? <AppText bold>{detail}</AppText> : null}
      </View>
      <Switch
        accessibilityLabel={label}
        value={on}
        onValueChange={onChange}
        trackColor={{ true: bar, false: colours.line }}
        thumbColor={colours.white}
        {...({ activeThumbColor: colours.white } as object)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: touchSize },
  texts: { flex: 1 },
});
