import { StyleSheet, View } from 'react-native';
import {
  AppText,
  Button,
  Card,
  colours,
  Icon,
  RecordList,
  space,
  StatusPill,
  Tick,
  Touchable,
  touchSize,
  type Loaded,
} from '@/kit';
import { asList } from '@/core/records';
import { pendingGroups } from './billSorting';
import { numberOf, type InvoiceRecord, type BillKind } from './records';
import { billColour } from './billStatuses';
import { dueLabel } from './dueLabel';
import { isChosenByItself, holds, toggle, isAllChosen, toggleAll } from './tickedBills';

const texts = {
  invoices: { heading: 'Payable Invoice List', empty: 'There are no pending Invoices!' },
  deposits: { heading: 'Payable Deposit List', empty: 'There are no pending deposit!' },
};

interface Props {
  kind: BillKind;
  /** In the order in which they show. */
  bills: Loaded<InvoiceRecord>;
  chosen: InvoiceRecord[];
  onChoose: (chosen: InvoiceRecord[]) => void;
  onOpen: (bill: InvoiceRecord) => void;
  onRefresh: () => Promise<unknown>;
}

/** The bills that wait for their payment, each with its tick. */
export function PendingBills({ kind, bills, chosen, onChoose, onOpen, onRefresh }: Props) {
  const { heading, empty } = texts[kind];
  const pending = asList(bills);
  const isAll = isAllChosen(pending, chosen);
  return (
    <>
      {pending.length ? (
        <View style={styles.head}>
          <AppText bold style={styles.heading} accessibilityRole="header">
            {heading}
          </AppText>
          {isAll || pending.some(isChosenByItself) ? (
            <Button
              kind="plain"
              title={isAll ? 'Deselect All' : 'Select All'}
              onPress={() => onChoose(toggleAll(pending, chosen))}
            />
          ) : null}
        </View>
      ) : null}
      <RecordList
        key={kind}
        records={bills}
        keyOf={numberOf}
        groupsOf={pendingGroups}
        renderItem={(bill) => (
          <PendingBill
            bill={bill}
            isChosen={holds(chosen, bill)}
            onToggle={() => onChoose(toggle(chosen, bill))}
            onPress={() => onOpen(bill)}
          />
        )}
        empty={empty}
        emptyIcon="bill"
        onRefresh={onRefresh}
      />
    </>
  );
}

interface BillProps {
  bill: InvoiceRecord;
  isChosen: boolean;
  onToggle: () => void;
  onPress: () => void;
}

function PendingBill({ bill, isChosen, onToggle, onPress }: BillProps) {
  const due = dueLabel(bill.due_date);
  const ink = due.startsWith('Overdue') ? colours.dangerText : colours.inkSoft;
  return (
    <Card style={styles.card}>
      <Touchable hasText onPress={onPress} style={styles.bill}>
        <View style={[styles.line, styles.first]}>
          <AppText kind="small" colour={colours.inkSoft} style={styles.number}>
            {bill.invoice_number ? `#${bill.invoice_number}` : ''}
          </AppText>
          {due ? (
            <View style={styles.line}>
              <Icon name="clock" size={14} colour={ink} />
              <AppText kind="small" colour={ink}>
                {due}
              </AppText>
            </View>
          ) : null}
        </View>
        <View style={styles.line}>
          <AppText kind="heading">{`RM ${bill.total ?? ''}`}</AppText>
          <Icon name="right" size={18} colour={colours.inkFaint} />
        </View>
        <View style={[styles.line, styles.last]}>
          <AppText style={styles.name}>{bill.bill?.name}</AppText>
          {/* Why it isn't ticked. */}
          {!isChosenByItself(bill) ? <StatusPill status={bill.status} colour={billColour(bill.status)} /> : null}
        </View>
      </Touchable>
      <Touchable
        label={bill.invoice_number ? `Pay #${bill.invoice_number}` : 'Pay this bill'}
        accessibilityRole="checkbox"
        aria-checked={isChosen}
        onPress={onToggle}
        style={styles.tick}
      >
        <Tick ticked={isChosen} />
      </Touchable>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', minHeight: touchSize, paddingTop: space.s, paddingHorizontal: space.l },
  heading: { flex: 1 },
  card: { flexDirection: 'row', gap: 0, padding: 0 },
  bill: { flex: 1, gap: 2, paddingVertical: space.m, paddingLeft: space.l },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  first: { flexWrap: 'wrap' },
  number: { flexGrow: 1 },
  last: { gap: space.s },
  name: { flexShrink: 1 },
  tick: { width: 60, alignItems: 'center', justifyContent: 'center' },
});
