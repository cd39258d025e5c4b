import { View } from 'react-native';
import { askForSignature } from '@/kit/dialogs/askForSignature';
import { Global } from '@/core/Global';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  listAfter,
  Page,
  RecordList,
  StepLine,
  tellsList,
  tellWrong,
  type Loaded,
  type Signature,
  type WrongField,
} from '@/kit';
import { keepInForm } from '@/core/keptForms';
import { expectFile } from '@/core/phone/comingFiles';
import { recoverPhoto } from '@/core/phone/takePhoto';
import { asList, sameId, type Id, type IssueRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fateOf } from '@/core/server/call';
import { noInternet } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { readData } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';
import {
  among,
  decisionOf,
  fetchWaiting,
  isDecided,
  isTouched,
  isSignedOff,
  noteWaiting,
  signOffFields,
  takerOf,
  undecided,
  withPhoto,
  type PoaIssue,
} from './poa';
import { PoaIssueCard, type IssueChange } from './PoaIssueCard';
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

/** What outlives an app that the phone closes. */
interface Kept {
  decisions: ReturnType<typeof decisionOf>[];
  strOwnerName: string;
  signature?: Signature;
}

const steps = ['Select Issue', 'View Summary', 'Sign Off'];

/** The owner accepts or rejects the issues that were put right, and signs for all of them together. */
export class POAScreen extends Screen<Params, State> {
  static sameFor = ({ drawing_plan_id }: Params) => drawing_plan_id;

  protected pageName = 'POA Sign Off';
  state: State = { intStep: 1, strOwnerName: '', bln_TncTick: false };
  private drawing_plan_id = this.params.drawing_plan_id ?? '';
  private strTNCText = readData(`POA_TNC_${this.drawing_plan_id}`, true);

  /** The owner walks through the home with this page, and takes photos on the way. */
  protected override toKeep(): Kept | undefined {
    const { strOwnerName, signature } = this.state;
    // Whoever takes a decision back finds remarks and photos with the next one.
    const decisions = asList(this.state.arrayPOAIssues).filter(isTouched).map(decisionOf);
    return decisions.length ? { decisions, strOwnerName, signature } : undefined;
  }

  /** The decided issues, in the order of the list. */
  private get arraySubmitingIssues(): PoaIssue[] {
    return asList(this.state.arrayPOAIssues).filter(isDecided);
  }

  protected onMount(): void {
    void this.requestOwnerAcceptance();
  }

  private requestOwnerAcceptance = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await fetchWaiting(this, this.drawing_plan_id, { overlay: 'while reading' });
    if (tellsList(outcome) && !isNews()) return;
    if (!outcome.ok)
      return this.setState(({ arrayPOAIssues }) => ({ arrayPOAIssues: listAfter(outcome, undefined, arrayPOAIssues) }));
    // Whoever leaves a page that didn't load forgets nothing.
    this.keptAs = `sign-off ${this.drawing_plan_id}`;
    const { decisions = [], ...before }: Partial<Kept> = (await this.enteredBefore<Kept>()) ?? {};
    const decided = ({ id }: IssueRecord) => decisions.find((decision) => sameId(decision.id, id));
    const arrayPOAIssues = asList(outcome.data).map((issue) => ({ ...undecided(issue), ...decided(issue) }));
    // Some of them may be signed off by now.
    if (arrayPOAIssues.filter(isTouched).length < decisions.length) before.signature = undefined;
    this.setState((state) => ({ ...state, ...before, arrayPOAIssues }));
    arrayPOAIssues.filter(isTouched).forEach((issue) => expectFile(this.recoverPhotoOf(issue)));
  };

  /** The photo for which the phone closed the app. Its card asks for it only once it is scrolled to. */
  private async recoverPhotoOf(issue: PoaIssue): Promise<void> {
    const photo = await recoverPhoto(takerOf(issue));
    if (photo && !this.gone) this.change(issue, withPhoto(await keepInForm(photo)));
  }

  // --- Deciding ---

  /** A signature holds for what was decided when it was given. */
  private change: IssueChange = (issue, change) => {
    this.hasChanged();
    this.setState(({ arrayPOAIssues }) => ({
      signature: undefined,
      arrayPOAIssues: asList(arrayPOAIssues).map((each) => (sameId(each.id, issue.id) ? { ...each, ...change(each) } : each)),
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
      this.setState({ signature: answer === 'cancelled' ? undefined : answer, wrong: undefined });
    });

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

  private async requestSubmitPOASignOff(signature: Signature): Promise<void> {
    const issues = this.arraySubmitingIssues;
    const name = this.state.strOwnerName;
    const isSigned = await this.sendEntry({
      entry: { issues, name },
      send: () => this.send({ plan_id: this.drawing_plan_id, name, signature }),
      hasArrived: (sent) => isSignedOff(this, this.drawing_plan_id, sent.issues),
      nameOf: (sent) => sent.issues.map(({ reference, submit_action }) => `${reference} ${submit_action}`).join(', '),
      // Nothing can be signed off twice: the way goes on with what was decided since, if anything was.
      onlyOne: async () => {
        if (!(await this.takeOutSigned()).length) this.leaveSigned();
      },
    });
    if (!isSigned) return;
    noteWaiting(this.drawing_plan_id, asList(this.state.arrayPOAIssues).length - issues.length);
    const message = `You have successfully submitted ${issues.length} issue(s) under this pending owner acceptance sign off.`;
    await this.tell(getLanguage('ALERT'), message, getLanguage('OK'));
    this.leaveSigned();
  }

  private async send(signOff: Parameters<typeof signOffFields>[1]) {
    const decided = this.arraySubmitingIssues;
    const outcome = await this.call({
      path: Global.OWNER_ACCEPTANCE_SIGNOFF,
      form: 'multipart',
      fields: signOffFields(decided, signOff),
      information: false,
      report: 'fields',
      overlay: 'show',
    });
    if (fateOf(outcome) !== 'refused') return outcome;
    // A joint owner may have been quicker.
    const left = await this.takeOutSigned();
    const signed = decided.filter((issue) => !left.includes(issue));
    const names = signed.map(({ reference }) => reference).join(', ');
    const next = left.length ? '\n\nPlease sign again for the others.' : '';
    if (signed.length) await this.tell(getLanguage('ALERT'), `Signed off already: ${names}.${next}`, getLanguage('OK'));
    return outcome;
  }

  /** What doesn't wait any more leaves the sign-off. Everything entered for the others stays: they are returned. */
  private async takeOutSigned(): Promise<PoaIssue[]> {
    const decided = this.arraySubmitingIssues;
    const outcome = await this.answerSoon(fetchWaiting(this, this.drawing_plan_id, { policy: policies.background }));
    if (!outcome?.ok) return decided;
    const waiting = asList(outcome.data);
    const left = among(waiting, decided);
    noteWaiting(this.drawing_plan_id, waiting.length);
    if (left.length === decided.length) return left;
    this.setState(({ intStep, arrayPOAIssues }) => ({
      signature: undefined,
      intStep: left.length ? intStep : 1,
      arrayPOAIssues: among(waiting, asList(arrayPOAIssues)),
    }));
    return left;
  }

  private leaveSigned(): void {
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
          onEnter={this.clickSubmit}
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
