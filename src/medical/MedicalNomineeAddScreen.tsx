import { Global } from '@/core/Global';
import type { Outcome } from '@/core/server/call';
import { factsOf } from '@/core/unit/chosen';
import { AppText, Button, colours, Field, Page, SwitchRow, TermsPage } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { policies } from '@/core/server/policies';
import { ownDetails } from '@/core/session/ownDetails';
import { NomineeShareCard } from './NomineeShareCard';
import { findNominee, requestNominees, saveNomineeToStorage, shownDay, type NomineeRecord } from './nominees';

interface Params {
  project_id: Id;
  project_name: string;
  unit_id: Id;
  unit_name: string;
  /** "Year 1" */
  year_label: string;
  /** The place within the year, from 1. */
  slot_index: number;
  /** The terms to be read first, HTML. */
  tnc: string;
  /** The days between which nominees can be registered. */
  startDate: string;
  endDate: string;
}

const nobody = { strName: '', strIDNo: '', strPhone: '', strEmail: '' };

interface State extends ScreenState {
  /** The terms show. */
  bln_tnc: boolean;
  strName: string;
  strIDNo: string;
  strPhone: string;
  strEmail: string;
  /** The form holds the user's own details. */
  bln_Favourite: boolean;
  /** The nominee as the server registered it. */
  nominee?: NomineeRecord;
}

/** Registers somebody for the check-up, which is final. */
export class MedicalNomineeAddScreen extends Screen<Params, State> {
  state: State = { ...nobody, bln_tnc: !!this.params.tnc, bln_Favourite: false };
  private unit = factsOf(this.params.unit_id, this.params.project_id);
  private year = this.params.year_label || 'Year 1';
  private slot = Number(this.params.slot_index) || 1;

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  mayLeave = async (): Promise<boolean> => {
    const { strName, strIDNo, strPhone, strEmail, nominee } = this.state;
    const isEmpty = !(strName || strIDNo || strPhone || strEmail);
    return isEmpty || !!nominee || this.askYesNo({ message: 'Cancel add nominee?' });
  };

  protected onBack(): void {
    this.goBack();
  }

  private useMyDetails = (bln_Favourite: boolean): void => {
    const { name, ic_passport, contact, email } = ownDetails();
    const own = { strName: name, strIDNo: ic_passport, strPhone: contact, strEmail: email };
    this.setState({ bln_Favourite, ...(bln_Favourite ? own : nobody) });
  };

  private get isFormComplete(): boolean {
    const { strName, strIDNo, strPhone, strEmail } = this.state;
    return [strName, strIDNo, strPhone, strEmail].every(Boolean);
  }

  private handleSubmitPress = () =>
    this.oneAtATime(async () => {
      const { startDate, endDate } = this.params;
      const message = [
        'Kindly ensure your details are correct, as nominee submissions are final and cannot be reverted.',
        `All nominee submissions must be made within the period of\n${shownDay(startDate)} to\n${shownDay(endDate)} for ${this.year}.`,
        'Confirm to submit this nominee details?',
      ].join('\n\n');
      if (!(await this.askYesNo({ title: 'Alert', message, no: 'No', yes: 'Yes', mark: 'warning' }))) return;
      const nominee = await this.register();
      if (!nominee) return;
      const { UNIT_ID: unit_id, UNIT_NAME } = this.unit;
      const unit_name = this.params.unit_name || UNIT_NAME;
      saveNomineeToStorage({ unit_id, unit_name, year_label: this.year, slot_index: this.slot }, nominee);
      this.setState({ nominee });
    });

  /** The nominee as the server has it. A second one can't be taken back: after a try without an answer it is looked for. */
  private async register(): Promise<NomineeRecord | undefined> {
    const { strName: name, strIDNo: ic_number, strPhone: contact, strEmail: email } = this.state;
    let nominee: NomineeRecord | undefined;
    const isThere = await this.sendEntry<NomineeRecord>({
      entry: { name, ic_number, contact, email },
      send: async () => {
        const outcome = await this.requestAddMedicalNominee();
        nominee = outcome.ok ? outcome.data?.medical_nominee : undefined;
        // A success that shows nobody says as little as no answer.
        return outcome.ok && !nominee ? { ok: false, why: 'network', message: '' } : outcome;
      },
      hasArrived: async (sent) => {
        const list = await requestNominees(this, this.unit, { policy: policies.background });
        nominee = list.ok ? findNominee(list.data ?? {}, this.year, sent) : undefined;
        return !!nominee;
      },
      nameOf: (sent) => sent.name ?? '',
    });
    return isThere ? nominee : undefined;
  }

  private requestAddMedicalNominee(): Promise<Outcome<{ medical_nominee?: NomineeRecord }>> {
    const { strName, strIDNo, strPhone, strEmail } = this.state;
    const { UNIT_ID: drawing_plan_id, PROJECT_ID: project_id } = this.unit;
    return this.call({
      path: Global.ADD_MEDICAL_NOMINEE,
      fields: { project_id, drawing_plan_id, name: strName, ic_number: strIDNo, contact: strPhone, email: strEmail },
      rules: { userNotFound: 'alert' },
      report: { os: Global.OS, drawing_plan_id },
      overlay: 'show',
    });
  }

  render() {
    const { bln_tnc, bln_Favourite, nominee, bln_Loading, ...typed } = this.state;
    const showForm = () => this.setState({ bln_tnc: false });
    if (bln_tnc)
      return (
        <TermsPage title="Terms & Conditions" terms={this.params.tnc ?? ''} agree="OK" onAgree={showForm} onClose={showForm} />
      );
    return (
      <Page
        title="Add Nominee Details"
        left="back"
        onLeft={this.back}
        scroll
        loading={bln_Loading}
        footer={<Button title="Submit" disabled={!this.isFormComplete} onPress={this.handleSubmitPress} />}
        layers={
          nominee && (
            <NomineeShareCard
              nominee={{ ...nominee, qr_status: 'Available' }}
              nomineeIndex={this.slot}
              yearLabel={this.year}
              onClose={() => this.goBack()}
            />
          )
        }
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select &quot;Submit&quot; to register nominee.
        </AppText>
        <SwitchRow label="Use My Details" on={bln_Favourite} onChange={this.useMyDetails} />
        <Field
          kind="name"
          label="Full Name as per NRIC"
          required
          placeholder="Enter Name"
          value={typed.strName}
          onChangeText={(strName) => this.setState({ strName })}
        />
        <Field
          label="NRIC (I/C) No. or Passport No."
          required
          placeholder="Enter NRIC or Passport No."
          value={typed.strIDNo}
          onChangeText={(strIDNo) => this.setState({ strIDNo })}
          autoCapitalize="characters"
          autoCorrect={false}
        />
        <Field
          kind="phone"
          label="Contact No."
          required
          placeholder="Enter Contact No."
          value={typed.strPhone}
          onChangeText={(strPhone) => this.setState({ strPhone })}
        />
        <Field
          kind="email"
          label="Email Address"
          required
          placeholder="Enter Email Address"
          value={typed.strEmail}
          onChangeText={(strEmail) => this.setState({ strEmail })}
        />
      </Page>
    );
  }
}
