import React from 'react';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  Button,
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
import { checkedNumber, completedNumber } from '@/core/helpers/phoneNumbers';
import { asList, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { senderDecides } from '@/core/server/sendOnce';
import { ownDetails } from '@/core/session/ownDetails';
import { eventKey, keepRegistration, type EventRegistration } from './eventRegistrations';
import { registeredBefore, requestRegistration } from './findEventRegistration';

interface Params {
  eventDetails: Partial<NoticeRecord>;
}

interface State extends ScreenState, GuestDetails {
  blnTick: boolean;
  wrong?: WrongField;
}

/** The default brand asks for more. */
const questions = () => (isLumo() ? 'contact' : 'person');

/** The form that registers for an event. */
export class EventRegisterScreen extends Screen<Params, State> {
  static sameFor = ({ eventDetails }: Partial<Params>) => eventDetails && eventKey(eventDetails);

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

  private set = (key: keyof GuestDetails, value: string) =>
    this.setState((state) => ({ ...state, [key]: value, wrong: undefined }));

  private returnTickImage = () => this.setState(({ blnTick }) => ({ blnTick: !blnTick, wrong: undefined }));

  /** The number as the server takes it. */
  private get phone(): string | undefined {
    const { strPhone } = this.state;
    return isLumo() ? checkedNumber(strPhone) : completedNumber(strPhone);
  }

  private findWrong(): WrongField | undefined {
    const empty = emptyGuestField(this.state, questions());
    if (empty) return empty;
    if (!this.phone) return { field: 'strPhone', message: 'Please enter a valid phone number.' };
    return this.state.blnTick ? undefined : missingConsent;
  }

  private submit = () =>
    this.oneAtATime(async () => {
      const wrong = this.findWrong();
      return wrong ? tellWrong(this, wrong) : this.requestEventRegister();
    });

  private async requestEventRegister(): Promise<void> {
    const { strName, strEmail, strRace, strOccupation, strAge } = this.state;
    const entry = {
      user_id: this.own.id,
      event_id: this.event.id ?? '',
      name: strName,
      email: strEmail,
      phone: this.phone ?? '',
      race: strRace,
      occupation: strOccupation,
      age_group: strAge,
    };
    /** A guest's number that went out before, and no answer came: if the server knows it, it is the guest's own. */
    let isOwn = false;
    let isKnown = false;
    const send = async () => {
      const outcome = await this.call<EventRegistration>({
        path: Global.EVENTREGISTER,
        // Guests can register too.
        token: Global.LOGINDETECTED ? undefined : false,
        endsSession: true,
        fields: entry,
        os: false,
        information: false,
        rules: { versions: 'always', refusal: 'alert and log' },
        refusalText: (message) => (isOwn && message === registeredBefore ? '' : message),
        report: 'fields',
        overlay: 'show',
      });
      const [record] = asList(outcome.ok ? outcome.data?.data : undefined);
      if (record) keepRegistration(this.event, record);
      isKnown = isOwn && !outcome.ok && outcome.message === registeredBefore;
      return outcome;
    };
    const hasArrived = async ({ phone }: typeof entry) => {
      if (!Global.LOGINDETECTED) {
        // To guests the server tells it only when the number comes once more.
        const isThis = phone === entry.phone;
        isOwn ||= isThis;
        return isThis && Global.INTERNET ? false : senderDecides(this);
      }
      const found = await requestRegistration(this, entry.event_id, { overlay: 'show' });
      if (typeof found === 'object') keepRegistration(this.event, found);
      return found && found !== 'none';
    };
    const what = `register for event ${eventKey(this.event)}`;
    const sent = await this.sendOnce({ what, entry, changed: 'stays', send, hasArrived });
    if (!sent && !isKnown) return;
    // The code got lost with the answer. The server gives it to members alone, once more.
    if (isKnown) keepRegistration(this.event, { user_type: 'USER', name: entry.name, email: entry.email, phone: entry.phone });
    this.open('EventDetailsScreen', { status: 'Success', data: this.event as NoticeRecord });
  }

  render() {
    const { blnTick, wrong, bln_Loading } = this.state;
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
        <GuestFields ask={questions()} details={this.state} onChange={this.set} wrong={wrong} />
        <GuestConsent button="Submit" ticked={blnTick} onToggle={this.returnTickImage} wrong={wrong} />
      </Page>
    );
  }
}
