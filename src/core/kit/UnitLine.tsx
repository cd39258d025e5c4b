import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { brandColours, colours, space } from './theme';

interface Props {
  /** What the list holds, as in "Viewing issues for unit :". */
  what: string;
  project?: string;
  unit?: string;
}

/** Says above a list whose unit it is about. */
export function UnitLine({ what, project, unit }: Props) {
  return (
    <View>
      <AppText kind="small" colour={colours.inkSoft}>
        {`Viewing ${what} for unit :`}
      </AppText>
      <View style={styles.unit}>
        <Icon name="building" size={18} colour={brandColours().accent} />
        <AppText bold numberOfLines={1} style={styles.name}>
          {`${project ?? ''}, ${unit ?? ''}`}
        </AppText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  unit: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  name: { flexShrink: 1 },
});
