import { appDialogs, type Mark } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { formatDate, readDate } from '@/core/helpers/dates';
import { asText } from '@/core/helpers/text';
import { Button, ButtonRow, EmptyState, Page } from '@/kit';
import { asList, sameId, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { addToCalendar } from '@/platform/calendar';
import { Article } from './Article';
import {
  eventKey,
  eventState,
  forgetOver,
  invitedRegistration,
  keepCheckIn,
  keepInvitation,
  keepRegistration,
  type EventRegistration,
  type EventState,
  type RegistrationRecord,
} from './eventRegistrations';
import { requestAnnoucement } from './requestAnnouncements';
import { requestRegistration } from './findEventRegistration';

interface Params {
  data: NoticeRecord;
  /** The tab of the list that the event stands in. What is history can only be read. */
  title: string;
  /** "Success" after a registration. */
  status: string;
  /** The number that a link invites, and as whom. */
  phoneno: string;
  usertype: string;
}

interface State extends ScreenState {
  eventDetails: Partial<NoticeRecord>;
}

/** Which event it is, where that is known, and a picture of what there is to get. */
function registeredFor({ title }: Partial<NoticeRecord>, picture?: string): [message: string, button: string, mark: Mark] {
  const message = `You are successfully registered for ${title ? `event ${title}` : 'the event.'}`;
  return [message, 'OK', picture ? { picture } : 'success'];
}

/** One event: what it is, and the user's way from the registration over the check-in to the reward. */
export class EventDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ data, phoneno }: Partial<Params>) => (data ? eventKey(data) : phoneno);

  protected pageName = 'Event Details';
  state: State = { eventDetails: this.params.data ?? {} };
  private strPhone = '';
  private strUserType = '';

  protected onFocus(): void {
    const { eventDetails } = this.state;
    forgetOver(eventDetails);
    if (this.takeParam('status') === 'Success') void this.tell('Success', ...registeredFor(eventDetails));
    const invited = this.takeParam('phoneno');
    if (invited) {
      this.strPhone = invited;
      this.strUserType = this.params.usertype ?? '';
      void this.answerInvitation();
    }
    void this.requestEvent();
    void this.findRegistration();
  }

  // --- Requests ---

  private requestEvent = async (): Promise<void> => {
    const { id, of_project } = this.state.eventDetails;
    if (!id) return;
    const isNews = this.asks('event');
    const outcome = await requestAnnoucement(this, of_project ?? '');
    const { client_announcement, project_announcement } = (outcome.ok && outcome.data) || {};
    const list = of_project ? project_announcement : client_announcement;
    const event = asList(list).find((each) => sameId(each.id, id));
    if (event && isNews()) this.setState({ eventDetails: event });
  };

  /** Looks for a registration that was made on another phone. */
  private async findRegistration(): Promise<void> {
    const event = this.state.eventDetails;
    if (!event.id || !Global.LOGINDETECTED) return;
    const found = await requestRegistration(this, event.id);
    if (found) keepRegistration(event, found);
    this.forceUpdate();
  }

  /** A link registers nobody by itself: whoever follows it is asked. */
  private answerInvitation = () =>
    this.oneAtATime(async () => {
      const message = `Register for the event with the phone number ${this.strPhone}?`;
      if (await this.askYesNo({ title: 'Invitation', message, mark: 'question' })) await this.requestEventRegister();
    });

  /** The server knows which event the number is invited to, and doesn't tell. */
  private async requestEventRegister(): Promise<void> {
    const outcome = await this.call<EventRegistration>({
      path: Global.EVENTREGISTER,
      token: false,
      endsSession: true,
      fields: { phone: this.strPhone, usertype: this.strUserType },
      os: false,
      information: false,
      rules: { refusal: 'alert and log' },
      report: 'fields',
      overlay: 'show',
    });
    const [record] = asList(outcome.ok ? outcome.data?.data : undefined);
    if (!record) return;
    this.strPhone = '';
    keepInvitation(record);
    this.forceUpdate();
    await this.tell('Success', ...registeredFor({}));
    this.showCode(record);
  }

  private async requestEventCheckIn({ registration }: EventState): Promise<void> {
    const { eventDetails } = this.state;
    const outcome = await this.call({
      path: Global.EVENTCHECKIN,
      token: false,
      endsSession: true,
      fields: { uuid: registration?.uuid },
      os: false,
      information: false,
      rules: { versions: 'never', tokenExpired: 'session', empty: 'refusal' },
    });
    if (!outcome.ok) return;
    keepCheckIn(eventDetails, outcome.data);
    this.forceUpdate();
    // Over the code, which is in front by now.
    if (registration?.user_type === 'VIP')
      void appDialogs.tell('Checked In', ...registeredFor(eventDetails, eventDetails.vip_image_reward));
  }

  // --- Buttons ---

  private showCode = (registerData?: RegistrationRecord): void =>
    this.open('EventCodeScreen', { eventDetails: this.state.eventDetails, registerData });

  private clickButton = (): void => {
    const mine = eventState(this.state.eventDetails);
    if (mine.strButtonTitle === 'Register Here') return void this.register();
    if (mine.strButtonTitle === 'Check In' && !mine.bln_CheckIn)
      return void this.tell('Alert', 'Event is not available for check in yet. Please refer to event details.', 'OK', 'warning');
    // The code is shown at once: there may be no reception where the event is.
    this.showCode(mine.registration);
    if (mine.strButtonTitle === 'Check In' && mine.registration?.uuid)
      void this.oneAtATime(() => this.requestEventCheckIn(mine), 'the check-in');
  };

  /** Whoever has registered by an invitation may be registered for this event already. */
  private register = () =>
    this.oneAtATime(async () => {
      const { eventDetails } = this.state;
      const invited = invitedRegistration();
      const message = `You have registered for an event by an invitation.\n\nWas it for ${eventDetails.title ?? 'this event'}?`;
      if (!invited || !(await this.askYesNo({ title: 'Invitation', message, noStyle: 'cancel' })))
        return this.open('EventRegisterScreen', { eventDetails });
      keepRegistration(eventDetails, invited);
      this.forceUpdate();
    });

  private addToCalendar = () =>
    this.oneAtATime(async () => {
      const { title, venue, event_date, event_end_date, event_time } = this.state.eventDetails;
      // Some write how long it lasts: "10:00 AM - 6:00 PM".
      const [, time, half] = /^(\d{1,2}:\d{2}) ?([AP]M)/i.exec(asText(event_time)) ?? [];
      const at = (day?: string) => readDate(`${day} ${time} ${half}`, 'YYYY-MM-DD h:mm A') ?? readDate(day);
      const start = at(event_date);
      const texts = { title: asText(title), location: asText(venue) };
      if (start) await addToCalendar({ ...texts, start, end: at(event_end_date) ?? start });
    });

  // --- Drawing ---

  private renderButtons() {
    const { eventDetails } = this.state;
    if (this.params.title === 'History') return null;
    if (!eventDetails.id) return this.renderInvitation();
    // Today is the day on which somebody looks.
    const { strButtonTitle, bln_CheckIn } = eventState(eventDetails);
    return (
      <ButtonRow>
        {eventDetails.event_date ? <Button kind="secondary" title="Add to Calendar" onPress={this.addToCalendar} /> : null}
        <Button
          kind={strButtonTitle === 'Check In' && !bln_CheckIn ? 'muted' : 'primary'}
          title={strButtonTitle}
          onPress={this.clickButton}
        />
      </ButtonRow>
    );
  }

  /** Of an invitation nobody knows the event. */
  private renderInvitation() {
    const invited = invitedRegistration();
    if (this.strPhone) return <Button title="Register Here" onPress={this.answerInvitation} />;
    return invited ? <Button title="Show Event Code" onPress={() => this.showCode(invited)} /> : null;
  }

  render() {
    const { eventDetails, bln_Loading } = this.state;
    const start = readDate(eventDetails.event_date);
    const facts = {
      calendar: start && formatDate(start, 'DD MMM YYYY'),
      clock: eventDetails.event_time,
      pin: eventDetails.venue,
    };
    return (
      <Page
        title="Event Details"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        footer={this.renderButtons()}
        scroll
        style={{ padding: 0 }}
        onRefresh={this.requestEvent}
      >
        {eventDetails.id ? (
          <Article notice={{ ...eventDetails, name: undefined }} facts={facts} />
        ) : (
          <EmptyState icon="ticket" text={invitedRegistration() ? 'You are registered.' : 'You are invited to an event.'} />
        )}
      </Page>
    );
  }
}
