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
import { lastTryOf } from '@/core/server/sendEntry';
import { ownDetails } from '@/core/session/ownDetails';
import { eventKey, keepRegistration, type EventRegistration } from './eventRegistrations';
import { registeredBefore } from './findEventRegistration';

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
    // Whose last try with this number got no answer is registered by it, if the server knows the number.
    const isAgain = (lastTryOf(this.formKey)?.entry as typeof entry | undefined)?.phone === entry.phone;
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
        refusalText: (message) => {
          isKnown = isAgain && message === registeredBefore;
          return isKnown ? '' : message;
        },
        report: 'fields',
        overlay: 'show',
      });
      const [record] = asList(outcome.ok ? outcome.data?.data : undefined);
      if (record) keepRegistration(this.event, record);
      return outcome;
    };
    if (!(await this.sendEntry({ entry, send })) && !isKnown) return;
    // The code got lost with the answer. The event's page asks for it, which the server gives to members alone.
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
