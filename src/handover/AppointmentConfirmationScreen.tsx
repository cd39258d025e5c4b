import React from 'react';
import { StyleSheet, type ScrollView } from 'react-native';
import { Global } from '@/core/Global';
import { rewriteDate } from '@/core/helpers/dates';
import { AppText, Button, ButtonRow, Card, colours, Heading, HtmlText, Fact, Facts, space, TickLine } from '@/kit';
import { asList } from '@/core/records';
import type { ScreenState } from '@/core/Screen';
import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { ownDetails } from '@/core/session/ownDetails';
import { factsOf, roleIn } from '@/core/unit/chosen';
import { fetchData, sendNews } from '@/core/unit/data';
import { getLanguage } from '@/core/getLanguage';
import { isBooking, nameOfBooking, typeName, type Booking } from './listedAppointments';
import { freeSlots, offerOf, requestSlots, type SlotReply } from './appointmentSlots';
import { BookingPage, AppointmentBookingStep, type AppointmentInfo } from './AppointmentBookingStep';
import { attendeeFields, chooseAttendee, missingOf, RepresentativeFields, isNewcomer, type Attendee } from './representative';

interface Params {
  appointment_info: AppointmentInfo;
  /** The new representative who was ticked when another day or time was to be chosen. */
  newcomer: Attendee;
}

interface State extends ScreenState {
  /** The terms are accepted. */
  blnTick: boolean;
  /** Who attends in the owner's place, if somebody does. */
  attendee?: Attendee;
  /** What they lack. */
  missing?: ReturnType<typeof missingOf>;
}

/** The last step of a booking: who comes, and the consent to the terms. */
export class AppointmentConfirmationScreen extends AppointmentBookingStep<Params, State> {
  protected pageName: [string, string] = ['Appointment', 'Confirm'];
  state: State = { blnTick: false, attendee: this.params.newcomer };
  /** Counts the choices: a photo that is still being made belongs to the one for which it was taken. */
  private chosen = 0;
  private page = React.createRef<ScrollView>();
  /** Where the card of the representative begins. */
  private formTop = 0;
  /** What the user is to the unit. A message may choose another one meanwhile. */
  private role = roleIn(this.info.drawing_plan_id);
  /** What is free after a refusal: somebody else may have been quicker. */
  private slots?: Promise<SlotReply | undefined>;

  private get info(): Partial<AppointmentInfo> {
    return this.params.appointment_info ?? {};
  }

  /** Whoever is new takes long to enter, and two photos to take. */
  protected override toKeep(): Partial<Params> | undefined {
    const { attendee } = this.state;
    return attendee && isNewcomer(attendee) ? { ...this.params, newcomer: attendee } : undefined;
  }

  private selectRepresentative = async (): Promise<void> => {
    const attendee = await chooseAttendee(this, this.info.representative_list ?? []);
    if (!attendee) return;
    this.chosen++;
    this.setState({ attendee, missing: undefined }, this.showFields);
  };

  /** What there is to fill in lies above the terms and the button that led here. */
  private showFields = (): void => this.page.current?.scrollTo({ y: this.formTop - space.l });

  private changeAttendee = (chosen: number, changes: Partial<Attendee>): void => {
    if (chosen !== this.chosen) return;
    this.setState(({ attendee }) => ({ attendee: attendee && { ...attendee, ...changes }, missing: undefined }));
  };

  private submitAppointment = () =>
    this.oneAtATime(async () => {
      const { attendee } = this.state;
      const asks = { message: getLanguage('ANY_REPRESENTATIVE'), noStyle: 'cancel' } as const;
      if (!attendee && (await this.askYesNo(asks))) return this.selectRepresentative();
      const missing = attendee && missingOf(attendee);
      if (missing) {
        await this.tell(getLanguage('ALERT'), getLanguage(missing), getLanguage('OK'));
        return this.setState({ missing }, this.showFields);
      }
      if (!(await this.askYesNo({ message: getLanguage('CONFIRM_SUBMIT_APPOINTMENT') }))) return;
      if (!(await this.sendEntry(this.booking))) return;
      await this.tell(getLanguage('ALERT'), getLanguage('SUBMIT_APPPOINTMENT_SUCCESS'), getLanguage('OK'));
      this.openList();
    });

  /** Nobody can take a second one back: after a try without an answer the unit's appointments are looked through first. */
  private get booking() {
    const { appointment_type, start_date, start_time } = this.info;
    return {
      entry: { appointment_type, start_date, start_time, attendee: this.state.attendee },
      send: this.requestSubmitAppointment,
      hasArrived: this.hasArrived,
      nameOf: nameOfBooking,
      // A unit is handed over once.
      onlyOne: appointment_type === 'handover' ? this.openList : undefined,
    };
  }

  private hasArrived = async (sent: Booking): Promise<boolean> => {
    const call = { screen: this, policy: policies.background };
    const outcome = await fetchData('dashboard', this.info.drawing_plan_id ?? '', call);
    return outcome.ok && asList(outcome.data?.appointment).some((each) => isBooking(each, sent));
  };

  /** The steps close: the next booking begins anew. */
  private openList = (): void => {
    const unit_id = this.info.drawing_plan_id;
    const listing = { unit_id, handover_status: factsOf(unit_id).HANDED_OVER, title: 'Listing', refreshing: true };
    this.open('AppointmentViewMoreScreen', listing, 'HomeScreen');
  };

  private requestSubmitAppointment = async () => {
    const { project_id = '', drawing_plan_id = '', appointment_type = '', slot_id = '' } = this.info;
    const { attendee } = this.state;
    const booking = { project_id: String(project_id), appointment_type, drawing_plan_id: String(drawing_plan_id) };
    const request: Omit<ServerCall, 'screen'> = {
      path: Global.MAKEAPPOINTMENT,
      form: attendee ? 'multipart' : 'json',
      os: attendee ? 'OS' : false,
      fields: attendee
        ? { ...booking, appointment_attendee_type: 'representative', slot_id, ...attendeeFields(attendee) }
        : { ...booking, appointment_attendee_type: this.role, user_id: ownDetails().id, slot_id: String(slot_id) },
      information: false,
      report: 'fields',
      overlay: 'show',
    };
    const outcome = await sendNews('dashboard', [drawing_plan_id], () => this.call(request));
    if (!outcome.ok && outcome.why === 'refused') this.slots = this.requestSlots();
    return outcome;
  };

  private async requestSlots(): Promise<SlotReply | undefined> {
    const { project_id, drawing_plan_id } = this.info;
    const outcome = await requestSlots(this, project_id, drawing_plan_id, { policy: policies.background });
    return outcome.ok ? outcome.data : undefined;
  }

  /** Another time needs nobody to be entered again. */
  protected override onBack = () =>
    this.oneAtATime(async () => {
      const { attendee } = this.state;
      const newcomer = attendee && isNewcomer(attendee) ? attendee : undefined;
      const slots = this.slots && (await this.answerSoon(this.slots));
      if (!slots) return this.open('AppointmentTimeSlotScreen', { newcomer });
      const { appointment_type, start_date = '' } = this.info;
      const time_slot = freeSlots(offerOf(slots, appointment_type).slots, start_date);
      const appointment_info = { ...this.params.appointment_info!, time_slot };
      if (time_slot.length) this.open('AppointmentTimeSlotScreen', { newcomer, slots, appointment_info });
      else this.open('AppointmentScreen', { newcomer, slots });
    });

  render() {
    const { blnTick, attendee, missing, bln_Loading } = this.state;
    const { chosen } = this;
    const select = () => void this.oneAtATime(this.selectRepresentative, 'the representative');
    const { appointment_type, start_date, start_time, terms_and_condition, unit_name = '' } = this.info;
    return (
      <BookingPage
        unit={this.info.drawing_plan_id}
        onLeave={this.cancelBooking}
        step={3}
        task="Confirm your appointment"
        scroll
        scrollRef={this.page}
        loading={bln_Loading}
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Edit" onPress={this.back} />
            <Button title="Confirm" disabled={!blnTick} onPress={this.submitAppointment} />
          </ButtonRow>
        }
      >
        <Card>
          <AppText kind="label" colour={colours.inkSoft}>
            Your Appointment Summary
          </AppText>
          <AppText kind="title">{typeName(appointment_type)}</AppText>
          <Facts>
            <Fact icon="calendar">{rewriteDate(start_date, 'YYYY-MM-DD', 'DD MMM YYYY')}</Fact>
            <Fact icon="clock">{rewriteDate(start_time, 'HH:mm:ss', 'hh:mm a')}</Fact>
          </Facts>
        </Card>
        <Card style={styles.form} onLayout={({ nativeEvent }) => void (this.formTop = nativeEvent.layout.y)}>
          <TickLine ticked={!!attendee} onToggle={() => (attendee ? this.setState({ attendee: undefined }) : select())}>
            {'Representative Attending\u00a0?'}
          </TickLine>
          {attendee ? (
            <RepresentativeFields
              key={chosen}
              attendee={attendee}
              missing={missing}
              unit={this.info.drawing_plan_id}
              unitName={unit_name}
              dialogs={this}
              onChange={(changes) => this.changeAttendee(chosen, changes)}
              onReselect={select}
            />
          ) : null}
        </Card>
        <Card>
          <Heading>Terms & Conditions :</Heading>
          {terms_and_condition ? <HtmlText html={terms_and_condition} selectable /> : null}
          <TickLine ticked={blnTick} onToggle={() => this.setState({ blnTick: !blnTick })}>
            I accept the above terms and conditions.
          </TickLine>
        </Card>
      </BookingPage>
    );
  }
}

const styles = StyleSheet.create({
  form: { gap: space.l },
});
