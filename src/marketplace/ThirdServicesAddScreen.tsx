import { Global } from '@/core/Global';
import { getLanguage } from '@/core/getLanguage';
import { policies } from '@/core/server/policies';
import { Button, Page } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import type { ServiceCategory } from './records';
import { askToSend, ServiceForm, tellReview } from './ServiceForm';
import { emptyForm, filesOf, hasFiles, isComplete, phone, textsOf, type ServiceFields } from './serviceFields';

interface State extends ScreenState {
  form: ServiceFields;
  arr: ServiceCategory[];
}

/** Offers a service of one's own on the marketplace. */
export class ThirdServicesAddScreen extends Screen<object, State> {
  protected pageName = '3RD PARTY SERVICES SCREEN';
  state: State = { form: emptyForm, arr: [] };

  /** Phones close the app while its camera is open. */
  protected override keptAs = 'new service';
  protected override toKeep(): ServiceFields | undefined {
    return this.state.form === emptyForm ? undefined : this.state.form;
  }

  protected onMount(): void {
    void this.enteredBefore<ServiceFields>().then((form) => form && this.setState({ form }));
  }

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
      if (!(await askToSend(this, 'Confirm to submit?'))) return;
      if (!(await this.sendEntry({ entry: form, send: () => this.requestAddServices(form) }))) return;
      await tellReview(this);
      this.onBack();
    });

  private requestAddServices(form: ServiceFields) {
    const withFiles = hasFiles(form);
    return this.call({
      path: Global.ADD_SERVIES,
      os: false,
      information: false,
      form: withFiles ? 'multipart' : 'json',
      fields: { ...textsOf(form), ...phone(), ...(withFiles && filesOf(form)) },
      policy: policies.measured,
      overlay: 'show',
    });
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
          onCategories={(categories) => this.setState({ arr: categories })}
          taker={this.keptAs}
          titleLabel="Service Name"
          documentNotes={'* Document file size should not be more than 15mb.\n* Supported document format is .pdf'}
        />
      </Page>
    );
  }
}
