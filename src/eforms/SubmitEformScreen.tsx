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
import { asList } from '@/core/records';
import { EarlyLook } from '@/core/EarlyLook';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import type { Fields } from '@/core/server/request';
import { asText } from '@/core/helpers/text';
import { getLanguage } from '@/core/getLanguage';
import { factsOf } from '@/core/unit/chosen';
import { asksTheSame, detailsOf, findMissing, initializeFormState, isAsked, layOver, type Answers } from './answers';
import type { Answer } from './fieldDefinition';
import { FormField } from './FormField';
import { withoutLostPictures } from './lostPictures';
import type { EformAnswer, EformField } from './records';
import { loading, sendingForm, silently } from './requestRules';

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

/** What outlives an app that the phone closes. */
interface Kept {
  /** Those that the resident has changed. */
  answers: Answers;
  /** The questions, as far as they tell whether they have changed since. */
  fields: EformField[];
}

/** A form of the management's design, to fill in or to amend. What differs between the two is each screen's own. */
export abstract class SubmitEformScreen<Params extends object> extends Screen<Params, State> {
  state: State = { formState: {} };
  /** The form holds for the unit for which it was opened. */
  protected unit = factsOf();
  /** The fields that the resident has touched, by their ids. */
  private touched = new Set<string>();

  protected abstract source: { path: string; fields: () => Fields; read: (data: never) => LoadedForm | undefined };
  protected abstract target: { path: string; fields: () => Fields };

  /** How a form stands that was handed in before. */
  protected get submission(): { category?: string; amendable: boolean } | undefined {
    return undefined;
  }

  /** It can still be answered. */
  private get isOpen(): boolean {
    return this.submission?.amendable !== false;
  }

  /** Sends the answers. True when the server has them. */
  protected abstract submit(answers: Answers): Promise<boolean>;

  protected onMount(): void {
    void this.requestFormDetails();
  }

  // --- Loading ---

  /** The form as the server has it now. */
  private async fetchForm(how: Partial<ServerCall>): Promise<LoadedForm | undefined> {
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
    if (!isNews()) return;
    // Only a form that was shown is left: one that didn't load forgets nothing.
    this.keptAs = `e-form ${[this.unit.UNIT_ID, ...Object.values(this.target.fields())].map(String).join()}`;
    const isNew = !Array.isArray(this.state.arrayEForm) && this.isOpen;
    const kept = isNew ? await this.enteredBefore<Kept>() : undefined;
    this.touched = new Set(Object.keys(kept?.answers ?? {}));
    this.showForm(form, kept && layOver(kept.answers, kept.fields, form.fields, form.saved));
  };

  /** What the resident has never touched, the server may know better by now. What was changed back may have gone out. */
  private get changed(): Answers {
    return Object.fromEntries(Object.entries(this.state.formState).filter(([id]) => this.touched.has(id)));
  }

  protected override toKeep(): Kept | undefined {
    if (!this.touched.size) return undefined;
    const fields = asList(this.state.arrayEForm).map(({ id, type, choices }) => ({ id, type, choices }));
    return { answers: this.changed, fields };
  }

  private showForm({ name, description, fields, saved }: LoadedForm, answers?: Answers): void {
    const arrayEForm = asList(fields);
    const formState = answers ?? initializeFormState(arrayEForm, saved);
    this.setState({ strTitle: name, strDescription: description, arrayEForm, formState, wrong: undefined });
    this.early.forget();
  }

  /** Whether what was entered may be given up. */
  override async mayLeave(): Promise<boolean> {
    return !this.touched.size || this.askYesNo({ message: getLanguage('DISCARD_CHANGES') });
  }

  private _onRefresh = () =>
    this.oneAtATime(async () => {
      if (await this.mayBeLeft()) await this.requestFormDetails();
    }, 'the pull');

  // --- Answering and sending ---

  private handleInputChange = (id: string, answer: Answer): void => {
    // A form that arrives now, after a pull, would take the answer away.
    this.hasChanged();
    this.touched.add(id);
    this.setState(({ formState, wrong }) => ({
      formState: { ...formState, [id]: answer },
      wrong: wrong?.field === id ? undefined : wrong,
    }));
    this.early.begin();
  };

  /** The form as the server has it, asked for while it is filled in: whoever submits it then hardly waits. */
  private early = new EarlyLook(this, () => this.lookAnew(), 30_000);

  private async lookAnew(): Promise<LoadedForm | undefined> {
    const form = await this.fetchForm(silently);
    return form?.saved ? { ...form, saved: await withoutLostPictures(form.fields, form.saved) } : form;
  }

  private tellMissing = ({ id, question }: EformField) =>
    tellWrong(this, { field: String(id), message: `Please fill ${asText(question).replace(/:\s*$/, '')}` });

  private handleSubmit = () =>
    this.oneAtATime(async () => {
      this.hasChanged();
      const { formState } = this.state;
      const before = asList(this.state.arrayEForm);
      const missing = findMissing(before, formState);
      if (missing) return this.tellMissing(missing);
      this.early.begin();
      const form = await this.early.take();
      const answers = form?.fields ? layOver(this.changed, before, form.fields, form.saved) : formState;
      if (form?.fields && !asksTheSame(before, form.fields)) {
        this.showForm(form, answers);
        return this.tell('Alert', 'The questions of this form have changed meanwhile.\n\nPlease check your answers.');
      }
      const lost = form && findMissing(before, answers);
      if (lost) {
        this.showForm(form, answers);
        return this.tellMissing(lost);
      }
      if (!(await this.submit(answers))) return;
      this.forgetEntered();
      await this.tell('Success', 'You have successfully submitted this form', 'OK');
      this.open('EformMainScreen', { refreshing: true });
    });

  protected requestSubmitForm(answers: Answers): Promise<Outcome<unknown>> {
    const { path, fields } = this.target;
    return this.call({
      path,
      form: 'multipart',
      fields: { drawing_plan_id: this.unit.UNIT_ID, ...fields(), details: detailsOf(answers) },
      ...sendingForm,
    });
  }

  // --- Drawing ---

  private _renderItem_Submitted = (field: EformField) => {
    const { formState, wrong } = this.state;
    const { submission } = this;
    const id = String(field.id);
    return (
      <FormField
        key={id}
        field={field}
        answer={formState[id] ?? ''}
        editable={this.isOpen}
        taker={`${this.keptAs} ${id}`}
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
    const canSubmit = this.isOpen && Array.isArray(arrayEForm) && arrayEForm.length > 0;
    // Until there is something to lose, the way back stays free.
    const isComing = !!bln_Loading && !Array.isArray(arrayEForm);
    return (
      <Page
        title="eForm Submission"
        left="back"
        onLeft={isComing ? () => this.goBack() : this.back}
        scroll
        onRefresh={this._onRefresh}
        loading={!isComing && bln_Loading}
        cover={<LoadingOverlay isLoading={isComing && bln_Loading} Message={getLanguage('PLEASE_WAIT')} />}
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
