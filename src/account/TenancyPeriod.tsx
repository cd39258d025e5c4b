import { StyleSheet, View } from 'react-native';
import { pickDate } from '@/kit/dialogs/pickDate';
import { dayText, readDate, showDate } from '@/core/helpers/dates';
import { FieldFrame, Select, space } from '@/kit';

/** The first and the last day, as they are sent; empty when not chosen. */
export interface Period {
  start: string;
  end: string;
}

interface Props {
  period: Period;
  onChange: (period: Period) => void;
  error?: string;
  /** The first day that can be the start. */
  from?: Date;
  /** Whether the end may be asked for now. */
  mayEnd?: () => boolean;
}

/** From when until when a tenant lives in the unit. A new start asks for a new end. */
export function TenancyPeriod({ period: { start, end }, onChange, error, from, mayEnd }: Props) {
  const pickStart = async () => {
    const day = await pickDate({ title: 'Start Date', chosen: readDate(start), from });
    if (day) onChange({ start: dayText(day), end: '' });
  };
  const pickEnd = async () => {
    if (mayEnd && !mayEnd()) return;
    const day = await pickDate({ title: 'End Date', chosen: readDate(end), from: readDate(start) ?? from });
    if (day) onChange({ start, end: dayText(day) });
  };
  return (
    <FieldFrame label="Tenancy Period" required error={error}>
      <View style={styles.row}>
        <View style={styles.date}>
          <Select icon="calendar" label="Start" placeholder="dd mm yyyy" text={shown(start)} onPress={pickStart} />
        </View>
        <View style={styles.date}>
          <Select icon="calendar" label="End" placeholder="dd mm yyyy" text={shown(end)} onPress={pickEnd} />
        </View>
      </View>
    </FieldFrame>
  );
}

const shown = (text: string) => showDate(text, 'DD MMM YYYY');

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  date: { flex: 1 },
});
