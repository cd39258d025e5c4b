import React from 'react';
import { Global } from '@/core/Global';
import { policies } from '@/core/server/policies';
import { Button, Page } from '@/kit';
import { cameSince, idsOf, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { requestCategories, requestOwnServices } from './browse';
import type { ServiceCategory, ServiceListing } from './records';
import { askToSend, ServiceForm, tellReview } from './ServiceForm';
import { emptyForm, filesOf, hasFiles, isComplete, requestUpdate, textsOf, type ServiceFields } from './serviceForm';

interface State extends ScreenState {
  form: ServiceFields;
  arr: ServiceCategory[];
}

/** Offers a service of one's own on the marketplace. */
export class ThirdServicesAddScreen extends Screen<object, State> {
  protected pageName = '3RD PARTY SERVICES SCREEN';
  state: State = { form: emptyForm, arr: [] };
  /** What the user offered before. */
  private earlier?: ServiceListing[];
  /** The form as it went out, and the service that was found to have come of it although no answer did. */
  private sent = emptyForm;
  private arrived?: Id;

  protected onMount(): void {
    void this.requestService();
  }

  private requestService = async (overlay?: 'show'): Promise<ServiceCategory[]> => {
    const arr = (await requestCategories(this, overlay)) ?? [];
    this.setState({ arr });
    return arr;
  };

  private submit = () =>
    this.oneAtATime(async () => {
      if (!(await askToSend('Confirm to submit?'))) return;
      // Who doesn't know the earlier ones can't tell afterwards which one is new.
      this.earlier ??= await requestOwnServices(this);
      if (!this.earlier) return;
      const send = this.requestAddServices;
      if (!(await this.sendOnce({ what: 'add service', entry: {}, send, hasArrived: this.hasArrived }))) return;
      await tellReview();
      this.open('ProfileScreen', { refreshing: true });
    });

  /**
   * Whether the server has the service, as the form shows it by now: what was changed since it went out is sent
   * after it, and never over an earlier service. Nothing when that failed, which was said.
   */
  private hasArrived = async (): Promise<boolean | undefined> => {
    const { form } = this.state;
    const { strTitle, strContactNumber } = this.sent;
    const own = await requestOwnServices(this);
    if (!own) return undefined;
    const service = this.arrived
      ? own.find(({ id }) => sameId(id, this.arrived))
      : cameSince(idsOf(this.earlier ?? own), own).find((each) => each.name === strTitle && each.mobile_no === strContactNumber);
    if (!service) return false;
    this.arrived = service.id;
    return form === this.sent || (await requestUpdate(this, form, service, false)).ok || undefined;
  };

  private requestAddServices = () => {
    const { form } = this.state;
    this.sent = form;
    const withFiles = hasFiles(form);
    return this.call({
      path: Global.ADD_SERVIES,
      os: 'IMEI',
      form: withFiles ? 'multipart' : 'json',
      fields: { ...textsOf(form), ...(withFiles && filesOf(form)) },
      policy: policies.measured,
      rules: { empty: 'refusal' },
      overlay: 'show',
    });
  };

  render() {
    const { form, arr, bln_Loading } = this.state;
    return (
      <Page
        title="Add Service"
        left="back"
        onLeft={this.back}
        scroll
        loading={bln_Loading}
        footer={<Button title="Submit" disabled={!isComplete(form, arr)} onPress={this.submit} />}
      >
        <ServiceForm
          form={form}
          onChange={(changes) => this.setState((state) => ({ form: { ...state.form, ...changes } }))}
          categories={arr}
          loadCategories={this.requestService}
          titleLabel="Service Name"
          documentNotes={'* Document file size should not be more than 15mb.\n* Supported document format is .pdf'}
        />
      </Page>
    );
  }
}
