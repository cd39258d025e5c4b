import React from 'react';
import { StyleSheet, View } from 'react-native';
import { getLanguage } from '@/core/getLanguage';
import { fateOf, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { Global } from '@/core/Global';
import {
  AppText,
  BottomSheet,
  brandColours,
  Button,
  Card,
  CardsToCome,
  IconButton,
  NotLoaded,
  Page,
  space,
  StatusPill,
  SwitchRow,
} from '@/kit';
import { asList, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { ServiceCategory, ServiceListing } from './records';
import { askToSend, ServiceForm, tellReview } from './ServiceForm';
import { chosenCategory, emptyForm, formOf, isComplete, type ServiceFields } from './serviceFields';
import { requestUpdate, stayingNote } from './updateService';
import { requestOwnServices } from './requestOwnServices';
import { requestCategories } from './serviceCategories';

interface Params {
  id: Id;
}

interface State extends ScreenState {
  /** The service as the server has it. */
  service?: ServiceListing | 'failed';
  form: ServiceFields;
  arr: ServiceCategory[];
  /** An approved service is switched on. */
  blnActive: boolean;
  isModalReason: boolean;
}

const statusColours: Record<string, string> = { Pending: '#E5BC03', Rejected: '#E84C4F', Approved: '#3CC56E' };

/** A service that the user offers: to change, to switch on and off, and to delete. */
export class EditServiesScreen extends Screen<Params, State> {
  static sameFor = ({ id }: Partial<Params>) => id;

  protected pageName = '3RD PARTY SERVICES SCREEN';
  state: State = { form: emptyForm, arr: [], blnActive: false, isModalReason: false };
  /** The form as the server has it. */
  private untouched = emptyForm;
  /** The last update got no answer. */
  private isUnanswered = false;
  /** The server has taken a change: the own list is out of date. */
  private isChanged = false;

  protected onMount(): void {
    void this.requestServiceDetails();
    void this.requestService();
  }

  /** A tapped message or link asks. The way back leaves at once. */
  override async mayLeave(): Promise<boolean> {
    return this.state.form === this.untouched || this.askYesNo({ message: getLanguage('DISCARD_CHANGES') });
  }

  protected override onBack(): void {
    this.open('ProfileScreen', { refreshing: true, changed: this.isChanged });
  }

  // --- What the server has ---

  private get request() {
    return { client_id: Global.CLIENT_ID, service_id: this.params.id ?? '' };
  }

  private async fetchDetails(overlay: ServerCall['overlay']): Promise<ServiceListing | undefined> {
    const outcome = await this.call<{ service?: ServiceListing }>({
      path: Global.DETAILS_SERVIES,
      os: false,
      information: false,
      fields: this.request,
      policy: policies.measured,
      overlay,
    });
    return outcome.ok ? outcome.data?.service : undefined;
  }

  private requestServiceDetails = async (): Promise<void> => {
    const service = await this.fetchDetails('while reading');
    if (!service) return this.setState(({ service: shown = 'failed' }) => ({ service: shown }));
    const blnActive = service.status === 'Approved' && service.is_active !== 'Inactive';
    this.untouched = formOf(service);
    this.setState({ service, form: this.untouched, blnActive });
  };

  private requestService = async (): Promise<ServiceCategory[]> => {
    const outcome = await requestCategories(this);
    const arr = asList(outcome.ok ? outcome.data : []);
    this.setState({ arr });
    return arr;
  };

  // --- What is sent ---

  private clickUpdate = (service: ServiceListing) =>
    this.oneAtATime(async () => {
      const { form, blnActive } = this.state;
      const note = stayingNote(form, service);
      if (!(await askToSend(this, `${note}${note && '\n\n'}Confirm to update?`))) return;
      if (!(await this.requestUpdateServices(service, form, blnActive))) return;
      await tellReview(this);
      this.back();
    });

  /** It sends the form along, as far as that is filled in. */
  private toggleSwitch = (service: ServiceListing, blnActive: boolean) =>
    this.oneAtATime(async () => {
      if (!blnActive && !(await this.askToRemove())) return;
      this.setState({ blnActive });
      const { form, arr } = this.state;
      const filled = {
        ...form,
        selectedService: chosenCategory(form, arr)?.id ?? service.category_id ?? '',
        strTitle: form.strTitle || (service.name ?? ''),
        strContactNumber: form.strContactNumber || (service.mobile_no ?? ''),
      };
      if (!(await this.requestUpdateServices(service, filled, blnActive))) return this.setState({ blnActive: !blnActive });
      // Who stays goes on with what the server has by now.
      this.showAlert(
        'Success',
        `Service has been ${blnActive ? 'activated' : 'deactivated'}`,
        [{ text: 'OK', onPress: this.back }],
        {
          onClose: () => void this.requestServiceDetails(),
        },
      );
    });

  private async requestUpdateServices(service: ServiceListing, sent: ServiceFields, active: boolean): Promise<boolean> {
    // The pictures of a try without an answer may have arrived: those of this one take their place.
    const present = this.isUnanswered ? await this.fetchDetails('show') : service;
    if (!present) return false;
    const outcome = await requestUpdate(this, sent, present, active);
    this.isChanged ||= outcome.ok;
    this.isUnanswered = fateOf(outcome) === 'unanswered';
    return outcome.ok;
  }

  private askToRemove = () =>
    this.askYesNo({
      title: 'Alert',
      message: 'Confirm to remove this service from your service listing?',
      no: 'No',
      yes: 'Yes',
      mark: 'warning',
    });

  /** True when the server doesn't have it any more. */
  private async requestServiceDelete(): Promise<boolean> {
    let isSecondTry = false;
    let isGone = false;
    const send = async () => {
      const isMissing = (message: string) => isSecondTry && /not found/i.test(message);
      const outcome = await this.call({
        path: Global.DELETE_SERVIES,
        os: false,
        information: false,
        fields: this.request,
        policy: policies.measured,
        rules: { empty: isSecondTry ? 'silent' : 'refusal' },
        refusalText: (message) => (isMissing(message) ? '' : message),
        overlay: 'show',
      });
      isGone = !outcome.ok && outcome.why === 'refused' && isMissing(outcome.message);
      return outcome;
    };
    const hasArrived = async () => {
      const own = await requestOwnServices(this);
      isSecondTry = own.ok;
      // A refused list says nothing of this one: it is deleted once more.
      return own.ok ? !!own.data && !own.data.some(({ id }) => sameId(id, this.params.id)) : undefined;
    };
    return (await this.sendOnce({ what: `delete service ${this.params.id}`, entry: {}, send, hasArrived })) || isGone;
  }

  private clickDelete = () =>
    this.oneAtATime(async () => {
      if (!(await this.askToRemove()) || !(await this.requestServiceDelete())) return;
      this.isChanged = true;
      await this.tell('Success', 'Services has been deleted');
      this.back();
    });

  // --- Drawing ---

  private displayHeader(service: ServiceListing) {
    const status = service.status ?? '';
    const colour = statusColours[status];
    if (!colour) return null;
    return (
      <Card style={{ backgroundColor: brandColours().accentSoft }}>
        <View style={styles.status}>
          <AppText>Service status :</AppText>
          <StatusPill status={status} colour={colour} />
          {status === 'Rejected' ? (
            <IconButton icon="info" label="Reason" onPress={() => this.setState({ isModalReason: true })} />
          ) : null}
        </View>
        {status === 'Approved' ? (
          <SwitchRow
            label="List service in Servigo?"
            on={this.state.blnActive}
            onChange={(on) => void this.toggleSwitch(service, on)}
          />
        ) : null}
      </Card>
    );
  }

  private displayReason({ name, remark }: ServiceListing) {
    return (
      <BottomSheet
        title="Reason For Rejected Service"
        subtitle={name}
        onClose={() => this.setState({ isModalReason: false })}
        style={styles.reason}
      >
        <AppText>{remark || 'There are no reason so far'}</AppText>
      </BottomSheet>
    );
  }

  render() {
    const { service, form, arr, isModalReason, bln_Loading } = this.state;
    const usual = { title: 'Edit Service', left: 'back', onLeft: this.back, loading: bln_Loading } as const;
    if (!service)
      return (
        <Page {...usual} scroll>
          <CardsToCome inset />
        </Page>
      );
    if (service === 'failed')
      return (
        <Page {...usual}>
          <NotLoaded text="This service couldn't be loaded." onRetry={() => void this.requestServiceDetails()} />
        </Page>
      );
    return (
      <Page
        {...usual}
        right={{ icon: 'delete', label: 'Delete service', onPress: this.clickDelete }}
        scroll
        footerYields
        footer={<Button title="Update" disabled={!isComplete(form, arr)} onPress={() => this.clickUpdate(service)} />}
        layers={isModalReason ? this.displayReason(service) : null}
      >
        {this.displayHeader(service)}
        <ServiceForm
          screen={this}
          form={form}
          onChange={(changes) => this.setState((state) => ({ form: { ...state.form, ...changes } }))}
          categories={arr}
          loadCategories={this.requestService}
          titleLabel="Title"
          documentNotes="* Document file size should not be more than 15mb. Supported document format is .pdf"
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 44 },
  reason: { paddingVertical: space.l },
});
