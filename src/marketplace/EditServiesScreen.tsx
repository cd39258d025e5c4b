import { StyleSheet, View } from 'react-native';
import { getLanguage } from '@/core/getLanguage';
import { appDialogs } from '@/core/dialogs';
import { filesAreIn } from '@/core/phone/comingFiles';
import { fateOf, type Fate, type ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { forgetLastTry, lastTryOf } from '@/core/server/sendEntry';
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
import { findAgain, idsOf, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { ServiceCategory, ServiceListing } from './records';
import { askToSend, ServiceForm, tellReview } from './ServiceForm';
import { chosenCategory, emptyForm, formOf, isComplete, isNew, withIds, withTaken, type ServiceFields } from './serviceFields';
import { changesOf, isStored, requestUpdate, stayingNote } from './updateService';
import { requestOwnServices } from './requestOwnServices';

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

/** What outlives an app that the phone closes: the form, and the service as the server had it then. */
interface Kept {
  form: ServiceFields;
  service: ServiceListing;
}

const statusColours: Record<string, string> = { Pending: '#E5BC03', Rejected: '#E84C4F', Approved: '#3CC56E' };

/** An approved service shows on the marketplace until it is switched off. */
const isListed = ({ status, is_active }: ServiceListing): boolean => status === 'Approved' && is_active !== 'Inactive';

/** A service that the user offers: to change, to switch on and off, and to delete. */
export class EditServiesScreen extends Screen<Params, State> {
  static sameFor = ({ id }: Partial<Params>) => id;

  protected pageName = '3RD PARTY SERVICES SCREEN';
  state: State = { form: emptyForm, arr: [], blnActive: false, isModalReason: false };
  /** The form as the server has it. */
  private untouched = emptyForm;
  /** What the server has taken, and the own list doesn't know. */
  private news: { changed?: true; removed?: Id } = {};
  /** The switch that was pressed last: what is pressed next goes out after it. */
  private switched?: Promise<void>;

  protected onMount(): void {
    void this.requestServiceDetails('while reading');
  }

  /** Phones close the app while its camera is open. */
  protected override toKeep(): Kept | undefined {
    const { form, service } = this.state;
    return form !== this.untouched && typeof service === 'object' ? { form, service } : undefined;
  }

  /** A tapped message or link asks. The way back leaves at once. */
  override async mayLeave(): Promise<boolean> {
    return this.state.form === this.untouched || this.askYesNo({ message: getLanguage('DISCARD_CHANGES') });
  }

  protected override onBack(): void {
    this.open('ProfileScreen', { refreshing: true, ...this.news });
  }

  private leaveRemoved(): void {
    this.news = { removed: this.params.id };
    this.onBack();
  }

  // --- What the server has ---

  private get request() {
    return { client_id: Global.CLIENT_ID, service_id: this.params.id ?? '' };
  }

  private requestServiceDetails = async (overlay?: ServerCall['overlay']): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<{ service?: ServiceListing }>({
      path: Global.DETAILS_SERVIES,
      os: false,
      information: false,
      fields: this.request,
      policy: policies.measured,
      overlay,
    });
    const service = outcome.ok ? outcome.data?.service : undefined;
    if (!service) return this.setState(({ service: shown = 'failed' }) => ({ service: shown }));
    if (!isNews()) return;
    if (typeof this.state.service === 'object') return this.show(service);
    this.keptAs = `service ${this.params.id}`;
    const kept = await this.enteredBefore<Kept>();
    // Of a service that was changed since, as by a last try, the form would take the new texts and pictures away.
    const holds = kept && isStored(formOf(kept.service), idsOf(kept.service.service_images), service);
    if (!holds) forgetLastTry(this.formKey);
    this.show(service, holds ? kept.form : undefined);
  };

  /** What was changed in the form stays. */
  private show(service: ServiceListing, kept?: ServiceFields): void {
    const { form, service: before } = this.state;
    const isTouched = form !== this.untouched && typeof before === 'object';
    const now = isTouched ? withIds(form, before, service) : (this.untouched = formOf(service));
    this.setState({ service, form: kept ?? now, blnActive: isListed(service) });
  }

  /** The service in the user's own list; 'gone' when it isn't there any more, and nothing when nobody can tell. */
  private async look(): Promise<ServiceListing | 'gone' | undefined> {
    const own = await requestOwnServices(this);
    return findAgain(({ id }) => sameId(id, this.params.id), own.ok ? own.data : undefined);
  }

  /** The server has refused a change: it may have another status by now, or be gone. */
  private async lookAnew(): Promise<void> {
    const isNews = this.asks();
    const service = await this.look();
    if (!service || !isNews()) return;
    if (service !== 'gone') return this.show(service);
    this.leaveRemoved();
  }

  // --- What is sent ---

  private clickUpdate = (service: ServiceListing) =>
    this.oneAtATime(async () => {
      const note = stayingNote(this.state.form, service);
      if (!(await askToSend(this, `${note}${note && '\n\n'}Confirm to update?`))) return;
      await this.afterSwitch();
      const { form, blnActive } = this.state;
      if ((await this.requestUpdateServices(form, blnActive, 'show')) !== 'taken') return;
      this.forgetEntered();
      await tellReview(this);
      this.back();
    });

  /** It sends the form along, as far as that is filled in. Everything else can be used meanwhile. */
  private toggleSwitch = (service: ServiceListing, blnActive: boolean) =>
    this.oneAtATime(async () => {
      // Its success leads out of the form.
      if (!(await filesAreIn(this))) return;
      if (!blnActive && !(await this.askToRemove())) return;
      this.hasChanged();
      this.setState({ blnActive });
      const { form, arr } = this.state;
      const filled = {
        ...form,
        selectedService: chosenCategory(form, arr)?.id ?? service.category_id ?? '',
        strTitle: form.strTitle || (service.name ?? ''),
        strContactNumber: form.strContactNumber || (service.mobile_no ?? ''),
      };
      const sending = this.requestUpdateServices(filled, blnActive);
      this.switched = sending.then((taken) => (taken === 'taken' ? this.keepTaken(form) : undefined));
      const fate = await sending;
      if (fate === 'taken') this.tellSwitched(`Service has been ${blnActive ? 'activated' : 'deactivated'}`);
      // Without an answer it may have arrived: it stays where it was put, and the next change doesn't turn it back.
      else if (fate !== 'unanswered') this.setState({ blnActive: !blnActive });
    }, 'the switch');

  private async keepTaken(sent: ServiceFields): Promise<void> {
    const form = withTaken(this.state.form, sent);
    if (this.state.form === sent) this.untouched = form;
    await new Promise<void>((done) => this.setState({ form }, done));
    void this.byItself(() => this.requestServiceDetails());
  }

  /** Whoever has left the page hears of it as well. */
  private tellSwitched(message: string): void {
    const stay = () => undefined;
    if (this.gone) appDialogs.alertDialog('Success', message);
    else this.showAlert('Success', message, [{ text: 'OK', onPress: this.back }], { onClose: stay });
  }

  private async afterSwitch(): Promise<void> {
    const { switched } = this;
    if (switched) await this.readFirst(() => switched);
  }

  /** New pictures would come twice: after a try without an answer they are looked for. All else can go out again. */
  private async requestUpdateServices(form: ServiceFields, active: boolean, overlay?: ServerCall['overlay']): Promise<Fate> {
    const before = this.state.service as ServiceListing;
    let present = before;
    let fate = 'unsent' as Fate;
    const send = async () => {
      const changes = changesOf(withIds(form, before, present), present, this.request.service_id, active);
      const outcome = await requestUpdate(this, changes, overlay);
      fate = fateOf(outcome);
      return outcome;
    };
    const entry = { form, active, known: idsOf(before.service_images) };
    const hasArrived = async (sent: typeof entry) => {
      const found = await this.look();
      if (typeof found === 'object') present = found;
      return isStored(sent.form, sent.known, present);
    };
    const adds = form.images.some(isNew) || !!lastTryOf(this.formKey);
    const isThere = adds ? await this.sendEntry({ entry, send, hasArrived, staysOpen: true }) : (await send()).ok;
    if (isThere) this.news = { changed: true };
    if (fate === 'refused') void this.lookAnew();
    return isThere ? 'taken' : fate;
  }

  private askToRemove = () =>
    this.askYesNo({
      title: 'Alert',
      message: 'Confirm to remove this service from your service listing?',
      no: 'No',
      yes: 'Yes',
      mark: 'warning',
    });

  private clickDelete = () =>
    this.oneAtATime(async () => {
      if (!(await this.askToRemove())) return;
      await this.afterSwitch();
      const outcome = await this.requestServiceDelete();
      if (fateOf(outcome) === 'refused') void this.lookAnew();
      if (!outcome.ok) return;
      await this.tell('Success', 'Services has been deleted');
      this.leaveRemoved();
    });

  private requestServiceDelete = () =>
    this.call({
      path: Global.DELETE_SERVIES,
      os: false,
      information: false,
      fields: this.request,
      policy: policies.measured,
      overlay: 'show',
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
          <NotLoaded text="This service couldn't be loaded." onRetry={() => this.requestServiceDetails()} />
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
          onCategories={(categories) => this.setState({ arr: categories })}
          taker={this.keptAs}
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
