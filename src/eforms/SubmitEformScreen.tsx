import React from 'react';
import { StyleSheet, View } from 'react-native';
import {
  AppText,
  brandColours,
  Button,
  CardsToCome,
  colours,
  EmptyState,
  Icon,
  listAfter,
  LoadingOverlay,
  NotLoaded,
  Page,
  space,
  tellWrong,
  type Loaded,
  type WrongField,
} from '@/kit';
import { asList, type Id } from '@/core/records';
import { EarlyLook } from '@/core/EarlyLook';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import type { Fields } from '@/core/server/request';
import { asText } from '@/core/helpers/text';
import { getLanguage } from '@/core/getLanguage';
import { factsOf } from '@/core/unit/chosen';
import { asksTheSame, carryOver, detailsOf, findMissing, initializeFormState, isAsked, type Answers } from './answers';
import type { Answer } from './fieldDefinition';
import { FormField } from './FormField';
import type { EformAnswer, EformField } from './records';
import { loading, sendingForm, silently } from './requestSubmissions';

/** A form as it was loaded, whichever endpoint it came from. */
export interface LoadedForm {
  name?: string;
  description?: string;
  fields?: EformField[];
  /** What the server has saved, of a form that was handed in. */
  saved?: EformAnswer[];
}

interface State extends ScreenState {
  strTitle?: string;
  strDescription?: string;
  arrayEForm?: Loaded<EformField>;
  formState: Answers;
  /** By its id, the field that was found empty when the form should be sent. */
  wrong?: WrongField;
}

/** A form of the management's design, to fill in or to amend. What differs between the two is each screen's own. */
export abstract class SubmitEformScreen<Params extends object> extends Screen<Params, State> {
  state: State = { formState: {} };
  /** The form holds for the unit for which it was opened. */
  protected unit = factsOf();
  /** The answers before the resident touched them. */
  private untouched = this.state.formState;

  protected abstract source: { path: string; fields: () => Fields; read: (data: never) => LoadedForm | undefined };
  protected abstract target: { path: string; fields: () => Fields };

  /** How a form stands that was handed in before. */
  protected get submission(): { category?: string; amendable: boolean } | undefined {
    return undefined;
  }

  /** The ids of what the server has already, where a new form is to be told from them. Nothing when it didn't tell. */
  protected known?: Id[] = [];
  protected findKnown?(): Promise<void>;
  /** Whether the server has a form that went out without an answer. Nothing when it couldn't be asked, which was said. */
  protected abstract hasArrived: (sent: Answers, known: Id[]) => Promise<boolean | undefined>;

  protected onMount(): void {
    void this.requestFormDetails();
  }

  // --- Loading ---

  /** The form as the server has it now. */
  protected async fetchForm(how: Partial<ServerCall>): Promise<LoadedForm | undefined> {
    const { path, fields, read } = this.source;
    const outcome = await this.call<never>({ path, fields: fields(), ...how });
    return outcome.ok ? ((outcome.data && read(outcome.data)) ?? {}) : undefined;
  }

  private requestFormDetails = async (): Promise<void> => {
    const isNews = this.asks();
    const form = await this.fetchForm({ ...loading, overlay: 'while reading' });
    // What brings no form takes none away.
    if (!form?.fields)
      return this.setState(({ arrayEForm }) => ({ arrayEForm: listAfter({ ok: !!form }, undefined, arrayEForm) }));
    if (isNews()) this.showForm(form);
  };

  private showForm({ name, description, fields, saved }: LoadedForm): void {
    const arrayEForm = asList(fields);
    this.untouched = initializeFormState(arrayEForm, saved);
    this.setState({ strTitle: name, strDescription: description, arrayEForm, formState: this.untouched, wrong: undefined });
  }

  /** Whether what was entered may be given up. */
  override async mayLeave(): Promise<boolean> {
    return this.state.formState === this.untouched || this.askYesNo({ message: getLanguage('DISCARD_CHANGES') });
  }

  private _onRefresh = () =>
    this.oneAtATime(async () => {
      if (await this.mayLeave()) await this.requestFormDetails();
    });

  // --- Answering and sending ---

  private handleInputChange = (id: string, answer: Answer): void =>
    this.setState(
      ({ formState, wrong }) => ({
        formState: { ...formState, [id]: answer },
        wrong: wrong?.field === id ? undefined : wrong,
      }),
      () => this.early.begin(),
    );

  /** The form, asked for again while it is filled in: whoever submits it right after the last answer doesn't wait. */
  private early = new EarlyLook(this, () => this.fetchForm(silently), 30_000);

  private handleSubmit = () =>
    this.oneAtATime(async () => {
      const { formState } = this.state;
      const missing = findMissing(asList(this.state.arrayEForm), formState);
      if (!missing) return (await this.hasChangedMeanwhile()) ? undefined : this.requestSubmitForm(formState);
      const id = String(missing.id);
      const message = `Please fill ${asText(missing.question).replace(/:\s*$/, '')}`;
      await tellWrong(this, { field: id, message });
    });

  /** The management may have changed the questions since: the answers stay with theirs, and are looked at once more. */
  private async hasChangedMeanwhile(): Promise<boolean> {
    const before = asList(this.state.arrayEForm);
    const isSame = (form?: LoadedForm) => !!form?.fields && asksTheSame(before, asList(form.fields));
    // An early look that tells of other questions may be older than those that show.
    if (isSame(await this.early.take())) return false;
    const form = await this.fetchForm({ ...silently, overlay: 'show' });
    if (!form?.fields || isSame(form)) return false;
    const kept = carryOver(this.state.formState, before, form.fields);
    this.showForm(form);
    this.setState(({ formState }) => ({ formState: { ...formState, ...kept } }));
    await this.tell('Alert', 'The questions of this form have changed meanwhile.\n\nPlease check your answers.');
    return true;
  }

  private async requestSubmitForm(formState: Answers): Promise<void> {
    await this.findKnown?.();
    const sent = await this.sendOnce({
      what: `form ${JSON.stringify(this.target.fields())} of unit ${this.unit.UNIT_ID}`,
      entry: formState,
      // Whoever fills it in anew has other pictures of the same: only they know whether it is another form.
      form: 'form',
      known: () => this.known,
      changed: this.submission ? 'stays' : 'may follow',
      send: () => this.send(formState),
      hasArrived: this.hasArrived,
    });
    if (!sent) return;
    await this.tell('Success', 'You have successfully submitted this form', 'OK');
    this.open('EformMainScreen', { refreshing: true });
  }

  private send(formState: Answers): Promise<Outcome<unknown>> {
    const { path, fields } = this.target;
    return this.call({
      path,
      form: 'multipart',
      fields: { drawing_plan_id: this.unit.UNIT_ID, ...fields(), details: detailsOf(formState) },
      ...sendingForm,
    });
  }

  // --- Drawing ---

  private _renderItem_Submitted = (field: EformField, index: number) => {
    const { formState, wrong } = this.state;
    const { submission } = this;
    const id = String(field.id);
    return (
      <FormField
        key={index}
        field={field}
        answer={formState[id] ?? ''}
        editable={submission?.amendable ?? true}
        amending={!!submission}
        error={wrong?.field === id ? 'Please fill this in.' : undefined}
        onChange={this.handleInputChange}
      />
    );
  };

  private renderForm() {
    const { arrayEForm, strTitle, strDescription } = this.state;
    if (!arrayEForm) return <CardsToCome inset />;
    if (arrayEForm === 'failed') return <NotLoaded text="This form couldn't be loaded." onRetry={this.requestFormDetails} />;
    if (!arrayEForm.length) return <EmptyState icon="form" text={'There is no Submitted eForm\nat this moment.'} />;
    const { accent, accentSoft } = brandColours();
    const { submission } = this;
    const shown = submission ? arrayEForm.filter((field) => isAsked(field, submission.category)) : arrayEForm;
    return (
      <>
        <View style={[styles.band, { backgroundColor: accentSoft }]}>
          <Icon name="form" colour={accent} />
          <AppText kind="heading" accessibilityRole="header" style={styles.title}>
            {strTitle}
          </AppText>
        </View>
        {strDescription ? (
          <>
            <AppText colour={colours.inkSoft}>{strDescription}</AppText>
            <View style={styles.line} />
          </>
        ) : null}
        {shown.map(this._renderItem_Submitted)}
      </>
    );
  }

  render() {
    const { arrayEForm, bln_Loading } = this.state;
    const canSubmit = this.submission?.amendable !== false && Array.isArray(arrayEForm) && arrayEForm.length > 0;
    // Until there is something to lose, the way back stays free.
    const isComing = !!bln_Loading && !Array.isArray(arrayEForm);
    return (
      <Page
        title="eForm Submission"
        left="back"
        onLeft={isComing ? () => this.goBack() : this.back}
        scroll
        onRefresh={this._onRefresh}
        loading={bln_Loading && !isComing}
        cover={<LoadingOverlay isLoading={isComing} Message={getLanguage('PLEASE_WAIT')} />}
        style={styles.page}
        footer={canSubmit ? <Button title="Submit" onPress={this.handleSubmit} /> : undefined}
      >
        {this.renderForm()}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.card, gap: space.xl },
  band: { flexDirection: 'row', alignItems: 'center', gap: space.m, margin: -space.l, marginBottom: 0, padding: space.l },
  title: { flex: 1 },
  line: { height: 1, backgroundColor: colours.line },
});
