import React from 'react';
import { Global } from '@/core/Global';
import { readDate } from '@/core/helpers/dates';
import { isMissing, sameWords, toLowerCase } from '@/core/helpers/text';
import { AppText, Button, Card, colours, Field, Page, PhoneField, SwitchRow } from '@/kit';
import { sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { AppData, ServerCall } from '@/core/server/call';
import { checkBandwidth } from '@/core/server/connectivity';
import { policies } from '@/core/server/policies';
import { chosenUnit, factsOf } from '@/core/unit/chosen';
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
    this.open('EusersMainScreen', { refreshing: true, ...chosenUnit(this.unit) });
  }

  private updateFavouriteUser = () =>
    this.oneAtATime(async () => {
      if (isMissing(this.user.user_name)) return this.alertDialog('Alert', 'Please do not leave the name empty.');
      const outcome = await this.send({ path: Global.EUSERUPDATE, fields: this.changes });
      if (outcome.ok) this.open('EusersMainScreen', { reload_page: 'YES' });
    });

  private displayRemoveUserAlert = () =>
    this.oneAtATime(async () => {
      if (!(await this.askYesNo({ message: 'Confirm to remove this user?' }))) return;
      let isGone = false;
      // Whoever isn't found was removed already.
      const gate = ({ message }: AppData) => (isGone = toLowerCase(message).includes('not found'));
      const removed = await this.sendOnce({
        what: `remove user ${this.user.user_id} of unit ${this.unit.UNIT_ID}`,
        entry: {},
        send: () => this.send({ path: Global.EUSERDELETE, gate }),
        hasArrived: this.isRemoved,
      });
      if (removed || isGone) this.open('EusersMainScreen', { reload_page: 'YES' });
    });

  private isRemoved = async (): Promise<boolean | undefined> => {
    const users = await requestEusers(this, this.unit.UNIT_ID, 'show');
    // An empty list may be one that was refused: then the removal itself tells.
    return users && users.length > 0 && !users.some(({ user_id }) => sameId(user_id, this.user.user_id));
  };

  private send({ fields, ...call }: Pick<ServerCall, 'path' | 'gate'> & { fields?: object }) {
    return this.call({
      ...call,
      fields: { user_id: this.user.user_id, drawing_plan_id: this.unit.UNIT_ID, ...fields },
      os: false,
      policy: policies.sessionData,
      rules: { userNotFound: 'message', empty: 'refusal' },
      overlay: 'show',
    });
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
        />
      </Page>
    );
  }
}
