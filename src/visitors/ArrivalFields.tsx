import React from 'react';
import { Field, Heading, Select } from '@/core/kit';
import { pickDate } from '@/core/dialogs/pickDate';
import { formatDate } from '@/core/helpers/dates';

/** What the registrations ask of every visit. */
export interface ExpectedArrival {
  strRemarks: string;
  day?: Date;
}

interface Props {
  remarksLabel: string;
  arrival: ExpectedArrival;
  /** The first day that can be chosen. */
  from: Date;
  onChange: (change: Partial<ExpectedArrival>) => void;
}

/** Remarks on a visit, and the day on which it is expected. */
export function ArrivalFields({ remarksLabel, arrival: { strRemarks, day }, from, onChange }: Props) {
  const chooseDay = async () => {
    const chosen = await pickDate({ title: 'Expected Arrival Date', chosen: day, from });
    if (chosen) onChange({ day: chosen });
  };
  return (
    <>
      <Field
        label={remarksLabel}
        multiline
        placeholder="Fill in your remark(s) in English or Bahasa Malaysia"
        value={strRemarks}
        onChangeText={(text) => onChange({ strRemarks: text })}
      />
      <Heading>Expected Arrival Date</Heading>
      <Select
        label="Date"
        required
        icon="calendar"
        text={day && formatDate(day, 'DD MMM YYYY')}
        placeholder="- Select Date -"
        onPress={() => void chooseDay()}
      />
    </>
  );
}
