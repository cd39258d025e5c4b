import { checkBandwidth } from '@/core/server/connectivity';
import { Global } from '@/core/Global';
import { Button, Field, Page } from '@/kit';
import type { Id, IssueRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { noteChange } from './noteChange';
import { presentIssue } from './presentIssue';
import { unitOfIssue } from './unitOfIssue';
import { getLanguage } from '@/core/getLanguage';
import { openFreshIssueList } from './openIssueList';

interface Params {
  issue_id: Id;
  /** The unit, or the common area. */
  plan_id: Id;
  unit_name: string;
}

interface State extends ScreenState {
  /** The reason, as it was typed. */
  strMessage: string;
  /** Submit was pressed without one. */
  isMissing?: boolean;
}

/** Withdraws an issue, for a reason that the owner writes. */
export class VoidIssueScreen extends Screen<Params, State> {
  protected pageName: [string, string] = ['VoidIssue', this.params.unit_name ?? ''];
  static sameFor = ({ issue_id }: Partial<Params>) => issue_id;
  state: State = { strMessage: '' };
  /** After a refusal: the issue may have gone on meanwhile. */
  private present?: IssueRecord;
  private unit = unitOfIssue({ id: this.params.issue_id, plan_id: this.params.plan_id });

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private submitInfo = () =>
    this.oneAtATime(async () => {
      this.setState({ isMissing: !this.state.strMessage });
      if (!this.state.strMessage) return this.alertDialog(getLanguage('ALERT'), getLanguage('EMPTY_FIELD'));
      if (await this.askYesNo({ message: getLanguage('CONFIRM_SUBMIT') })) await this.requestVoidIssue();
    });

  private async requestVoidIssue(): Promise<void> {
    const { issue_id = '', plan_id } = this.params;
    const outcome = await this.call({
      path: Global.DELETEISSUE,
      fields: { issue_id, remarks: this.state.strMessage },
      information: false,
      report: 'fields',
      rules: { userNotFound: 'alert', versions: 'always' },
      expired: getLanguage('SESSION_EXPIRED'),
      overlay: 'show',
    });
    if (outcome.ok) {
      noteChange({ id: issue_id, plan_id }, { status_external: 'VOID' });
      await this.tell(getLanguage('ALERT'), getLanguage('VOID_ISSUE_SUCCESS_LABEL'), getLanguage('OK'));
    } else {
      if (outcome.why !== 'refused') return;
      const present = await this.answerSoon(presentIssue({ id: issue_id, plan_id }));
      this.present = present === 'gone' ? undefined : present;
      if (present !== 'gone' && present?.status_external !== 'VOID') return;
    }
    openFreshIssueList(this, this.unit);
  }

  /** The details show what the server has just told of the issue. */
  protected override async onBack(): Promise<void> {
    if (!(await this.mayLeave())) return;
    if (this.present) this.open('IssueDetailsScreen', { data: this.present });
    else this.goBack();
  }

  override async mayLeave(): Promise<boolean> {
    return !this.state.strMessage || this.askYesNo({ message: getLanguage('CONFIRM_CANCEL') });
  }

  render() {
    const { strMessage, isMissing, bln_Loading } = this.state;
    return (
      <Page
        title="Delete Issue"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footerYields
        footer={<Button title="Submit" onPress={this.submitInfo} />}
      >
        <Field
          label="Reason"
          required
          multiline
          placeholder="Write reason "
          error={isMissing ? 'Please write a reason.' : undefined}
          value={strMessage}
          onChangeText={(text) => this.setState({ strMessage: text, isMissing: false })}
        />
      </Page>
    );
  }
}
