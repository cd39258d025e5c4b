import React from 'react';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, emptyGuestField, guestConsent, GuestFields, Page, TickLine, type GuestDetails } from '@/kit';
import { checkedNumber, completedNumber } from '@/core/helpers/phoneNumbers';
import { asList, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { ownDetails } from '@/core/session/ownDetails';
import { keepRegistration, registeredBefore, type EventRegistration } from './registrations';

interface Params {
  eventDetails: Partial<NoticeRecord>;
}

interface State extends ScreenState, GuestDetails {
  blnTick: boolean;
}

/** The default brand asks for more. */
const questions = () => (isLumo() ? 'contact' : 'person');

/** The form that registers for an event. */
export class EventRegisterScreen extends Screen<Params, State> {
  private own = ownDetails();
  private event = this.params.eventDetails ?? {};
  state: State = {
    strName: this.own.name,
    strEmail: this.own.email,
    strPhone: this.own.contact,
    strRace: '',
    strOccupation: '',
    strAge: '',
    blnTick: false,
  };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  mayLeave = () => this.askYesNo({ message: 'Cancel register?' });

  private set = (key: keyof GuestDetails, value: string) => this.setState((state) => ({ ...state, [key]: value }));

  private returnTickImage = () => this.setState(({ blnTick }) => ({ blnTick: !blnTick }));

  private submit = () =>
    this.oneAtATime(async () => {
      const { strPhone, blnTick } = this.state;
      const missing = emptyGuestField(this.state, questions());
      const phone = isLumo() ? checkedNumber(strPhone) : completedNumber(strPhone);
      if (missing) this.alertDialog('Alert', missing);
      else if (!phone) this.alertDialog('Alert', 'Please enter a valid phone number.');
      else if (!blnTick) this.alertDialog('Alert', 'Please do not leave the check box empty.');
      else await this.requestEventRegister(phone);
    });

  private async requestEventRegister(phone: string): Promise<void> {
    const { strName, strEmail, strRace, strOccupation, strAge } = this.state;
    const event_id = this.event.id ?? '';
    const outcome = await this.call<EventRegistration>({
      path: Global.EVENTREGISTER,
      // Guests can register too.
      token: Global.LOGINDETECTED ? undefined : false,
      fields: {
        user_id: this.own.id,
        event_id,
        name: strName,
        email: strEmail,
        phone,
        race: strRace,
        occupation: strOccupation,
        age_group: strAge,
      },
      os: false,
      information: false,
      rules: { versions: 'always', refusal: 'alert and log' },
      report: 'fields',
      overlay: 'show',
    });
    if (!outcome.ok) {
      if (outcome.message !== registeredBefore) return;
      // The answer to an earlier try was lost, and the code with it. Only a member can ask for it once more.
      keepRegistration(event_id, { user_type: 'USER', name: strName, email: strEmail, phone });
      return this.open('EventDetailsScreen', { data: this.event as NoticeRecord });
    }
    const [record] = asList(outcome.data?.data);
    if (record) keepRegistration(event_id, record);
    this.open('EventDetailsScreen', { status: 'Success', data: this.event as NoticeRecord });
  }

  render() {
    const { blnTick, bln_Loading } = this.state;
    const isComplete = blnTick && !emptyGuestField(this.state, questions());
    return (
      <Page
        title="Register"
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={<Button kind={isComplete ? 'primary' : 'muted'} title="Submit" onPress={this.submit} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select “Next” button to register for the event.
        </AppText>
        <GuestFields ask={questions()} details={this.state} onChange={this.set} />
        <TickLine ticked={blnTick} onToggle={this.returnTickImage} label="I agree">
          {guestConsent('Submit')}
        </TickLine>
      </Page>
    );
  }
}
