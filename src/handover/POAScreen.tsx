import React from 'react';
import { View } from 'react-native';
import { askForSignature } from '@/kit/dialogs/askForSignature';
import { Global } from '@/core/Global';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  Page,
  RecordList,
  StepLine,
  tellWrong,
  type Loaded,
  type Signature,
  type WrongField,
} from '@/kit';
import { asList, sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { noInternet } from '@/core/server/failures';
import { readData } from '@/core/storage/store';
import { removePhoto } from '@/platform/photoFiles';
import { getLanguage } from '@/core/getLanguage';
import { among, fetchWaiting, isDecided, noteWaiting, sendSignOff, undecided, type PoaIssue } from './poa';
import { PoaIssueCard } from './PoaIssueCard';
import { SignOffForm, SignOffSummary } from './SignOffSteps';

interface Params {
  drawing_plan_id: Id;
  /** Opened from the unit's dashboard, to which it returns. */
  ofDashboard?: true;
}

interface State extends ScreenState {
  intStep: number;
  arrayPOAIssues?: Loaded<PoaIssue>;
  strOwnerName: string;
  signature?: Signature;
  bln_TncTick: boolean;
  wrong?: WrongField;
}

const steps = ['Select Issue', 'View Summary', 'Sign Off'];

/** The owner accepts or rejects the issues that were put right, and signs for all of them together. */
export class POAScreen extends Screen<Params, State> {
  static sameFor = ({ drawing_plan_id }: Params) => drawing_plan_id;

  protected pageName = 'POA Sign Off';
  state: State = { intStep: 1, strOwnerName: '', bln_TncTick: false };
  private drawing_plan_id = this.params.drawing_plan_id ?? '';
  private strTNCText = readData(`POA_TNC_${this.drawing_plan_id}`, true);

  /** The decided issues, in the order of the list. */
  private get arraySubmitingIssues(): PoaIssue[] {
    return asList(this.state.arrayPOAIssues).filter(isDecided);
  }

  protected onMount(): void {
    void this.requestOwnerAcceptance();
  }

  protected onUnmount(): void {
    this.dropSignature();
  }

  private fetchIssues = (overlay: 'show' | 'while reading') => fetchWaiting(this, this.drawing_plan_id, overlay);

  private requestOwnerAcceptance = async (): Promise<void> => {
    const outcome = await this.fetchIssues('while reading');
    this.setState({ arrayPOAIssues: outcome.ok ? asList(outcome.data).map(undecided) : 'failed' });
  };

  // --- Deciding ---

  /** A signature holds for what was decided when it was given. */
  private change = (issue: PoaIssue, changes: Partial<PoaIssue>): void => {
    this.dropSignature();
    this.setState(({ arrayPOAIssues }) => ({
      signature: undefined,
      arrayPOAIssues: asList(arrayPOAIssues).map((each) => (sameId(each.id, issue.id) ? { ...each, ...changes } : each)),
    }));
  };

  private clickOnIssuesItem = (data: PoaIssue): void => this.open('IssueDetailsScreen', { data, backPage: 'POA' });

  private go = (steps: number): void => this.setState(({ intStep }) => ({ intStep: intStep + steps, wrong: undefined }));

  // --- Signing ---

  private clickSignature = () =>
    this.oneAtATime(async () => {
      const answer = await askForSignature();
      // Confirmed without a stroke: what was signed before stands.
      if (!answer) return;
      this.dropSignature();
      this.setState({ signature: answer === 'cancelled' ? undefined : answer, wrong: undefined });
    });

  private dropSignature(): void {
    const { signature } = this.state;
    if (signature) void removePhoto(signature.uri);
  }

  private clickSubmit = () =>
    this.oneAtATime(async () => {
      const { signature, bln_TncTick } = this.state;
      const refuse = (field: string, text: 'EMPTY_FIELD' | 'AGREE_T_AND_C') =>
        tellWrong(this, { field, message: getLanguage(text) }, getLanguage('ALERT'));
      if (!signature) return refuse('signature', 'EMPTY_FIELD');
      if (!bln_TncTick) return refuse('consent', 'AGREE_T_AND_C');
      if (!Global.INTERNET) return noInternet(this);
      const count = this.arraySubmitingIssues.length;
      const message = `Confirm to submit ${count} issues under this pending owner acceptance sign off?`;
      if (await this.askYesNo({ message, yes: getLanguage('OK') })) await this.requestSubmitPOASignOff(signature);
    });

  /** What was signed off meanwhile, such as by a joint owner, leaves the sign-off. Everything entered for the others stays. */
  private async takeOutSigned(refusal: string): Promise<void> {
    const outcome = await this.fetchIssues('show');
    const waiting = outcome.ok ? asList(outcome.data) : this.arraySubmitingIssues;
    const left = among(waiting, this.arraySubmitingIssues);
    const signed = this.arraySubmitingIssues.filter((issue) => !left.includes(issue));
    if (!signed.length) return refusal ? this.alertDialog('Alert', refusal) : undefined;
    const names = signed.map(({ reference }) => reference).join(', ');
    const next = left.length ? '\n\nPlease sign again for the others.' : '';
    await this.tell(getLanguage('ALERT'), `Signed off already: ${names}.${next}`, getLanguage('OK'));
    this.dropSignature();
    this.setState(({ intStep, arrayPOAIssues }) => ({
      signature: undefined,
      intStep: left.length ? intStep : 1,
      arrayPOAIssues: among(waiting, asList(arrayPOAIssues)),
    }));
  }

  private async requestSubmitPOASignOff(signature: Signature): Promise<void> {
    const issues = this.arraySubmitingIssues;
    const signOff = { plan_id: this.drawing_plan_id, name: this.state.strOwnerName, signature };
    const { signed, refusal } = await sendSignOff(this, issues, signOff);
    if (!signed) return refusal === undefined ? undefined : this.takeOutSigned(refusal);
    // An earlier try has arrived, and some were decided since.
    if (among(signed, issues).length < issues.length) return this.takeOutSigned('');
    const waiting = asList(this.state.arrayPOAIssues);
    noteWaiting(this.drawing_plan_id, waiting.length - among(signed, waiting).length);
    const message = `You have successfully submitted ${signed.length} issue(s) under this pending owner acceptance sign off.`;
    await this.tell(getLanguage('ALERT'), message, getLanguage('OK'));
    if (this.params.ofDashboard) this.open('DashboardScreen', { reload_page: true });
    else this.open('HomeScreen', { refreshing: true });
  }

  override mayLeave = () => this.askYesNo({ message: 'Cancel pending owner acceptance sign off?' });

  private renderStep() {
    const { intStep, arrayPOAIssues, strOwnerName, signature, bln_TncTick, wrong } = this.state;
    if (intStep === 2) return <SignOffSummary issues={this.arraySubmitingIssues} />;
    if (intStep === 3)
      return (
        <SignOffForm
          count={this.arraySubmitingIssues.length}
          terms={this.strTNCText}
          {...{ strOwnerName, signature, bln_TncTick, wrong }}
          onChange={(changes) => this.setState((state) => ({ ...state, ...changes, wrong: undefined }))}
          onSign={() => void this.clickSignature()}
          onView={() => this.go(-1)}
        />
      );
    return (
      <RecordList
        records={arrayPOAIssues}
        renderItem={(issue) => <PoaIssueCard issue={issue} onChange={this.change} onOpen={this.clickOnIssuesItem} />}
        empty="There are no issues to sign off."
        emptyIcon="signature"
        closing="never"
        onRefresh={arrayPOAIssues === 'failed' ? this.requestOwnerAcceptance : undefined}
      />
    );
  }

  private renderButtons() {
    const { intStep, arrayPOAIssues, signature, bln_TncTick } = this.state;
    const count = this.arraySubmitingIssues.length;
    const next = <Button title="Next" disabled={!count} onPress={() => this.go(1)} />;
    if (intStep === 1)
      return (
        <ButtonRow>
          <View>
            <AppText kind="small" colour={colours.inkSoft}>
              Selected issue(s)
            </AppText>
            <AppText kind="heading">{`${count} of ${Array.isArray(arrayPOAIssues) ? arrayPOAIssues.length : '-'}`}</AppText>
          </View>
          {next}
        </ButtonRow>
      );
    return (
      <ButtonRow>
        <Button kind="secondary" title="Back" onPress={() => this.go(-1)} />
        {intStep === 2 ? (
          next
        ) : (
          <Button title="Submit" kind={signature && bln_TncTick ? 'primary' : 'muted'} onPress={this.clickSubmit} />
        )}
      </ButtonRow>
    );
  }

  render() {
    const { intStep, bln_Loading } = this.state;
    return (
      <Page
        // Each step begins at its top.
        key={intStep}
        title="POA Sign Off"
        left="close"
        onLeft={this.back}
        headerMore={<StepLine step={intStep} of={3} task={steps[intStep - 1] ?? ''} />}
        scroll={intStep > 1}
        loading={bln_Loading}
        footer={this.renderButtons()}
      >
        {this.renderStep()}
      </Page>
    );
  }
}
