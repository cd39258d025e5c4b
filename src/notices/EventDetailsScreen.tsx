import React from 'react';
import { dialogsHere } from '@/core/dialogs';
import { Global } from '@/core/Global';
import { formatDate, readDate } from '@/core/helpers/dates';
import { Button, ButtonRow, EmptyState, Page } from '@/kit';
import { asList, sameId, type Id, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { addToCalendar } from '@/platform/calendar';
import { Article } from './Article';
import {
  forgetOver,
  keepCheckIn,
  keepRegistration,
  registeredBefore,
  eventState,
  type EventRegistration,
  type EventState,
  type RegistrationRecord,
} from './registrations';
import { requestAnnoucement } from './requests';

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

function tellRegistered(heading: string, { title }: Partial<NoticeRecord>, picture?: string | null): void {
  const message = `You are successfully registered for ${title ? `event ${title}` : 'the event.'}`;
  void dialogsHere().tell(heading, message, 'OK', picture ? { picture } : 'success');
}

/** One event: what it is, and the user's way from the registration over the check-in to the reward. */
export class EventDetailsScreen extends Screen<Params, State> {
  protected pageName = 'Event Details';
  state: State = { eventDetails: this.params.data ?? {} };
  /** The event that the page was opened with last. It may know a newer copy by now. */
  private opened = this.params.data;
  private strPhone = '';
  private strUserType = '';

  protected onFocus(): void {
    const { data } = this.params;
    const event = data && data !== this.opened ? data : this.state.eventDetails;
    this.opened = data;
    forgetOver(event);
    this.setState({ eventDetails: event });
    if (this.takeParam('status') === 'Success') tellRegistered('Success', event);
    const invited = this.takeParam('phoneno');
    if (invited) {
      this.strPhone = invited;
      this.strUserType = this.params.usertype ?? '';
      void this.answerInvitation();
    }
    void this.requestEvent(event.id);
    void this.requestCheckEvent(event.id);
  }

  // --- Requests ---

  private async requestEvent(id: Id | undefined): Promise<void> {
    if (!id) return;
    const reply = await requestAnnoucement(this, '');
    const event = asList(reply?.client_announcement).find((each) => sameId(each?.id, id));
    if (event && sameId(this.state.eventDetails.id, id)) this.setState({ eventDetails: event });
  }

  /** Looks for a registration that was made on another phone. */
  private async requestCheckEvent(id: Id | undefined): Promise<void> {
    if (!id || !Global.LOGINDETECTED) return;
    const outcome = await this.call<{ message?: string; data?: RegistrationRecord }>({
      path: Global.CHECK_EVENT,
      fields: { event_id: id },
      os: false,
      information: false,
      rules: { offline: 'silent', userNotFound: 'alert' },
      // The server spells it so. It only means that there is no registration.
      refusalText: (message) => (message === 'Partcipant is not found.' ? '' : message),
      report: { os: Global.IMEI },
    });
    const { message, data } = (outcome.ok && outcome.data) || {};
    if (message !== registeredBefore || !data) return;
    keepRegistration(id, data);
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
    keepRegistration('', record);
    this.forceUpdate();
    const { eventDetails } = this.state;
    tellRegistered('Success', eventDetails, eventDetails.vip_image_reward);
  }

  private async requestEventCheckIn({ registration, keptAs }: EventState): Promise<void> {
    const { eventDetails } = this.state;
    const outcome = await this.call({
      path: Global.EVENTCHECKIN,
      token: false,
      fields: { uuid: registration?.uuid },
      os: false,
      information: false,
      rules: { versions: 'never', tokenExpired: 'session' },
    });
    if (!outcome.ok) return;
    keepCheckIn(keptAs, outcome.data);
    this.forceUpdate();
    if (registration?.user_type === 'VIP') tellRegistered('Checked In', eventDetails, eventDetails.vip_image_reward);
  }

  // --- Buttons ---

  private clickButton = (): void => {
    const { eventDetails } = this.state;
    const mine = eventState(eventDetails);
    if (mine.strButtonTitle === 'Register Here') return this.open('EventRegisterScreen', { eventDetails });
    if (mine.strButtonTitle === 'Check In' && !mine.bln_CheckIn)
      return void this.tell('Alert', 'Event is not available for check in yet. Please refer to event details.', 'OK', 'warning');
    // The code is shown at once: there may be no reception where the event is.
    this.open('EventCodeScreen', { eventDetails, registerData: mine.registration });
    if (mine.strButtonTitle === 'Check In' && mine.registration?.uuid) void this.oneAtATime(() => this.requestEventCheckIn(mine));
  };

  private addToCalendar = () =>
    this.oneAtATime(async () => {
      const { title, venue, event_date, event_end_date, event_time } = this.state.eventDetails;
      const at = (day: string | undefined) => readDate(`${day} ${event_time}`, 'YYYY-MM-DD h:mm A') ?? readDate(day);
      const start = at(event_date);
      if (start) await addToCalendar({ title: title ?? '', location: venue, start, end: at(event_end_date) ?? start });
    });

  // --- Drawing ---

  private renderButtons() {
    const { eventDetails } = this.state;
    if (this.params.title === 'History') return null;
    if (!eventDetails.id) return this.strPhone ? <Button title="Register Here" onPress={this.answerInvitation} /> : null;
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
        onRefresh={() => this.requestEvent(eventDetails.id)}
      >
        {eventDetails.id ? (
          <Article notice={{ ...eventDetails, name: undefined }} facts={facts} />
        ) : (
          <EmptyState
            icon="ticket"
            text={
              eventState(eventDetails).registration
                ? 'You are registered.\nOpen the event on the home screen to check in there.'
                : 'You are invited to an event.'
            }
          />
        )}
      </Page>
    );
  }
}
