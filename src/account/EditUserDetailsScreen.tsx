import { Global } from '@/core/Global';
import { readDate } from '@/core/helpers/dates';
import { isMissing, sameWords } from '@/core/helpers/text';
import { AppText, Button, Card, colours, Field, Page, PhoneField, SwitchRow } from '@/kit';
import { findAgain, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fateOf } from '@/core/server/call';
import { checkBandwidth } from '@/core/server/connectivity';
import { policies } from '@/core/server/policies';
import { factsOf } from '@/core/unit/chosen';
import { requestEusers, type EUserRecord } from './requestEusers';
import { TenancyPeriod, type Period } from './TenancyPeriod';

interface Params {
  item: EUserRecord;
  unit_id: Id;
}

interface State extends ScreenState {
  strStatus: boolean;
  strDialCode: string;
  strPhone: string;
  period: Period;
}

/** One household user: switched on or off, called under another number, with other dates, or removed. */
export class EditUserDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ item }: Partial<Params>) => item?.user_id;

  private user = this.params.item ?? {};
  private unit = factsOf(this.params.unit_id);
  private isTenant = this.user.role_name === 'Tenant';

  state: State = {
    strStatus: this.user.status === 'Active',
    strDialCode: this.user.dial_code ?? '',
    strPhone: this.user.contact ?? '',
    period: {
      start: (this.isTenant && this.user.tenancy_start_date) || '',
      end: (this.isTenant && this.user.tenancy_end_date) || '',
    },
  };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private get changes() {
    const { strStatus, strDialCode, strPhone, period } = this.state;
    return {
      contact: strPhone,
      dial_code: strDialCode,
      tenancy_start_date: period.start,
      tenancy_end_date: period.end,
      status: strStatus ? 'Active' : 'Inactive',
    };
  }

  private before = this.changes;

  mayLeave = async (): Promise<boolean> =>
    sameWords(this.changes, this.before) || this.askYesNo({ message: 'Cancel edit user?' });

  protected onBack(): void {
    this.open('EusersMainScreen');
  }

  private updateFavouriteUser = () =>
    this.oneAtATime(async () => {
      if (isMissing(this.user.user_name)) return this.alertDialog('Alert', 'Please do not leave the name empty.');
      const { changes } = this;
      if (await this.send(Global.EUSERUPDATE, changes)) this.open('EusersMainScreen', { changed: { ...this.user, ...changes } });
    });

  private displayRemoveUserAlert = () =>
    this.oneAtATime(async () => {
      if (!(await this.askYesNo({ message: 'Confirm to remove this user?' }))) return;
      if (await this.send(Global.EUSERDELETE)) this.leaveRemoved();
    });

  private async send(path: string, changes?: object): Promise<boolean> {
    const outcome = await this.call({
      path,
      fields: { user_id: this.user.user_id, drawing_plan_id: this.unit.UNIT_ID, ...changes },
      os: false,
      policy: policies.sessionData,
      rules: { userNotFound: 'message' },
      overlay: 'show',
    });
    if (fateOf(outcome) === 'refused') void this.look();
    return outcome.ok;
  }

  private leaveRemoved = (): void => this.open('EusersMainScreen', { removed: this.user.user_id });

  /** A joint owner may have removed the user: whoever is gone has no page. */
  private async look(): Promise<void> {
    const { users } = await this.byItself(() => requestEusers(this, this.unit.UNIT_ID));
    if (findAgain(({ user_id }) => sameId(user_id, this.user.user_id), users) === 'gone') this.leaveRemoved();
  }

  render() {
    const { strStatus, strDialCode, strPhone, period, bln_Loading } = this.state;
    const { role_name, ic_no, salutation, user_name, email, tenancy_start_date } = this.user;
    return (
      <Page
        title="Edit User"
        left="close"
        onLeft={this.back}
        right={{ icon: 'delete', label: 'Remove user', onPress: this.displayRemoveUserAlert }}
        loading={bln_Loading}
        scroll
        footer={<Button title="Update" onPress={this.updateFavouriteUser} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select “Update” to update user details.
        </AppText>
        <Card>
          <SwitchRow label="Enable this user?" on={strStatus} onChange={(on) => this.setState({ strStatus: on })} />
        </Card>
        <Field label="Type" editable={false} value={role_name ?? ''} />
        <Field label="NRIC" required editable={false} value={ic_no ?? ''} />
        {this.isTenant ? (
          <TenancyPeriod
            period={period}
            from={readDate(tenancy_start_date)}
            onChange={(chosen) => this.setState({ period: chosen })}
          />
        ) : null}
        <Field label="Salutation" editable={false} value={salutation ?? ''} />
        <Field label="Name" required editable={false} value={user_name ?? ''} />
        <Field label="Email Address" editable={false} value={email ?? ''} />
        <PhoneField
          label="Phone No."
          placeholder="Phone No."
          noCode
          code={strDialCode}
          onCode={(code) => this.setState({ strDialCode: code })}
          number={strPhone}
          onNumber={(number) => this.setState({ strPhone: number })}
          onEnter={this.updateFavouriteUser}
        />
      </Page>
    );
  }
}
