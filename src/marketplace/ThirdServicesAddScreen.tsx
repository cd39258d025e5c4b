import React from 'react';
import { Global } from '@/core/Global';
import { getLanguage } from '@/core/getLanguage';
import { sameWords } from '@/core/helpers/text';
import { policies } from '@/core/server/policies';
import { Button, Page } from '@/kit';
import { asList, cameSince, idsOf, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { ServiceCategory, ServiceListing } from './records';
import { askToSend, ServiceForm, tellReview } from './ServiceForm';
import { emptyForm, filesOf, hasFiles, isComplete, textsOf, type ServiceFields } from './serviceFields';
import { requestUpdate, stayingNote } from './updateService';
import { requestOwnServices } from './requestOwnServices';
import { requestCategories } from './serviceCategories';

interface State extends ScreenState {
  form: ServiceFields;
  arr: ServiceCategory[];
}

/** Offers a service of one's own on the marketplace. */
export class ThirdServicesAddScreen extends Screen<object, State> {
  protected pageName = '3RD PARTY SERVICES SCREEN';
  state: State = { form: emptyForm, arr: [] };
  /** The form as it went out, and the service that was found to have come of it although no answer did. */
  private sent?: ServiceFields;
  private arrived?: ServiceListing;

  protected onMount(): void {
    void this.requestService();
  }

  /** The categories on their way: whoever opens the list meanwhile waits for these, and not for others. */
  private coming?: Promise<ServiceCategory[]>;

  private requestService = (): Promise<ServiceCategory[]> =>
    (this.coming ??= requestCategories(this).then((outcome) => {
      this.coming = undefined;
      const arr = asList(outcome.ok ? outcome.data : []);
      this.setState({ arr });
      return arr;
    }));

  /** A tapped message or link asks. The way back leaves at once, to a list that shows what has arrived. */
  override async mayLeave(): Promise<boolean> {
    return this.state.form === emptyForm || this.askYesNo({ message: getLanguage('DISCARD_CHANGES') });
  }

  protected override onBack(): void {
    this.open('ProfileScreen', { refreshing: true });
  }

  private submit = () =>
    this.oneAtATime(async () => {
      const { form } = this.state;
      // Who doesn't know the earlier ones can't tell afterwards which one is new. They come while the question is read.
      const asked = requestOwnServices(this, { policy: policies.background });
      if (!(await askToSend(this, 'Confirm to submit?'))) return;
      if (!this.arrived && !(await this.requestAddServices(form, asked))) return;
      if (this.arrived && !(await this.bringUpToDate(form))) return;
      await tellReview(this);
      this.onBack();
    });

  private async requestAddServices(form: ServiceFields, asked: ReturnType<typeof requestOwnServices>): Promise<boolean> {
    const texts = textsOf(form);
    const withFiles = hasFiles(form);
    const send = () => {
      this.sent = form;
      return this.call({
        path: Global.ADD_SERVIES,
        os: 'IMEI',
        form: withFiles ? 'multipart' : 'json',
        fields: { ...texts, ...(withFiles && filesOf(form)) },
        policy: policies.measured,
        rules: { empty: 'refusal' },
        overlay: 'show',
      });
    };
    const earlier = await this.underOverlay(() => asked);
    const entry = { texts, form: this.props.route.key, isEarlierKnown: earlier.ok };
    const hasArrived = async (sent: typeof entry, known: Id[]) => {
      const own = await requestOwnServices(this);
      if (!own.ok || !sent.isEarlierKnown) return undefined;
      const service = cameSince(known, asList(own.data)).find(({ name, mobile_no }) =>
        sameWords([name, mobile_no], [sent.texts.title, sent.texts.contact]),
      );
      // What was lost in another form may have been another service.
      if (sent.form === entry.form || sameWords(sent.texts, texts)) this.arrived = service;
      return !!this.arrived;
    };
    return this.sendOnce({ what: 'add service', entry, known: idsOf(earlier.ok ? earlier.data : []), send, hasArrived });
  }

  /** What was changed since the service went out is sent after it. */
  private async bringUpToDate(form: ServiceFields): Promise<boolean> {
    if (!this.arrived || form === this.sent) return true;
    const own = await requestOwnServices(this);
    if (!own.ok) return false;
    const service = asList(own.data).find(({ id }) => sameId(id, this.arrived?.id)) ?? this.arrived;
    const note = stayingNote(form, service);
    if (note) await this.tell('Alert', note);
    return (await requestUpdate(this, form, service, false)).ok;
  }

  render() {
    const { form, arr, bln_Loading } = this.state;
    return (
      <Page
        title="Add Service"
        left="back"
        onLeft={this.back}
        scroll
        loading={bln_Loading}
        footerYields
        footer={<Button title="Submit" disabled={!isComplete(form, arr)} onPress={this.submit} />}
      >
        <ServiceForm
          screen={this}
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
