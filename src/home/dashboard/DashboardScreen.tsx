import { ActivityIndicator, Animated, StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { toLowerCase } from '@/core/helpers/text';
import {
  AppText,
  brandColours,
  Button,
  Card,
  colours,
  EmptyState,
  Heading,
  ListRow,
  NotLoaded,
  OfflineBanner,
  Page,
  space,
} from '@/kit';
import { asList, sameId, type AppointmentRecord, type DashboardInfo, type Id } from '@/core/records';
import { factsOf, isHandedOver } from '@/core/unit/chosen';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { requestGeneralSettings } from '@/core/unit/keepForLodging';
import { fetchData, keptData } from '@/core/unit/data';
import { startingPlan } from '@/defects/commonAreaPlans';
import { endApp } from '@/platform/appLife';
import { getLanguage } from '@/core/getLanguage';
import { AddIssueSheet, type IssuePlace } from './AddIssueSheet';
import { DashboardBar, UnitBanner } from './DashboardHeader';
import { openTappedMessage } from './openTappedMessage';
import { OwnerTasks } from './OwnerTasks';
import { UnitActions } from './UnitActions';
import { UpdateCard } from './UpdateCard';

interface Params {
  /** The way back leads to the screen before this one. */
  back_button: boolean;
  project_id: Id;
  project_name: string;
  unit_id: Id;
  unit_name: string;
  logo: string;
  clearance_letter: Id;
  handover_status: string;
  /** Loads anew, once. */
  reload_page: boolean;
}

interface State extends ScreenState {
  info: DashboardInfo;
  bln_Clearance_Letter: boolean;
  strHandedOverStatus: string;
  /** Nothing is known of the unit, and there is no connection to ask. */
  bln_NoInternet: boolean;
  /** Nothing is known of it, and the server couldn't tell. */
  bln_NotLoaded: boolean;
  /** The add-issue sheet is open. */
  bln_AddIssue: boolean;
}

/** One unit at a glance: its appointments, what happened to its issues, and what can be done. */
export class DashboardScreen extends Screen<Params, State> {
  static override sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  protected pageName = ['Dashboard', this.params.unit_name ?? ''] as [string, string];

  /** Opened without a unit, the screen shows the one chosen at home. */
  private unit = factsOf(this.params.unit_id, this.params.project_id);

  state: State = {
    info: {},
    bln_Clearance_Letter:
      this.params.clearance_letter === undefined ? this.unit.CLEARANCE_LETTER : String(this.params.clearance_letter) === '1',
    strHandedOverStatus: this.params.handover_status ?? this.unit.HANDED_OVER,
    bln_NoInternet: false,
    bln_NotLoaded: false,
    bln_AddIssue: false,
  };

  private scrolled = new Animated.Value(0);
  /** The server was asked once since the screen opened. */
  private bln_Reload = false;
  /** What shows is what the phone has kept. */
  private isKept = true;

  private strUnitID = this.unit.UNIT_ID;
  private strUnitName = this.params.unit_name || this.unit.UNIT_NAME;
  private strProjectName = this.params.project_name ?? this.unit.PROJECT_NAME;

  protected onMount(): void {
    Global.CURRENT_PAGE = 'DASHBOARD';
    // What lodging a defect needs is kept for the time without a connection.
    if (Global.INTERNET) void requestGeneralSettings(this.unit.PROJECT_ID);
    void this.checkNotificationData();
  }

  protected onFocus(): void {
    if (Global.INAPP_NOTIFICATION_DASHBOARD) {
      Global.INAPP_NOTIFICATION_DASHBOARD = false;
      void this.checkNotificationData();
    }
    void checkBandwidth(this);
    this.init(!!this.takeParam('reload_page'));
  }

  protected onConnection(online: boolean): void {
    if (online && this.state.bln_NoInternet) this.init(true);
  }

  protected async onBack(): Promise<void> {
    if (this.params.back_button) {
      Global.CURRENT_PAGE = 'HOME';
      this.goBack();
    } else if (await this.askYesNo({ message: getLanguage('EXIT_APP') })) endApp();
  }

  // --- Loading ---

  /** Shows what the phone keeps, and asks the server once behind it; without a copy the user waits. */
  private init(anew: boolean): void {
    const info = keptData('dashboard', this.strUnitID);
    if (info) this.showInfo(info);
    if (!Global.INTERNET) return this.setState({ bln_NoInternet: !info });
    if (info && this.bln_Reload && !anew) return;
    this.bln_Reload = true;
    if (info && !anew) this.after(1000, () => void this.requestDashboardInfo());
    else void this.requestDashboardInfo('while reading');
  }

  private showInfo(info: DashboardInfo): void {
    this.setState(({ info: before }) => ({
      info: { ...info, access_item_message: info.access_item_message || before.access_item_message },
      bln_NoInternet: false,
      bln_NotLoaded: false,
    }));
  }

  private async requestDashboardInfo(overlay?: 'while reading'): Promise<void> {
    const outcome = await fetchData('dashboard', this.strUnitID, {
      screen: this,
      overlay,
      rules: { offline: 'silent', refusal: 'silent', network: 'log' },
    });
    if (outcome.ok) {
      this.isKept = false;
      this.showInfo(outcome.data ?? this.state.info);
    } else if (!keptData('dashboard', this.strUnitID)) this.setState({ bln_NotLoaded: true, bln_NoInternet: !Global.INTERNET });
  }

  /** Learns whether the letter is out and the keys are handed over, and loads the rest behind it. */
  private requestGeneralInfo = async (overlay?: 'while reading'): Promise<void> => {
    const outcome = await fetchData('info', this.strUnitID, {
      screen: this,
      overlay,
      rules: { offline: 'silent', tokenExpired: 'session', statusCode: 'silent', refusal: 'silent', network: 'silent' },
    });
    if (outcome.ok && outcome.data) {
      const { handover_status = '', clearance_letter } = outcome.data;
      this.noteLetter(String(clearance_letter) === '1');
      this.setState({ strHandedOverStatus: handover_status });
    }
    await this.requestDashboardInfo();
  };

  private noteLetter(issued: boolean): void {
    if (sameId(this.strUnitID, Global.UNIT_ID)) Global.CLEARANCE_LETTER = issued;
    this.setState({ bln_Clearance_Letter: issued });
  }

  /** The news of a letter may be newer than what the phone knows of the unit. */
  private async checkNotificationData(): Promise<void> {
    if ((await openTappedMessage(this, this.strUnitID)) !== 'clearance letter') return;
    if (Global.INTERNET) await this.requestGeneralInfo('while reading');
    else this.noteLetter(true);
  }

  // --- Buttons ---

  private clickOn_MakeAppointment = () =>
    this.oneAtATime(async () => {
      // Somebody else may have made one since the phone was told.
      if (this.isKept) await this.answerSoon(this.requestDashboardInfo());
      const handedOver = isHandedOver(this.state.strHandedOverStatus);
      const type = handedOver ? 'joint inspection' : 'handover';
      // The state may still wait to be drawn: what has just come is kept already.
      const { appointment } = keptData('dashboard', this.strUnitID) ?? this.state.info;
      const exists = asList(appointment).some(({ appointment_type }) => toLowerCase(appointment_type) === type);
      if (exists) return this.alertDialog('Alert', 'This unit already have an upcoming appointment.');
      if (!handedOver && !(await this.askYesNo({ message: 'Confirm to make handover appointment?' }))) return;
      this.open('AppointmentScreen', { project_id: this.unit.PROJECT_ID, unit_name: this.strUnitName, unit_id: this.strUnitID });
    });

  private clickOn_AddIssue = (): void => this.setState({ bln_AddIssue: true });

  private proceed = (type: IssuePlace): void => {
    this.setState({ bln_AddIssue: false });
    this.open('PlanScreen', { type, unit_name: this.strUnitName, unit_id: this.strUnitID });
  };

  private viewAppointments = (): void =>
    this.open('AppointmentViewMoreScreen', { unit_id: this.strUnitID, handover_status: this.state.strHandedOverStatus });

  // --- Drawing ---

  private renderAppointment = (data: AppointmentRecord) => {
    const { id, appointment_type, start_date, start_time, primary_buyer } = data;
    const [buyer] = asList(primary_buyer);
    return (
      <Card key={id} style={styles.card}>
        <ListRow
          icon="bell"
          // The time stays in one line.
          title={`Upcoming  ${start_time ?? ''}`.replace(/ (?=\S+$)/, '\u00A0')}
          subtitle={[`You have a ${appointment_type ?? ''} appointment on ${start_date ?? ''}`, buyer?.name]
            .filter(Boolean)
            .join(', ')}
          onPress={() => this.open('AppointmentDetailsScreen', { data, unit_id: this.strUnitID })}
        />
      </Card>
    );
  };

  private renderContent() {
    const { info, bln_NoInternet, bln_NotLoaded } = this.state;
    if (bln_NoInternet) return <EmptyState icon="offline" text={getLanguage('NO_INTERNET')} />;
    if (bln_NotLoaded) return <NotLoaded text="This page couldn't be loaded." onRetry={() => this.init(true)} />;
    if (!Object.keys(info).length) return <ActivityIndicator accessibilityLabel="Loading" color={brandColours().bar} />;
    const appointments = asList(info.appointment);
    const updates = asList(info.issue_update);
    return (
      <>
        <OwnerTasks
          info={info}
          onSignOff={() => this.open('POAScreen', { drawing_plan_id: this.strUnitID, ofDashboard: true })}
        />
        {appointments.length ? (
          <>
            <SectionTitle title="Appointment" onMore={this.viewAppointments} />
            {appointments.map(this.renderAppointment)}
          </>
        ) : null}
        <SectionTitle title="Issue Update" onMore={() => this.open('IssuesScreen', { unit_id: this.strUnitID })} />
        {updates.length ? null : <AppText colour={colours.inkSoft}>There is no issue update at this moment.</AppText>}
        {updates.map((update) => (
          <UpdateCard
            key={update.id}
            update={update}
            projectName={this.strProjectName}
            onPress={() => this.open('IssueDetailsScreen', { data: update })}
          />
        ))}
      </>
    );
  }

  private renderAddIssue() {
    const plans = keptData('commonAreas', this.unit.PROJECT_ID);
    return (
      <AddIssueSheet
        hasCommonArea={!!plans && !!startingPlan(plans)}
        onProceed={this.proceed}
        onClose={() => this.setState({ bln_AddIssue: false })}
      />
    );
  }

  private renderBottomBar() {
    const { bln_Clearance_Letter, strHandedOverStatus } = this.state;
    if (!bln_Clearance_Letter) return undefined;
    const appointment = { icon: 'calendar', label: 'Make Appointment', onPress: this.clickOn_MakeAppointment } as const;
    if (!isHandedOver(strHandedOverStatus)) return <UnitActions actions={[appointment]} />;
    const viewAccessItems = () => this.open('AccessItemScreen', { unit_id: this.strUnitID, unit_name: this.strUnitName });
    return (
      <UnitActions
        actions={[
          appointment,
          { icon: 'addIssue', label: 'Add Issue', onPress: this.clickOn_AddIssue },
          { icon: 'key', label: 'View Access Item', onPress: viewAccessItems },
        ]}
      />
    );
  }

  render() {
    const { bln_Loading, bln_AddIssue } = this.state;
    const { logo, back_button } = this.params;
    return (
      <Page
        title="Dashboard"
        header={
          <DashboardBar
            scrolled={this.scrolled}
            projectName={this.strProjectName}
            unitName={this.strUnitName}
            onBack={back_button ? this.back : undefined}
          />
        }
        loading={bln_Loading}
        loadingMessage="Loading"
        scroll
        onScroll={(offset) => this.scrolled.setValue(offset)}
        onRefresh={() => this.requestGeneralInfo()}
        footer={this.renderBottomBar()}
        layers={bln_AddIssue ? this.renderAddIssue() : null}
      >
        <UnitBanner
          logo={logo ?? this.unit.PROJECT_IMAGE}
          unitName={this.strUnitName}
          onInfo={() => this.open('GeneralInfoScreen', { unit_id: this.strUnitID, unit_name: this.strUnitName })}
        />
        <OfflineBanner bleeds />
        {this.renderContent()}
      </Page>
    );
  }
}

function SectionTitle({ title, onMore }: { title: string; onMore: () => void }) {
  return (
    <View style={styles.row}>
      <View style={styles.grow}>
        <Heading>{title}</Heading>
      </View>
      <Button kind="plain" title="View More >" onPress={onMore} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  grow: { flex: 1 },
  card: { paddingVertical: space.xs },
});
