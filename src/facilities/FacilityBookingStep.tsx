import React from 'react';
import { Screen, type ScreenState } from '@/core/Screen';
import { Page, PlaceBar, StepLine } from '@/kit';
import type { BookingUnit } from './records';

const tasks = [
  'Select Facility.',
  'Select Facility location.',
  'Select your preferred date.',
  'Select your preferred time.',
  'Confirm your booking.',
];

/** One of the five steps of a booking. Its cross gives the booking up; the way back leads to the step before. */
export abstract class FacilityBookingStep<
  Params extends BookingUnit = BookingUnit,
  State extends ScreenState = ScreenState,
> extends Screen<Params, State> {
  protected pageName = 'Facility Booking Step 1';
  readonly partOf = 'facility booking';
  /** From 1 to 5. */
  abstract readonly step: number;

  private askCancel = (): Promise<boolean> =>
    this.askYesNo({ message: this.step === 5 ? 'Cancel book facility?' : 'Cancel book Facility?' });

  /** A tapped message asks as soon as a day is chosen. */
  override async mayLeave(): Promise<boolean> {
    return this.step < 4 || this.askCancel();
  }

  protected override onBack(): void | Promise<void> {
    this.goBack();
  }

  readonly cancel = () =>
    this.oneAtATime(async () => {
      if (await this.askCancel()) this.open('FacilityBookingScreen');
    });
}

interface Props extends Omit<React.ComponentProps<typeof Page>, 'title' | 'left' | 'onLeft' | 'headerMore'> {
  screen: Pick<FacilityBookingStep, 'step' | 'params' | 'cancel'>;
}

/** The frame that the steps share. */
export function WizardPage({ screen, ...page }: Props) {
  const { step, params, cancel } = screen;
  return (
    <Page
      title="Book Facility"
      left="close"
      onLeft={cancel}
      headerMore={
        <>
          <PlaceBar texts={[params.project_name, params.unit_name]} />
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
