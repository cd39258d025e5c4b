import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import {
  AppText,
  Button,
  colours,
  FilterButton,
  FilterSheet,
  listAfter,
  Page,
  RecordList,
  space,
  tellsList,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import { asList, sameId, type AppointmentRecord, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { chosenUnit, factsOf, hasHandoverAppointment, isHandedOver } from '@/core/unit/chosen';
import { fetchData, isOutdated, keptData } from '@/core/unit/data';
import { getLanguage } from '@/core/getLanguage';
import { Agenda } from './Agenda';
import { AppointmentCard } from './AppointmentCard';
import {
  appointmentsByDay,
  filterAppointments,
  ownerName,
  timeFilters,
  typeFilters,
  type TimeFilter,
  type TypeFilter,
} from './listedAppointments';

interface Params {
  unit_id: Id;
  /** Decides which kind of appointment can be made. */
  handover_status: string;
  /** With any title the screen opens as a list, without one as an agenda. */
  title: string;
  /** Loads anew and shows everything to come: an appointment was made. */
  refreshing: boolean;
}

interface State extends ScreenState {
  arrayAppointmentFull?: Loaded<AppointmentRecord>;
  apptFilterType: TypeFilter;
  apptFilterTime: TimeFilter;
  currentTab2: 'Calendar' | 'Listing';
  /** The filter sheet that is open. */
  filter?: 'type' | 'time';
  /** The agenda shows the whole month, and no button. */
  bln_hide: boolean;
}

/** The appointments of a unit, as a list or in a calendar, and the way to make one. */
export class AppointmentViewMoreScreen extends Screen<Params, State> {
  static sameFor = ({ unit_id }: Params) => unit_id;

  protected pageName: [string, string] = ['Appointment', 'Listing'];
  state: State = {
    apptFilterType: 'All',
    apptFilterTime: 'Upcoming',
    currentTab2: this.params.title ? 'Listing' : 'Calendar',
    bln_hide: false,
  };
  private strUnitID = this.params.unit_id ?? '';
  /** Done when the appointments are those that the server has now. */
  private fresh?: Promise<void>;

  protected onFocus(): void {
    if (this.takeParam('refreshing'))
      this.setState({ apptFilterType: 'All', apptFilterTime: 'Upcoming', currentTab2: 'Listing', bln_hide: false });
    // On the way back from one of them the phone keeps what has become of it.
    else if (this.fresh)
      return this.setState(({ arrayAppointmentFull }) => ({ arrayAppointmentFull: this.kept ?? arrayAppointmentFull }));
    // An answer from before doesn't know what was booked since.
    this.hasChanged();
    // What the phone keeps shows at once, and nobody waits for what has changed since; only a new booking isn't in it,
    // and where there was none somebody may have made one.
    const { kept } = this;
    const isOld = Global.INTERNET && (isOutdated('dashboard', this.strUnitID) || !kept?.length);
    if (kept) this.setState({ arrayAppointmentFull: isOld ? undefined : kept });
    if (!kept) this.load('while reading');
    else if (Global.INTERNET) this.load();
  }

  /** What was booked just before the line went is still missing. */
  protected onConnection(online: boolean): void {
    if (online && isOutdated('dashboard', this.strUnitID)) this.load();
  }

  private get kept(): AppointmentRecord[] | undefined {
    const dashboard = keptData('dashboard', this.strUnitID);
    return dashboard && asList(dashboard.appointment);
  }

  private load(overlay?: 'while reading'): void {
    this.fresh = this.requestDashboardInfo(overlay);
  }

  private requestDashboardInfo = async (overlay?: 'while reading'): Promise<void> => {
    const isNews = this.asks();
    const outcome = await fetchData('dashboard', this.strUnitID, { screen: this, overlay, rules: { refusal: 'silent' } });
    if (tellsList(outcome) && !isNews()) return;
    const appointments = outcome.ok && outcome.data ? asList(outcome.data.appointment) : undefined;
    if (appointments && sameId(this.strUnitID, Global.UNIT_ID)) Global.MAKEAPPTH = hasHandoverAppointment(appointments);
    const kept = unlessEmpty(this.kept);
    this.setState(({ arrayAppointmentFull = kept }) => ({
      arrayAppointmentFull: listAfter(outcome, appointments, arrayAppointmentFull),
    }));
  };

  private clickOn_MakeAppointment = () =>
    this.oneAtATime(async () => {
      const unit = factsOf(this.strUnitID);
      const { project_id, unit_name, unit_id } = chosenUnit(unit);
      const open = () => this.open('AppointmentScreen', { project_id, unit_name, unit_id });
      const refuse = (message: string) => this.alertDialog(getLanguage('ALERT'), message, getLanguage('OK'));
      // Not every unit says why it isn't ready.
      if (!unit.CLEARANCE_LETTER) return refuse(unit.UNIT_NOT_READY_HANDOVER_MESSAGE || getLanguage('APPOINTMENT_DISABLE'));
      if (isHandedOver(this.params.handover_status ?? '')) return open();
      if (this.fresh) await this.answerSoon(this.fresh);
      // The state may still wait to be drawn: what has just come is kept already.
      const { appointment = this.state.arrayAppointmentFull } = keptData('dashboard', this.strUnitID) ?? {};
      if (hasHandoverAppointment(asList(appointment))) {
        refuse(getLanguage('EXISTING_APPT'));
        // It may have been cancelled since.
        return this.byItself(() => this.load());
      }
      if (await this.askYesNo({ message: getLanguage('CONFIRM_MAKE_HANDOVER_APPT') })) open();
    });

  protected override onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  private renderFilter() {
    const { filter, apptFilterType, apptFilterTime } = this.state;
    const close = () => this.setState({ filter: undefined });
    if (filter === 'type')
      return (
        <FilterSheet
          title="Filter Appointment"
          subtitle="Select to filter appointment type."
          groups={[{ choices: typeFilters }]}
          chosen={apptFilterType}
          onChoose={(choice) => this.setState({ apptFilterType: choice, filter: undefined })}
          onClose={close}
        />
      );
    if (filter === 'time')
      return (
        <FilterSheet
          title="Filter Date"
          subtitle="Select to filter appointment date."
          groups={[{ choices: timeFilters }]}
          chosen={apptFilterTime}
          onChoose={(choice) => this.setState({ apptFilterTime: choice, filter: undefined })}
          onClose={close}
        />
      );
    return null;
  }

  render() {
    const { arrayAppointmentFull, apptFilterType, apptFilterTime, currentTab2, bln_hide, bln_Loading } = this.state;
    const isList = currentTab2 === 'Listing';
    const known = Array.isArray(arrayAppointmentFull);
    const listed = known ? filterAppointments(arrayAppointmentFull, apptFilterType, apptFilterTime) : arrayAppointmentFull;
    // Whoever has booked and loses the line doesn't read that there is none.
    const arrayListing = listed?.length === 0 && isOutdated('dashboard', this.strUnitID) ? 'failed' : listed;
    const open = (data: AppointmentRecord) => this.open('AppointmentDetailsScreen', { data, unit_id: this.strUnitID });
    return (
      <Page
        title="My Appointment"
        left="back"
        onLeft={this.back}
        right={{
          icon: isList ? 'calendar' : 'list',
          label: isList ? 'Show calendar' : 'Show list',
          onPress: () => this.setState({ currentTab2: isList ? 'Calendar' : 'Listing', bln_hide: false }),
        }}
        loading={bln_Loading}
        footer={bln_hide ? undefined : <Button icon="add" title="Make Appointment" onPress={this.clickOn_MakeAppointment} />}
        layers={this.renderFilter()}
      >
        <View style={styles.filters}>
          <AppText kind="label" snug colour={colours.inkSoft}>
            Filter By :
          </AppText>
          <FilterButton chosen={apptFilterType} onPress={() => this.setState({ filter: 'type' })} />
          <FilterButton chosen={apptFilterTime} onPress={() => this.setState({ filter: 'time' })} />
        </View>
        {isList || !known ? (
          <RecordList
            records={arrayListing}
            groupsOf={appointmentsByDay}
            renderItem={(each) => (
              <AppointmentCard
                appointment={each}
                title={each.unit_no ?? ''}
                subtitle={ownerName(each)}
                onPress={() => open(each)}
              />
            )}
            empty="There is no appointment added at this moment."
            emptyIcon="calendar"
            onRefresh={() => this.requestDashboardInfo()}
          />
        ) : (
          <Agenda
            appointments={asList(arrayListing)}
            daysBack={apptFilterTime === 'History' ? 15 : 0}
            expanded={bln_hide}
            onExpand={(expanded) => this.setState({ bln_hide: expanded })}
            onOpen={open}
            onRefresh={() => this.requestDashboardInfo()}
          />
        )}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  filters: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
    backgroundColor: colours.card,
  },
});
