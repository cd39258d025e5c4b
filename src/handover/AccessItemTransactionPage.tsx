/*
 * Draws one transaction in one of two layouts, chosen by its status: an appointment with its
 * issues and a calendar button, or a handover with its item table and two signatures. It holds no
 * state: the transaction comes in through the props, and going back and cancelling are handed to
 * the caller. The same test of the appointment's day decides on both the cancel button in the
 * footer and the calendar button in the card.
 */
import React from 'react';
import { StyleSheet, View } from 'react-native';
import { convertAccessItemDate, readDate } from '@/core/helpers/dates';
import { getText } from '@/core/helpers/text';
import {
  AppText,
  Button,
  Card,
  colours,
  Heading,
  Icon,
  LabelValue,
  Page,
  Picture,
  radius,
  space,
  StatusBand,
  Touchable,
} from '@/kit';
import { viewImage } from '@/core/phone/phone';
import { asList, type AccessItemTransaction } from '@/core/records';
import { addToCalendar } from '@/platform/calendar';
import { getLanguage } from '@/core/getLanguage';
import { cancelTitle } from './cancelAppointment';

/**
 * The layers and the loading mark aren't used here but passed straight on to the page, so the
 * caller can lay its own card over this one.
 */
interface Props extends Pick<React.ComponentProps<typeof Page>, 'layers' | 'loading'> {
  transaction: AccessItemTransaction;
  /** The name of the unit. */
  unit: string;
  onBack: () => void;
  onCancel: () => void;
}

/** One change of hands, or an appointment for rectification, which can still be cancelled until its day is over. */
export function AccessItemTransactionPage({ transaction, unit, onBack, onCancel, ...page }: Props) {
  // Needs the exact text; a status with anything added gets the item layout and no cancel button.
  const isAppointment = transaction.status === 'Rectification Appointment';
  const canCancel = isAppointment && isUpcoming(transaction);
  return (
    <Page
      title="Transaction Details"
      left="back"
      onLeft={onBack}
      scroll
      footer={canCancel ? <Button kind="danger" title={cancelTitle} onPress={onCancel} /> : undefined}
      {...page}
    >
      {isAppointment ? <Rectification {...transaction} unit={unit} /> : <ItemTransaction {...transaction} unit={unit} />}
    </Page>
  );
}

/** One of today still is, whatever its time. */
function isUpcoming({ appointment_date }: AccessItemTransaction, now = new Date()): boolean {
  // A day that is missing or can't be read counts as not upcoming, which hides both buttons.
  const day = readDate(appointment_date, 'DD MMM YYYY');
  // Compares with the start of today in the phone's time zone. At 15:00 on 9 March, an appointment
  // of "09 Mar 2025" is read as 00:00 of that day, which equals the limit and still passes; one of
  // 8 March does not.
  return !!day && day >= new Date(now.getFullYear(), now.getMonth(), now.getDate());
}

type ContentProps = AccessItemTransaction & { unit: string };

function Rectification({ unit, ...transaction }: ContentProps) {
  const { code, appointment_date, appointment_time, owner_name, Issues } = transaction;
  const issues = asList(Issues);
  const add = () => {
    // Day and time are read together first; if that gives nothing, the day alone is used, and if
    // that fails too, no entry is made.
    const start =
      readDate(`${appointment_date} ${appointment_time}`, 'DD MMM YYYY h:mm a') ?? readDate(appointment_date, 'DD MMM YYYY');
    if (!start) return;
    // The record has a start but no end, so the entry lasts one hour: "10:00 am" gives 10:00 to
    // 11:00.
    const end = new Date(start.getTime() + 60 * 60 * 1000);
    void addToCalendar({ title: `Retification Appointment for unit : ${unit}`, start, end });
  };
  return (
    <>
      <StatusBand icon="repair" colour="#FF5C39" status="Rectification Appointment" />
      <Card>
        <LabelValue label="ID No." value={getText(code)} />
        <LabelValue label="Date" value={appointment_date} />
        <LabelValue label="Time slot" value={appointment_time} />
        {isUpcoming(transaction) ? <Button kind="secondary" icon="calendar" title="Add to Calendar" onPress={add} /> : null}
      </Card>
      <Card>
        <Heading>Property Details</Heading>
        <LabelValue label="Unit No." value={unit} />
        <LabelValue label="Unit Owner" value={owner_name} />
      </Card>
      {issues.length ? (
        <Card>
          <Heading>Issue(s) Info</Heading>
          {issues.map(({ id, reference }) => (
            <View key={id} style={styles.issue}>
              <Icon name="document" size={18} colour={colours.inkSoft} />
              <AppText>{reference}</AppText>
            </View>
          ))}
        </Card>
      ) : null}
    </>
  );
}

function ItemTransaction({ unit, ...transaction }: ContentProps) {
  // Possession belongs to the transaction and not to an item, so the table repeats the same value
  // in every row.
  const { status, code, created_at, owner_name, items, possession, remarks } = transaction;
  // Only the exact status "Return" gets the red band with the undo icon; any other is drawn in
  // green as a success.
  const returned = status === 'Return';
  return (
    <>
      <StatusBand icon={returned ? 'undo' : 'success'} colour={returned ? '#E84C4F' : '#3CC56E'} status={getText(status)} />
      <Card>
        <LabelValue label="ID No." value={getText(code)} />
        <LabelValue label="Date" value={convertAccessItemDate(created_at ?? '')} />
      </Card>
      <Card>
        <Heading>Property Details</Heading>
        <LabelValue label={getLanguage('UNIT_NO')} value={unit} />
        <LabelValue label={getLanguage('UNIT_OWNER')} value={getText(owner_name)} />
      </Card>
      <Card>
        <AppText kind="heading">{getLanguage('ITEM_LIST')}</AppText>
        <TableRow head cells={[getLanguage('NO_LABEL'), getLanguage('ITEM'), getLanguage('POSSESSION'), getLanguage('QTY')]} />
        {asList(items).map(({ name, quantity }, index) => (
          <TableRow key={index} cells={[String(index + 1), getText(name), possession ?? '', getText(quantity)]} />
        ))}
      </Card>
      <Card>
        <AppText kind="heading">{getLanguage('REMARKS')}</AppText>
        <AppText>{getText(remarks)}</AppText>
      </Card>
      <Signed
        title={getLanguage('SUBMITTED_BY')}
        picture={transaction.signature_submit}
        name={transaction.name_submit}
        date={transaction.signature_submit_datetime}
      />
      <Signed
        title={getLanguage('RECEIVED_BY')}
        picture={transaction.signature_receive}
        name={transaction.name_receive}
        date={transaction.signature_receive_datetime}
      />
    </>
  );
}

/**
 * One width for each column, matched to the cells by position: number, item, possession, quantity.
 * The undefined one takes the space the fixed 168 and the gaps leave. Heading and rows share the
 * list, which keeps the columns aligned; a new column needs its place here too.
 */
const widths = [32, undefined, 96, 40];

function TableRow({ cells, head }: { cells: string[]; head?: boolean }) {
  return (
    <View style={styles.row}>
      {cells.map((cell, index) => (
        <AppText
          key={index}
          kind="small"
          snug={head}
          bold={head}
          colour={head ? colours.inkSoft : colours.ink}
          style={widths[index] ? { width: widths[index] } : styles.fill}
        >
          {cell}
        </AppText>
      ))}
    </View>
  );
}

/**
 * Without a picture the frame stays but can't be pressed, so the viewer isn't opened with nothing
 * to show.
 */
function Signed({ title, picture, name, date }: { title: string; picture?: string; name?: string; date?: string }) {
  return (
    <Card>
      <AppText kind="heading">{title}</AppText>
      <Touchable label={getLanguage('SIGNATURE')} disabled={!picture} onPress={() => viewImage(picture)} style={styles.signature}>
        <Picture decorative source={picture} fit="contain" style={styles.fill} />
      </Touchable>
      <LabelValue label={getLanguage('NAME')} value={name} />
      <LabelValue label={getLanguage('DATE')} value={date} />
    </Card>
  );
}

/**
 * The fill style serves both the flexible table cell and the signature picture, so a change to it
 * affects both. The signature's frame has a fixed height, which the picture inside needs in order
 * to fill it.
 */
const styles = StyleSheet.create({
  issue: { flexDirection: 'row', alignItems: 'center', gap: space.s, paddingVertical: space.xs },
  row: { flexDirection: 'row', gap: space.s, paddingVertical: space.s, borderTopWidth: 1, borderTopColor: colours.line },
  fill: { flex: 1 },
  signature: { height: 110, borderRadius: radius.m, borderWidth: 1, borderColor: colours.line, overflow: 'hidden' },
});
