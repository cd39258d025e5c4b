import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { dayText, now } from '@/core/helpers/dates';
import { AvailabilityLegend, Button, Card, CardsToCome, MonthCalendar, NotLoaded, space, TermsPage } from '@/kit';
import { asList, type Id, type UnitInfo, type UnitRepresentative } from '@/core/records';
import type { RouteParams } from '@/core/navigation/routeTable';
import type { ScreenState } from '@/core/Screen';
import { fetchData } from '@/core/unit/data';
import { getLanguage } from '@/core/getLanguage';
import { BookingPage, AppointmentBookingStep } from './AppointmentBookingStep';
import type { Attendee } from './representative';
import {
  dayMarks,
  firstFreeDay,
  freeSlots,
  offerOf,
  requestSlots,
  type AppointmentType,
  type SlotReply,
} from './appointmentSlots';

interface Params {
  project_id: Id;
  unit_name: string;
  unit_id: Id;
  /** The new representative who was ticked when another day was to be chosen. */
  newcomer: Attendee;
  /** What is still free after somebody else was quicker. */
  slots: SlotReply;
}

interface State extends ScreenState {
  /** Known once the unit's information is. */
  strAppointmentType?: AppointmentType;
  aryRepresentative: UnitRepresentative[];
  /** The slots and terms of both types. */
  slots?: SlotReply | 'failed';
  /** The terms, if there are any, still wait for the owner's consent. */
  bln_tnc: boolean;
  strDateSelected: string;
}

/** The first step of a booking: the day. Which kind of appointment it is depends on how far the unit is. */
export class AppointmentScreen extends AppointmentBookingStep<Params, State> {
  static sameFor = ({ unit_id }: Params) => unit_id;

  protected pageName: [string, string] = ['Appointment', this.params.unit_name ?? ''];
  state: State = { aryRepresentative: [], bln_tnc: true, strDateSelected: '' };
  private strDateCurrent = dayText(new Date());

  protected onMount(): void {
    void this.init();
    void this.enteredBefore<RouteParams<'AppointmentTimeSlotScreen'>>().then((kept) => {
      if (!kept) return;
      const { newcomer, appointment_info: { start_date = '', start_time = '' } = {} } = kept;
      // Who was entered still counts when the time is over.
      if (`${start_date} ${start_time}` < now('YYYY-MM-DD HH:mm:ss')) this.props.navigation.setParams({ newcomer });
      else this.open('AppointmentTimeSlotScreen', kept);
    });
  }

  protected onFocus(): void {
    const slots = this.takeParam('slots');
    if (!slots) return;
    this.hasChanged();
    this.setState({ slots });
  }

  private init = (): Promise<void> => this.underOverlay(this.load, 'page');

  /** Which of the slots count, the unit's information says: both are asked for at once. */
  private load = async (): Promise<void> => {
    const isNews = this.asks();
    const { project_id, unit_id } = this.params;
    const offered = project_id && unit_id ? this.requestAppointment() : undefined;
    const slots = (await this.requestGeneralInfo()) ? await offered : undefined;
    if (!slots || isNews()) this.setState(({ slots: before = 'failed' }) => ({ slots: slots ?? before }));
  };

  private tellError = (): void => this.alertDialog(getLanguage('ALERT'), getLanguage('ERROR_OCCURED'), getLanguage('OK'));

  /** True when the unit's slots can be asked for. */
  private async requestGeneralInfo(): Promise<boolean> {
    if (Global.INTERNET && !this.params.unit_id) {
      this.tellError();
      return false;
    }
    const outcome = await fetchData('info', this.params.unit_id ?? '', {
      screen: this,
      rules: { statusCode: 'alert', network: 'time' },
    });
    if (!outcome.ok) return false;
    if (!outcome.data || !this.params.project_id) {
      this.tellError();
      return false;
    }
    this.setState({
      strAppointmentType: appointmentTypeOf(outcome.data),
      aryRepresentative: asList(outcome.data.representative),
    });
    return true;
  }

  private async requestAppointment(): Promise<SlotReply | undefined> {
    const { project_id, unit_id } = this.params;
    const outcome = await requestSlots(this, project_id, unit_id);
    return outcome.ok ? outcome.data : undefined;
  }

  /** What the server offers for the unit's kind of appointment. */
  private get offer() {
    const { slots, strAppointmentType } = this.state;
    return offerOf(slots === 'failed' ? undefined : slots, strAppointmentType);
  }

  private processSelectDate = (strDateSelected: string): void => {
    if (freeSlots(this.offer.slots, strDateSelected).length) return this.setState({ strDateSelected });
    const { strAppointmentType } = this.state;
    this.alertDialog(getLanguage('ALERT'), getLanguage(strAppointmentType ? noneOf[strAppointmentType] : 'NO_AVAILABLE_APPT'));
  };

  private clickNext = (): void => {
    const { strAppointmentType, strDateSelected, aryRepresentative } = this.state;
    const { slots, terms } = this.offer;
    const time_slot = freeSlots(slots, strDateSelected);
    if (!time_slot.length || !strAppointmentType)
      return this.alertDialog(getLanguage('ALERT'), getLanguage('APPOINTMENT_TO_STEP2'));
    const { project_id = '', unit_id = '', unit_name = '' } = this.params;
    this.open('AppointmentTimeSlotScreen', {
      appointment_info: {
        project_id,
        project_name: '',
        drawing_plan_id: unit_id,
        unit_name,
        appointment_type: strAppointmentType,
        time_slot,
        terms_and_condition: terms,
        representative_list: aryRepresentative,
      },
      newcomer: this.params.newcomer,
    });
  };

  protected override onBack = (): void => this.cancelBooking();

  render() {
    const { slots, bln_tnc, strDateSelected, bln_Loading } = this.state;
    const { offer } = this;
    if (bln_tnc && offer.terms)
      return (
        <TermsPage
          title="Make Appointment"
          heading={getLanguage('TERMS_CONDITIONS')}
          terms={offer.terms}
          agree={getLanguage('AGREE_AND_NEXT')}
          onAgree={() => this.setState({ bln_tnc: false })}
          onClose={this.back}
        />
      );
    const marks = dayMarks(offer.slots);
    return (
      <BookingPage
        unit={this.params.unit_id}
        onLeave={this.back}
        step={1}
        task="Select your preferred date"
        scroll
        onRefresh={this.load}
        loading={bln_Loading}
        footer={
          !slots || slots === 'failed' ? undefined : (
            <View style={styles.footer}>
              {/* In sight on a small phone too. */}
              <AvailabilityLegend />
              <Button title="Next" onPress={this.clickNext} />
            </View>
          )
        }
      >
        {slots === 'failed' ? (
          <NotLoaded text="The free days couldn't be loaded." onRetry={this.init} />
        ) : slots ? (
          <Card style={styles.month}>
            <MonthCalendar
              from={this.strDateCurrent}
              opensAt={firstFreeDay(offer.slots, this.strDateCurrent)}
              chosen={strDateSelected}
              onChoose={this.processSelectDate}
              mark={(day) => marks.get(day)}
            />
          </Card>
        ) : (
          <CardsToCome inset />
        )}
      </BookingPage>
    );
  }
}

const noneOf = { handover: 'NO_AVAILABLE_HANDOVER_APPT', joint_inspection: 'NO_AVAILABLE_JOINT_APPT' } as const;

/** The handover can be booked once the clearance letter is out; before and after it, a joint inspection. */
export function appointmentTypeOf({ handover_status, clearance_letter }: UnitInfo): AppointmentType {
  return String(clearance_letter) === '1' && handover_status === 'not handed over' ? 'handover' : 'joint_inspection';
}

const styles = StyleSheet.create({
  month: { padding: space.s },
  footer: { gap: space.m },
});
