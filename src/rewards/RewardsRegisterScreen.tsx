import React from 'react';
import { completedNumber } from '@/core/helpers/phoneNumbers';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  emptyGuestField,
  guestConsent,
  GuestFields,
  Page,
  TickLine,
  type GuestDetails,
} from '@/kit';
import type { RewardRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { keepDetails, keptDetails } from './details';

interface Params {
  rewardsDetails: RewardRecord;
}

interface State extends ScreenState, GuestDetails {
  blnTick: boolean;
}

/** After the survey of a challenge: who answered it. */
export class RewardsRegisterScreen extends Screen<Params, State> {
  state: State = { ...keptDetails(), blnTick: false };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  protected onBack(): Promise<void> {
    return this.askToLeave('Cancel register?');
  }

  private askToLeave = (message: string) =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message })) this.open('RewardsMainScreen');
    });

  private set = (key: keyof GuestDetails, value: string) => this.setState((state) => ({ ...state, [key]: value }));
  private toggleTick = () => this.setState(({ blnTick }) => ({ blnTick: !blnTick }));

  private clickPrevious = () => this.open('RewardsWebviewScreen', {});

  private clickNext = () => {
    const { blnTick, ...details } = this.state;
    const missing = emptyGuestField(details, 'person');
    if (missing) return this.alertDialog('Alert', missing);
    if (!blnTick) return this.alertDialog('Alert', 'Please do not leave the check box empty.');
    keepDetails({ ...details, strPhone: completedNumber(details.strPhone) });
    this.open('RewardsOTPScreen', { rewardsDetails: this.params.rewardsDetails });
  };

  render() {
    return (
      <Page
        title="Survey"
        left="close"
        onLeft={() => void this.askToLeave('Cancel action?')}
        scroll
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Previous" onPress={this.clickPrevious} />
            <Button title="Next" onPress={this.clickNext} />
          </ButtonRow>
        }
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select “Next” button to register for the event.
        </AppText>
        <GuestFields
          ask="person"
          details={this.state}
          onChange={this.set}
          phonePlaceholder="Phone No. e.g : 0123456789 "
          phoneNote="*This information will be used to receive OTP code."
        />
        <TickLine ticked={this.state.blnTick} onToggle={this.toggleTick} label="I agree">
          {guestConsent('Next')}
        </TickLine>
      </Page>
    );
  }
}
