import React from 'react';
import { Field, Heading, Select } from '@/kit';
import { pickDate } from '@/kit/dialogs/pickDate';
import { formatDate } from '@/core/helpers/dates';

/** What the registrations ask of every visit. */
export interface ExpectedArrival {
  strRemarks: string;
  day?: Date;
}

interface Props {
  remarksLabel: string;
  arrival: ExpectedArrival;
  /** What is wrong with the day. */
  error?: string;
  onChange: (change: Partial<ExpectedArrival>) => void;
}

/** Remarks on a visit, and the day on which it is expected. */
export function ArrivalFields({ remarksLabel, arrival: { strRemarks, day }, error, onChange }: Props) {
  // Nobody comes before the day on which the form was opened.
  const [from] = React.useState(() => new Date());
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
        error={error}
        onPress={() => void chooseDay()}
      />
    </>
  );
}
