import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  Field,
  FieldFrame,
  Page,
  PdpaConsent,
  PhoneField,
  Select,
  tellWrong,
  type WrongField,
} from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { policies } from '@/core/server/policies';
import { factsOf } from '@/core/unit/chosen';
import { getLanguage } from '@/core/getLanguage';
import type { EUserCheckRecord, UserType } from './requestEusers';
import { TenancyPeriod, type Period } from './TenancyPeriod';

interface Params {
  type: UserType;
  unit_id: Id;
  /** The identity number that was checked. */
  ic: string;
  /** What the server knows of the person; nothing of somebody new. */
  item: EUserCheckRecord;
}

interface State extends ScreenState {
  strSalutation: string;
  strName: string;
  strEmail: string;
  strDialCode: string;
  strPhoneNo: string;
  blnTick: boolean;
  period: Period;
  wrong?: WrongField;
}

const salutations = ['Miss', 'Mr.', 'Mrs.'].map((value) => ({ value, label: value }));

/** The form that adds a household user to the chosen unit. What the server knows of the person already can't be changed. */
export abstract class AddUserScreen extends Screen<Params, State> {
  static sameFor = ({ ic }: Partial<Params>) => ic;

  protected abstract readonly role: UserType;

  private known = this.params.item ?? {};
  private unit = factsOf(this.params.unit_id);

  state: State = {
    strSalutation: this.known.salutation ?? '',
    strName: this.known.name ?? '',
    strEmail: this.known.email ?? '',
    strDialCode: '',
    strPhoneNo: '',
    blnTick: false,
    period: { start: '', end: '' },
  };

  private get isTenant(): boolean {
    return this.role === 'Tenant';
  }

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  readonly partOf = 'new user';
  mayLeave = () => this.askYesNo({ message: `Cancel add ${this.role.toLowerCase()}?` });

  protected async onBack(): Promise<void> {
    if (await this.mayBeLeft()) this.open('EusersMainScreen');
  }

  private pickSalutation = async (): Promise<void> => {
    const chosen = await this.pickFrom('Salutation', ' - Select Salutation - ', salutations, this.state.strSalutation);
    if (chosen !== undefined) this.setState({ strSalutation: chosen });
  };

  /** Under the second brand the start comes first. */
  private mayEnd = (): boolean => {
    const may = !isLumo() || !!this.state.period.start;
    if (!may) this.alertDialog('Alert!', 'Please select Start Date first');
    return may;
  };

  private findWrong(): WrongField | undefined {
    const { period, strName, blnTick } = this.state;
    if (this.isTenant && !period.start && !period.end)
      return { field: 'period', message: 'Please do not leave the period date empty ' };
    if (!strName) return { field: 'name', message: getLanguage('NAME_EMPTY') };
    return blnTick ? undefined : { field: 'consent', message: 'Please indicate that you have read and agree to the PDPA' };
  }

  private submit = () =>
    this.oneAtATime(async () => {
      const wrong = this.findWrong();
      return wrong ? tellWrong(this, wrong) : this.requestAddEusers();
    });

  private async requestAddEusers(): Promise<void> {
    const { strSalutation, strName, strEmail, strDialCode, strPhoneNo, period } = this.state;
    const { ic = '' } = this.params;
    const { PROJECT_ID: project_id, UNIT_ID: drawing_plan_id } = this.unit;
    const fields = {
      client_id: Global.CLIENT_ID,
      project_id,
      drawing_plan_id,
      type: this.role,
      id_no: ic,
      salutation: strSalutation,
      name: strName,
      email: strEmail,
      contact: strPhoneNo,
      dial_code: strDialCode,
      ...(this.isTenant && { tenancy_start_date: period.start, tenancy_end_date: period.end }),
    };
    const send = () =>
      this.call({
        path: Global.EUSERCREATE,
        os: false,
        fields,
        policy: policies.sessionData,
        rules: {
          versions: 'never',
          ...(this.isTenant ? { refusal: 'alert and log' } : { userNotFound: 'message' }),
        },
        overlay: 'show',
      });
    if (!(await this.sendEntry({ entry: fields, send }))) return;
    await this.tell('Success', `You have successfully added a new ${this.role.toLowerCase()}.`, getLanguage('OK'));
    this.open('EusersMainScreen');
  }

  render() {
    const { strSalutation, strName, strEmail, strDialCode, strPhoneNo, blnTick, period, bln_Loading } = this.state;
    const { salutation, name, email } = this.known;
    const wrong = this.findWrong();
    const errorOf = (field: string) => (this.state.wrong?.field === field && wrong?.field === field ? wrong.message : undefined);
    const submit = <Button title="Submit" onPress={this.submit} />;
    return (
      <Page
        title={`Add New ${this.role}`}
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={
          this.isTenant && !isLumo() ? (
            <ButtonRow>
              <Button kind="secondary" title="Back" onPress={this.back} />
              {submit}
            </ButtonRow>
          ) : (
            submit
          )
        }
      >
        <AppText colour={colours.inkSoft}>Please complete all the compulsory fields* and select “Submit” to add user.</AppText>
        {this.isTenant ? (
          <TenancyPeriod
            period={period}
            from={new Date()}
            mayEnd={this.mayEnd}
            onChange={(chosen) => this.setState({ period: chosen })}
            error={errorOf('period')}
          />
        ) : null}
        <Select
          label="Salutation"
          placeholder=" - Select Salutation - "
          text={strSalutation}
          disabled={!!salutation}
          onPress={this.pickSalutation}
        />
        <Field
          kind="name"
          autoComplete="off"
          label="Name"
          required
          placeholder="Name"
          editable={!name}
          value={strName}
          onChangeText={(text) => this.setState({ strName: text })}
          error={errorOf('name')}
        />
        <Field
          kind="email"
          autoComplete="off"
          label={email ? 'Email Address' : 'Email'}
          required={!email}
          placeholder="Email"
          editable={!email}
          value={strEmail}
          onChangeText={(text) => this.setState({ strEmail: text })}
        />
        <PhoneField
          label="Phone No."
          placeholder="Phone No."
          noCode
          code={strDialCode}
          onCode={(code) => this.setState({ strDialCode: code })}
          number={strPhoneNo}
          onNumber={(number) => this.setState({ strPhoneNo: number })}
        />
        <FieldFrame error={errorOf('consent')}>
          <PdpaConsent ticked={blnTick} onToggle={() => this.setState({ blnTick: !blnTick })} />
        </FieldFrame>
      </Page>
    );
  }
}
