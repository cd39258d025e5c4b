import { StyleSheet, View } from 'react-native';
import { AppText } from './AppText';
import { Icon } from './Icon';
import { PlaceNames } from './PlaceBar';
import { Touchable } from './Touchable';
import { brandColours, colours, space } from './theme';

interface Props {
  /** What the list holds, as in "Viewing issues for unit :". */
  what: string;
  project?: string;
  unit?: string;
  /** Chooses another unit. */
  onPress?: () => void;
}

/** Says above a list whose unit it is about. */
export function UnitLine({ what, project, unit, onPress }: Props) {
  const name = (
    <>
      <Icon name="building" size={18} colour={brandColours().accent} />
      <PlaceNames bold names={[project, unit]} />
    </>
  );
  return (
    <View>
      <AppText kind="small" colour={colours.inkSoft}>
        {`Viewing ${what} for unit :`}
      </AppText>
      {onPress ? (
        <Touchable hasText onPress={onPress} style={styles.unit}>
          {name}
          <Icon name="down" size={18} colour={colours.inkSoft} />
        </Touchable>
      ) : (
        <View style={styles.unit}>{name}</View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  unit: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
