import { StyleSheet, View } from 'react-native';
import { getText, trimText } from '@/core/helpers/text';
import { AppText, Button, Card, colours, Heading, Icon, LabelValue, Page, radius, ReasonCard, space } from '@/kit';
import { callPhone } from '@/core/phone/phone';
import { asList, sameId, type AppointmentRecord, type Id, type UnitPerson } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';
import { policies } from '@/core/server/policies';
import { factsOf } from '@/core/unit/chosen';
import { fetchData } from '@/core/unit/data';
import { typeColour } from './listedAppointments';
import { cancelTitle, confirmCancellation, requestCancelAppointment, tellCancelled } from './cancelAppointment';

interface Params {
  data: AppointmentRecord;
  /** The unit that it is for; the chosen one when not given. */
  unit_id: Id;
  /** A message led here, and what the phone knew of its appointment may be older. */
  isNews: boolean;
}

interface State extends ScreenState {
  /** The reason for the cancellation is asked for. */
  bln_Reason: boolean;
}

/** One appointment with the owners of its unit, and the way to cancel it. */
export class AppointmentDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Params) => data?.id;

  protected pageName: [string, string] = ['AppointmentDetails', this.appointment.unit_no ?? ''];
  state: State = { bln_Reason: false };

  /** Looked up for each press: after the first sign-in the list of units may come later than this page. */
  private get unit() {
    return factsOf(this.params.unit_id);
  }

  private get appointment(): Partial<AppointmentRecord> {
    return this.params.data ?? {};
  }

  protected onFocus(): void {
    if (this.takeParam('isNews')) void this.reload(getLanguage('APPOINTMENT_NOT_FOUND'));
  }

  private promptDialog = () =>
    this.oneAtATime(async () => {
      if (await confirmCancellation(this)) this.setState({ bln_Reason: true });
    });

  private clickOKtoAppointment = (reason: string) =>
    this.oneAtATime(async () => {
      const { id = '' } = this.appointment;
      if (!(await requestCancelAppointment(this, this.unit, id, reason, this.reload))) return;
      this.setState({ bln_Reason: false });
      await tellCancelled(this);
    });

  /** What the server has of it now. One that is gone has no page. */
  private reload = async (missing?: string): Promise<void> => {
    const outcome = await fetchData('dashboard', this.unit.UNIT_ID, { screen: this, policy: policies.background });
    if (!outcome.ok || !outcome.data) return;
    const data = asList(outcome.data.appointment).find(({ id }) => sameId(id, this.appointment.id));
    if (!data) {
      if (missing) this.alertDialog(getLanguage('ALERT'), missing);
      return this.goBack();
    }
    this.props.navigation.setParams({ data });
    if (data.status === 'Cancelled') this.setState({ bln_Reason: false });
  };

  render() {
    const { appointment_type, start_date, start_time, end_time, unit_no, status, reason } = this.appointment;
    const [primary, joint] = [asList(this.appointment.primary_buyer), asList(this.appointment.joint_buyer)];
    const isCancelled = status === 'Cancelled';
    return (
      <Page
        title="My Appointment Details"
        left="back"
        onLeft={this.back}
        scroll
        loading={this.state.bln_Loading}
        footer={isCancelled ? undefined : <Button kind="danger" title={cancelTitle} onPress={this.promptDialog} />}
        layers={
          this.state.bln_Reason ? (
            <ReasonCard
              title={cancelTitle}
              text="Please give a reason for the cancellation."
              onSubmit={(text) => void this.clickOKtoAppointment(text)}
              onClose={() => this.setState({ bln_Reason: false })}
            />
          ) : null
        }
      >
        <Card>
          <View style={[styles.type, { backgroundColor: typeColour(appointment_type) }]}>
            <Icon name="calendar" size={18} colour={colours.white} />
            <AppText bold colour={colours.white}>{`${appointment_type ?? ''} Appointment`}</AppText>
          </View>
          <LabelValue label="Date" value={start_date} />
          <LabelValue label="Time" value={end_time ? `${start_time ?? ''} - ${end_time}` : start_time} />
          <LabelValue label="Unit No." value={unit_no} />
          {isCancelled ? <LabelValue label="Reason Cancellation Appointment" value={reason} /> : null}
        </Card>
        <Card>
          <Heading>Unit Owner Info</Heading>
          <Owners title="Primary Owner" owners={primary} />
          {joint.length ? <Owners title="Joint Owner" owners={joint} /> : null}
        </Card>
      </Page>
    );
  }
}

/** The first one by identity number, the others by their address. */
function Owners({ title, owners }: { title: string; owners: UnitPerson[] }) {
  return (
    <>
      <AppText kind="label" colour={colours.inkSoft} style={styles.owners}>
        {title}
      </AppText>
      {owners.map(({ name, ic_passport, email, contact }, index) => (
        <View key={index} style={[styles.owner, !!index && styles.further]}>
          <LabelValue label="Name" value={name} />
          {index ? (
            <LabelValue label="Email" value={email} />
          ) : (
            <LabelValue label="NRIC / Passport" value={getText(ic_passport)} />
          )}
          <LabelValue
            label="Contact"
            value={getText(contact)}
            onPress={trimText(contact) ? () => callPhone(contact) : undefined}
          />
        </View>
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  type: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: space.s,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
    marginBottom: space.s,
    borderRadius: radius.round,
  },
  owners: { marginTop: space.s },
  owner: { gap: space.s },
  further: { borderTopWidth: 1, borderTopColor: colours.line, paddingTop: space.m, marginTop: space.xs },
});
