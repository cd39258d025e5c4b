import React from 'react';
import { StyleSheet, View } from 'react-native';
import { capitalizeFirstLetter, toLowerCase } from '@/core/helpers/text';
import { AppText, Button, Card, colours, Icon, radius, space, StatusPill, Touchable } from '@/kit';
import { shownDay, type NomineeRecord, type YearItem } from './nominees';

interface Props {
  year: YearItem;
  expanded: boolean;
  /** How many nominees the year can have. */
  most: number;
  onToggle: () => void;
  /** Nothing can be added while the server's list isn't there. */
  onAdd?: (slot: number) => void;
  onView: (nominee: NomineeRecord, slot: number) => void;
}

/** One registration year; opened, it shows a card for each nominee and for each free place. */
export function NomineeYearCard({ year, expanded, most, onToggle, onAdd, onView }: Props) {
  const { title, start_date, end_date, isActiveYear, nominees } = year;
  const slots = Array.from({ length: Math.max(most, nominees.length) }, (_, index) => nominees[index]);
  return (
    <Card>
      <Touchable hasText aria-expanded={expanded} onPress={onToggle} style={styles.head}>
        <View style={styles.fill}>
          <AppText kind="heading">{title}</AppText>
          {start_date ? (
            <AppText kind="small" colour={colours.inkSoft}>{`${shownDay(start_date)} - ${shownDay(end_date)}`}</AppText>
          ) : null}
        </View>
        <Icon name={expanded ? 'up' : 'down'} colour={colours.inkSoft} />
      </Touchable>
      {expanded && isActiveYear && nominees.length < most ? (
        <View style={styles.notice}>
          <Icon name="info" size={18} colour={colours.warning} />
          <AppText kind="small" style={styles.fill}>
            You are allowed to submit nominee details until{' '}
            <AppText kind="small" bold>
              {shownDay(end_date)}
            </AppText>
            {` for ${title}`}
          </AppText>
        </View>
      ) : null}
      {expanded
        ? slots.map((nominee, index) =>
            nominee || index >= nominees.length ? (
              <SlotCard
                key={index}
                slot={index + 1}
                nominee={nominee}
                isActiveYear={isActiveYear}
                onAdd={onAdd && (() => onAdd(index + 1))}
                onView={onView}
              />
            ) : null,
          )
        : null}
    </Card>
  );
}

interface SlotProps extends Pick<Props, 'onView'> {
  slot: number;
  nominee?: NomineeRecord;
  isActiveYear: boolean;
  onAdd?: () => void;
}

function SlotCard({ slot, nominee, isActiveYear, onAdd, onView }: SlotProps) {
  const status = nominee?.status ?? '';
  if (!nominee || status === 'Available')
    return (
      <Slot slot={slot} status="Available" colour="#E0B100" title="No Nominee Submitted">
        <AppText kind="small" colour={colours.inkSoft}>
          Select &quot;Add&quot; to submit nominee details.
        </AppText>
        <Button title="Add" icon="add" kind={isActiveYear ? 'primary' : 'muted'} disabled={!onAdd} onPress={() => onAdd?.()} />
      </Slot>
    );
  const isSubmitted = toLowerCase(status) === 'submitted';
  const isPending = status === 'Pending';
  const colour = isSubmitted ? '#58BA63' : isPending ? '#F07C22' : colours.inkSoft;
  const note = isSubmitted ? `Submitted on ${shownDay(nominee.submit_at)}` : isPending ? "Awaiting Medora's approval." : '';
  return (
    <Slot slot={slot} status={capitalizeFirstLetter(status)} colour={colour} title={nominee.name ?? ''}>
      {note ? (
        <AppText kind="small" colour={colours.inkSoft}>
          {note}
        </AppText>
      ) : null}
      {isSubmitted ? (
        <Button title="View Submission Details" icon="qr" kind="secondary" onPress={() => onView(nominee, slot)} />
      ) : null}
    </Slot>
  );
}

interface FrameProps {
  slot: number;
  status: string;
  colour: string;
  title: string;
  children: React.ReactNode;
}

const Slot = ({ slot, status, colour, title, children }: FrameProps) => (
  <View style={styles.slot}>
    <View style={styles.head}>
      <AppText kind="label" colour={colours.inkSoft} style={styles.fill}>{`Nominee ${slot}`}</AppText>
      <StatusPill status={status} colour={colour} />
    </View>
    <AppText bold>{title}</AppText>
    {children}
  </View>
);

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  notice: { flexDirection: 'row', gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colours.warningSoft },
  slot: { gap: space.s, padding: space.m, borderRadius: radius.m, borderWidth: 1, borderColor: colours.line },
});
