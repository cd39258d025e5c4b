import { StyleSheet, View } from 'react-native';
import { dialogsHere } from '@/core/dialogs';
import { countrycode } from '@/core/helpers/countrycode';
import { AppText } from './AppText';
import { Field } from './Field';
import { FieldFrame } from './FieldFrame';
import { Icon } from './Icon';
import { Touchable } from './Touchable';
import { colours, radius, space, touchSize } from './theme';

interface Props {
  label?: string;
  placeholder: string;
  /** The country's code, such as "+60"; empty when none is chosen. */
  code: string;
  onCode: (code: string) => void;
  /** The list begins with a row that chooses no code. */
  noCode?: boolean;
  number: string;
  onNumber: (number: string) => void;
  onEnter?: () => unknown;
}

/** A phone number with the code of its country in front. */
export function PhoneField({ label, placeholder, code, onCode, noCode, number, onNumber, onEnter }: Props) {
  const choose = async () => {
    const items = countrycode.map(({ country, code: value }) => ({ label: country, value }));
    const chosen = await dialogsHere().pickFrom('Country Code', noCode ? 'None' : undefined, items, code, {
      subtitle: 'Please select one.',
      search: 'Search for country name or code...',
    });
    if (chosen !== undefined) onCode(chosen);
  };
  return (
    <FieldFrame label={label}>
      <View style={styles.row}>
        <Touchable label={`Country code ${code}`.trim()} onPress={() => void choose()} style={styles.code}>
          <AppText colour={code ? colours.ink : colours.inkHint}>{code || '+'}</AppText>
          <Icon name="down" size={18} colour={colours.inkSoft} />
        </Touchable>
        <View style={styles.number}>
          <Field
            accessibilityLabel={label ?? placeholder}
            placeholder={placeholder}
            value={number}
            onChangeText={onNumber}
            onEnter={onEnter}
            keyboardType="number-pad"
            autoComplete="tel-national"
          />
        </View>
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.s },
  code: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.xs,
    minWidth: 84,
    minHeight: touchSize + 4,
    paddingHorizontal: space.m,
    borderWidth: 1,
    borderColor: colours.edge,
    borderRadius: radius.m,
    backgroundColor: colours.white,
  },
  number: { flex: 1 },
});
