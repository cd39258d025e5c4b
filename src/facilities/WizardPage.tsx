import React from 'react';
import { dialogsHere } from '@/core/dialogs';
import { Page, PlaceBar, StepLine } from '@/kit';
import { openRoute } from '@/core/navigation/openRoute';
import type { BookingUnit } from './records';

const tasks = [
  'Select Facility.',
  'Select Facility location.',
  'Select your preferred date.',
  'Select your preferred time.',
  'Confirm your booking.',
];

interface Props extends Omit<React.ComponentProps<typeof Page>, 'title' | 'left' | 'onLeft' | 'headerMore'> {
  /** From 1 to 5. */
  step: number;
  unit: Partial<BookingUnit>;
}

/** The frame of the five steps of a booking. Its cross gives the booking up. */
export function WizardPage({ step, unit: { project_name, unit_name }, ...page }: Props) {
  const cancel = async () => {
    if (await dialogsHere().askYesNo({ message: step === 5 ? 'Cancel book facility?' : 'Cancel book Facility?' }))
      openRoute('FacilityBookingScreen');
  };
  return (
    <Page
      title="Book Facility"
      left="close"
      onLeft={() => void cancel()}
      headerMore={
        <>
          <PlaceBar texts={[project_name, unit_name]} />
          <StepLine step={step} of={tasks.length} task={tasks[step - 1] ?? ''} />
        </>
      }
      {...page}
    />
  );
}

/** What the steps pass on unchanged. */
export const unitOf = ({
  unit_id = '',
  unit_name = '',
  project_id = '',
  project_name = '',
}: Partial<BookingUnit>): BookingUnit => ({
  unit_id,
  unit_name,
  project_id,
  project_name,
});
