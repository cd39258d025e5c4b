import {
  AppText,
  Button,
  colours,
  emptyGuestField,
  GuestFields,
  Page,
  type GuestDetails,
  tellWrong,
  type WrongField,
} from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';

interface State extends ScreenState, GuestDetails {
  wrong?: WrongField;
}

/** Who wants a voucher of the campaign. */
export class EVoucherRegisterScreen extends Screen<object, State> {
  state: State = { strName: '', strEmail: '', strPhone: '', strRace: '', strOccupation: '', strAge: '' };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private set = (key: keyof GuestDetails, value: string) =>
    this.setState((state) => ({ ...state, [key]: value, wrong: undefined }));

  private clickNext = () =>
    this.oneAtATime(async () => {
      const { strName: name, strPhone: contact_no } = this.state;
      const wrong = emptyGuestField(this.state, 'contact');
      if (wrong) return tellWrong(this, wrong);
      this.open('EVoucherOTPScreen', { name, contact_no });
    });

  render() {
    return (
      <Page title="Register" left="close" onLeft={this.back} scroll footer={<Button title="Next" onPress={this.clickNext} />}>
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select “Next” to update user details.
        </AppText>
        <GuestFields
          ask="contact"
          details={this.state}
          onChange={this.set}
          wrong={this.state.wrong}
          phonePlaceholder="Phone No. "
        />
      </Page>
    );
  }
}
