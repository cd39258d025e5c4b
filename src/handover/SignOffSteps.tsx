import { StyleSheet, View } from 'react-native';
import { now } from '@/core/helpers/dates';
import {
  AppText,
  brandColours,
  Button,
  Card,
  colours,
  Field,
  FieldFrame,
  Heading,
  HtmlText,
  Icon,
  Picture,
  radius,
  space,
  TickLine,
  Touchable,
  type Signature,
  type WrongField,
} from '@/kit';
import { getLanguage } from '@/core/getLanguage';
import type { PoaIssue } from './poa';
import { decisionColours } from './PoaIssueCard';

const Count = ({ count }: { count: number }) => <AppText kind="heading">{`Submitting Issue(s): ${count}`}</AppText>;

/** What was decided, before it is signed. */
export function SignOffSummary({ issues }: { issues: PoaIssue[] }) {
  return (
    <Card>
      <Count count={issues.length} />
      {issues.map(({ id, reference, submit_action }) => (
        <View key={id} style={styles.row}>
          <AppText style={styles.fill}>{reference}</AppText>
          <AppText bold colour={submit_action ? decisionColours[submit_action] : undefined}>
            {submit_action}
          </AppText>
        </View>
      ))}
    </Card>
  );
}

interface Entered {
  strOwnerName: string;
  bln_TncTick: boolean;
}

interface Props extends Entered {
  count: number;
  /** HTML; empty when the phone has none for this unit. */
  terms: string;
  signature?: Signature;
  wrong?: WrongField;
  onChange: (changes: Partial<Entered>) => void;
  onSign: () => void;
  onView: () => void;
  onEnter: () => unknown;
}

/** Signature, name and consent. */
export function SignOffForm({
  count,
  terms,
  strOwnerName,
  signature,
  bln_TncTick,
  wrong,
  onChange,
  onSign,
  onView,
  onEnter,
}: Props) {
  const { accent, accentSoft } = brandColours();
  const errorOf = (field: string) => (wrong?.field === field ? wrong.message : undefined);
  return (
    <>
      <Card style={styles.count}>
        <Count count={count} />
        <Button kind="plain" title="View >" onPress={onView} />
      </Card>
      <Card style={styles.form}>
        <FieldFrame label="Signature*" error={errorOf('signature')}>
          <Touchable
            label={signature ? 'Signature' : 'Sign here'}
            onPress={onSign}
            style={[styles.box, { borderColor: accent, backgroundColor: signature ? colours.white : accentSoft }]}
          >
            {signature ? (
              <Picture decorative source={signature.uri} fit="contain" style={styles.signature} />
            ) : (
              <>
                <Icon name="signature" size={30} colour={accent} />
                <AppText kind="label" colour={accent}>
                  Sign here
                </AppText>
              </>
            )}
          </Touchable>
        </FieldFrame>
        <Field
          kind="name"
          label={`${getLanguage('NAME')}:`}
          placeholder={getLanguage('NAME')}
          value={strOwnerName}
          onChangeText={(text) => onChange({ strOwnerName: text })}
          onEnter={onEnter}
        />
        <AppText>{`${getLanguage('DATE')}: ${now('DD/MM/YYYY')}`}</AppText>
      </Card>
      <Card>
        <Heading>Terms & Conditions</Heading>
        {terms ? <HtmlText html={terms} /> : null}
        <FieldFrame error={errorOf('consent')}>
          <TickLine ticked={bln_TncTick} onToggle={() => onChange({ bln_TncTick: !bln_TncTick })}>
            I accept the above terms & conditions.
          </TickLine>
        </FieldFrame>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m, paddingVertical: space.s, borderTopWidth: 1, borderTopColor: colours.line },
  fill: { flex: 1 },
  count: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', paddingVertical: space.xs },
  form: { gap: space.l },
  box: {
    height: 140,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderRadius: radius.m,
    overflow: 'hidden',
  },
  signature: { width: '100%', height: '100%' },
});
