import React from 'react';
import { AppText, Button, colours, emptyGuestField, GuestFields, Page, type GuestDetails } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';

type State = ScreenState & GuestDetails;

/** Who wants a voucher of the campaign. */
export class EVoucherRegisterScreen extends Screen<object, State> {
  state: State = { strName: '', strEmail: '', strPhone: '', strRace: '', strOccupation: '', strAge: '' };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private set = (key: keyof GuestDetails, value: string) => this.setState((state) => ({ ...state, [key]: value }));

  private clickNext = () => {
    const { strName: name, strPhone: contact_no } = this.state;
    const missing = emptyGuestField(this.state, 'contact');
    if (missing) return this.alertDialog('Alert', missing);
    this.open('EVoucherOTPScreen', { name, contact_no });
  };

  render() {
    return (
      <Page title="Register" left="close" onLeft={this.back} scroll footer={<Button title="Next" onPress={this.clickNext} />}>
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select “Next” to update user details.
        </AppText>
        <GuestFields ask="contact" details={this.state} onChange={this.set} phonePlaceholder="Phone No. " />
      </Page>
    );
  }
}
