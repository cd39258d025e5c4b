import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, Field, FieldFrame, Icon, radius, space, Touchable } from '@/kit';
import type { ServerCall } from '@/core/server/call';
import type { AsReceived, FavouriteVisitorRecord, VisitorEntry } from './records';
import { knownTransport, type Transport } from './transport';

/** What the forms hold of a visitor, as it was typed. */
export interface TypedVisitor {
  strName: string;
  strPhone: string;
  strTransport: Transport;
  strPlateNo: string;
}

/** A stored visitor as the forms begin with it. */
export const typedVisitor = ({ name, phone, transport, plate_number }: AsReceived<VisitorEntry>): TypedVisitor => ({
  strName: name ?? '',
  strPhone: phone ?? '',
  strTransport: knownTransport(transport),
  strPlateNo: plate_number ?? '',
});

/** What was typed, as the server takes it. What else it knows of the visitor stays. */
export const visitorToSend = (
  { strName, strPhone, strTransport, strPlateNo }: TypedVisitor,
  known: Partial<FavouriteVisitorRecord> = {},
) => ({
  nric: '',
  email: '',
  transport_remark: '',
  ...known,
  name: strName,
  phone: strPhone,
  transport: strTransport,
  plate_number: strPlateNo,
});

interface Props {
  visitor: TypedVisitor;
  /** What is wrong with the name. */
  error?: string;
  /** Without it the details can only be read, and the name stands elsewhere. */
  onChange?: (change: Partial<TypedVisitor>) => void;
}

/** Who comes, and how. */
export function VisitorFields({ visitor: { strName, strPhone, strTransport, strPlateNo }, error, onChange }: Props) {
  const editable = !!onChange;
  return (
    <>
      {onChange ? (
        <Field
          kind="name"
          autoComplete="off"
          label="Name"
          required
          placeholder="Name"
          error={error}
          value={strName}
          onChangeText={(text) => onChange({ strName: text })}
        />
      ) : null}
      <Field
        kind="phone"
        autoComplete="off"
        label="Phone No."
        placeholder="Phone No. "
        value={strPhone}
        onChangeText={(text) => onChange?.({ strPhone: text })}
        editable={editable}
      />
      <FieldFrame label="Transport">
        <View style={styles.transport} accessibilityRole="radiogroup">
          <Way label="Vehicle" icon="car" chosen={strTransport === 'Vehicle'} onChoose={onChange} />
          <Way label="Walk-In" icon="walk" chosen={strTransport !== 'Vehicle'} onChoose={onChange} />
        </View>
      </FieldFrame>
      {strTransport === 'Vehicle' ? (
        <Field
          placeholder="Enter Vehicle Plate No."
          value={strPlateNo}
          onChangeText={(text) => onChange?.({ strPlateNo: text })}
          autoCapitalize="characters"
          autoCorrect={false}
          editable={editable}
        />
      ) : null}
    </>
  );
}

interface WayProps {
  label: 'Vehicle' | 'Walk-In';
  icon: 'car' | 'walk';
  chosen: boolean;
  onChoose: Props['onChange'];
}

function Way({ label, icon, chosen, onChoose }: WayProps) {
  const { accent } = brandColours();
  const ink = chosen ? colours.white : colours.inkSoft;
  return (
    <Touchable
      hasText
      accessibilityRole="radio"
      aria-checked={chosen}
      disabled={!onChoose}
      onPress={() => onChoose?.({ strTransport: label })}
      style={[styles.way, chosen && { backgroundColor: accent, borderColor: accent }, !onChoose && styles.fixed]}
    >
      <Icon name={icon} size={18} colour={ink} />
      <AppText bold colour={ink}>
        {label}
      </AppText>
    </Touchable>
  );
}

/** What a form sends of visitors: the user hears of every failure, and the server logs it. */
export const sendingVisitor = {
  os: false,
  information: false,
  rules: { versions: 'always', refusal: 'alert and log' },
  report: 'fields',
  overlay: 'show',
} satisfies Partial<ServerCall>;

const styles = StyleSheet.create({
  transport: { flexDirection: 'row', gap: space.s },
  way: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    minHeight: 48,
    borderRadius: radius.m,
    borderWidth: 1,
    borderColor: colours.line,
    backgroundColor: colours.white,
  },
  fixed: { opacity: 0.7 },
});
