import { completedNumber } from '@/core/helpers/phoneNumbers';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  emptyGuestField,
  GuestConsent,
  GuestFields,
  missingConsent,
  Page,
  type GuestDetails,
  tellWrong,
  type WrongField,
} from '@/kit';
import type { RewardRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { keepDetails, keptDetails } from './keptGuestDetails';

interface Params {
  rewardsDetails: RewardRecord;
}

interface State extends ScreenState, GuestDetails {
  blnTick: boolean;
  wrong?: WrongField;
}

/** After the survey of a challenge: who answered it. */
export class RewardsRegisterScreen extends Screen<Params, State> {
  state: State = { ...keptDetails(), blnTick: false };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  mayLeave = () => this.askYesNo({ message: 'Cancel register?' });

  protected override onBack(): Promise<void> {
    return this.askToLeave('Cancel register?');
  }

  private askToLeave = (message: string) =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message })) this.open('RewardsMainScreen');
    });

  private set = (key: keyof GuestDetails, value: string) =>
    this.setState((state) => ({ ...state, [key]: value, wrong: undefined }));
  private toggleTick = () => this.setState(({ blnTick }) => ({ blnTick: !blnTick, wrong: undefined }));

  private clickPrevious = () => this.open('RewardsWebviewScreen', {});

  private clickNext = () =>
    this.oneAtATime(async () => {
      const { blnTick, bln_Loading: _, wrong: _before, ...details } = this.state;
      const wrong = emptyGuestField(details, 'person') ?? (blnTick ? undefined : missingConsent);
      if (wrong) return tellWrong(this, wrong);
      keepDetails({ ...details, strPhone: completedNumber(details.strPhone) });
      this.open('RewardsOTPScreen', { rewardsDetails: this.params.rewardsDetails });
    });

  render() {
    const { blnTick, wrong } = this.state;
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
          wrong={wrong}
          phonePlaceholder="Phone No. e.g : 0123456789 "
          phoneNote="*This information will be used to receive OTP code."
        />
        <GuestConsent button="Next" ticked={blnTick} onToggle={this.toggleTick} wrong={wrong} />
      </Page>
    );
  }
}
