import React from 'react';
import { StyleSheet, View, type LayoutChangeEvent, type ScrollView } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, brandColours, Button, colours, EmptyState, Icon, NotLoaded, Page, space, type Loaded } from '@/kit';
import { asList } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import type { Fields } from '@/core/server/request';
import { getLanguage } from '@/core/getLanguage';
import { detailsOf, findMissing, initializeFormState, isAsked, type Answers } from './answers';
import type { Answer } from './fields';
import { FormField } from './FormField';
import type { EformAnswer, EformField, EformSubmissionRecord } from './records';
import { loading, requestSubmitionList, sendingForm } from './requests';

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
  /** The id of the field that was found empty when the form should be sent. */
  missing?: string;
}

/** A form of the management's design, to fill in or to amend. What differs between the two is each screen's own. */
export abstract class FormScreen<Params extends object> extends Screen<Params, State> {
  state: State = { formState: {} };
  /** The form holds for the unit for which it was opened. */
  protected unit = Global.UNIT_ID;
  private page = React.createRef<ScrollView>();
  /** Where each field begins. */
  private places: Record<string, number> = {};
  /** The answers before the resident touched them. */
  private untouched = this.state.formState;

  protected abstract source: { path: string; fields: () => Fields; read: (data: never) => LoadedForm | undefined };
  protected abstract target: { path: string; fields: () => Fields };

  /** How a form stands that was handed in before. */
  protected get submission(): { category?: string; amendable: boolean } | undefined {
    return undefined;
  }

  /** Whether what was sent last is in the server's list. */
  protected abstract isAmong(submissions: EformSubmissionRecord[]): boolean;

  protected onMount(): void {
    void this.requestFormDetails();
  }

  // --- Loading ---

  private requestFormDetails = async (): Promise<void> => {
    const { path, fields, read } = this.source;
    const outcome = await this.call<never>({ path, fields: fields(), ...loading, overlay: 'show' });
    const form = outcome.ok && outcome.data ? read(outcome.data) : undefined;
    if (!form) return this.setState(({ arrayEForm = outcome.ok ? [] : 'failed' }) => ({ arrayEForm }));
    const arrayEForm = asList(form.fields);
    this.untouched = initializeFormState(arrayEForm, form.saved);
    this.setState({
      strTitle: form.name,
      strDescription: form.description,
      arrayEForm,
      formState: this.untouched,
      missing: undefined,
    });
  };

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
    this.setState(({ formState, missing }) => ({
      formState: { ...formState, [id]: answer },
      missing: missing === id ? undefined : missing,
    }));

  private handleSubmit = () =>
    this.oneAtATime(async () => {
      const { formState } = this.state;
      const missing = findMissing(asList(this.state.arrayEForm), formState);
      if (!missing) return this.requestSubmitForm(formState);
      const id = String(missing.id);
      await this.tell('Alert', `Please fill ${(missing.question ?? '').replace(/:\s*$/, '')}`, 'OK');
      this.setState({ missing: id });
      this.page.current?.scrollTo({ y: (this.places[id] ?? 0) - space.l });
    });

  /** Whether the server has the form already, although no answer came. Nothing when it couldn't be asked, which was said. */
  private hasArrived = async (): Promise<boolean | undefined> => {
    const outcome = await requestSubmitionList(this, this.unit, 1, sendingForm);
    return outcome.ok ? this.isAmong(asList(outcome.data)) : undefined;
  };

  private async requestSubmitForm(formState: Answers): Promise<void> {
    const sent = await this.sendOnce({
      what: `form ${JSON.stringify(this.target.fields())} of unit ${this.unit}`,
      entry: formState,
      changed: this.submission ? 'stays' : 'may follow',
      send: () => this.send(formState),
      hasArrived: this.hasArrived,
    });
    if (!sent) return;
    await this.tell('Success', 'You have successfully submitted this form', 'OK');
    this.open('EformMainScreen');
  }

  protected send(formState: Answers): Promise<Outcome<unknown>> {
    const { path, fields } = this.target;
    return this.call({
      path,
      form: 'multipart',
      fields: { drawing_plan_id: this.unit, ...fields(), details: detailsOf(formState) },
      ...sendingForm,
    });
  }

  // --- Drawing ---

  private notePlace = (id: string, { nativeEvent }: LayoutChangeEvent): void => {
    this.places[id] = nativeEvent.layout.y;
  };

  private _renderItem_Submitted = (field: EformField, index: number) => {
    const { formState, missing } = this.state;
    const { submission } = this;
    const id = String(field.id);
    return (
      <FormField
        key={index}
        field={field}
        answer={formState[id] ?? ''}
        editable={submission?.amendable ?? true}
        amending={!!submission}
        error={missing === id ? 'Please fill this in.' : undefined}
        onChange={this.handleInputChange}
        onLayout={this.notePlace}
      />
    );
  };

  private renderForm() {
    const { arrayEForm, strTitle, strDescription } = this.state;
    if (!arrayEForm) return null;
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
    return (
      <Page
        title="eForm Submission"
        left="back"
        onLeft={this.back}
        scroll
        scrollRef={this.page}
        onRefresh={this._onRefresh}
        loading={bln_Loading}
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
