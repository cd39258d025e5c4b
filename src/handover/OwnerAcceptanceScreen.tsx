import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { groupBy, type Group } from '@/core/helpers/groups';
import { isWebAddress } from '@/core/helpers/webAddress';
import {
  AppText,
  Card,
  colours,
  Icon,
  listAfter,
  Page,
  RecordList,
  space,
  StatusPill,
  Touchable,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { readList, storeRecord } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';

interface Params {
  drawing_plan_id: Id;
}

/** One batch of issues that an owner has signed off. */
export interface OaSubmission {
  reference_no?: string;
  /** The address of its PDF. */
  pdf_name?: string;
  count_all_issue?: Id;
  count_accept_issue?: Id;
  count_redo_issue?: Id;
  /** The day, as the server writes it. */
  submitted_on?: string;
}

interface State extends ScreenState {
  arraySubmittedPOA: Loaded<OaSubmission>;
}

/** What was signed off for a unit, each time with its document. */
export class OwnerAcceptanceScreen extends Screen<Params, State> {
  static sameFor = ({ drawing_plan_id }: Params) => drawing_plan_id;

  private drawing_plan_id = String(this.params.drawing_plan_id ?? '').trim();
  private entry = `POA_DATA_${this.drawing_plan_id}`;
  // Something may have been signed off since there was nothing.
  state: State = { arraySubmittedPOA: unlessEmpty(readList(this.entry)) };

  protected onMount(): void {
    if (Number(this.drawing_plan_id || 0) === 0) void this.tellMissing();
    // What the phone keeps shows at once, and nobody waits for what is new.
    else if (!this.state.arraySubmittedPOA) void this.requestOwnerAcceptance('while reading');
    else if (Global.INTERNET) this.after(3000, () => void this.requestOwnerAcceptance());
  }

  private async tellMissing(): Promise<void> {
    await this.tell(getLanguage('ALERT'), 'MISSING PLAN ID!', getLanguage('OK'));
    this.goBack();
  }

  private requestOwnerAcceptance = async (overlay?: 'while reading'): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<OaSubmission[]>({
      lists: 'Data',
      path: Global.GET_OWNER_ACCEPTANCE,
      fields: { plan_id: this.drawing_plan_id },
      information: false,
      report: 'fields',
      overlay,
    });
    const fresh = outcome.ok && isNews() ? outcome.data : undefined;
    if (fresh) storeRecord(this.entry, fresh);
    this.setState(({ arraySubmittedPOA }) => ({ arraySubmittedPOA: listAfter(outcome, fresh, arraySubmittedPOA) }));
  };

  private viewPDF = ({ reference_no, pdf_name }: OaSubmission): void => {
    if (isWebAddress(pdf_name)) this.open('PDF_Reader', { name: reference_no ?? '', url: pdf_name });
  };

  render() {
    return (
      <Page title="Owner Acceptance Form" left="back" onLeft={this.back} loading={this.state.bln_Loading}>
        <RecordList
          records={this.state.arraySubmittedPOA}
          keyOf={({ reference_no, pdf_name }) => `${reference_no} ${pdf_name}`}
          groupsOf={submissionsByDay}
          renderItem={(submission) => <Submission {...submission} onPress={() => this.viewPDF(submission)} />}
          empty="Nothing was signed off yet."
          emptyIcon="signature"
          closing="never"
          onRefresh={() => this.requestOwnerAcceptance()}
        />
      </Page>
    );
  }
}

/** The day that comes last in the list stands first. Under the others' headings nothing without a day would belong: it leads. */
export function submissionsByDay(submissions: OaSubmission[]): Group<OaSubmission>[] {
  const titleOf = ({ submitted_on }: OaSubmission) => (submitted_on ? `Submitted on ${submitted_on}` : '');
  const groups = groupBy(submissions, titleOf).reverse();
  return groups.sort((a, b) => Number(!!a.title) - Number(!!b.title));
}

function Submission({ onPress, ...submission }: OaSubmission & { onPress: () => void }) {
  const { reference_no, count_all_issue, count_accept_issue, count_redo_issue } = submission;
  return (
    <Touchable hasText onPress={onPress}>
      <Card style={styles.card}>
        <Icon name="document" size={28} colour={colours.inkSoft} />
        <View style={styles.texts}>
          <AppText kind="heading">{reference_no}</AppText>
          <AppText kind="small" colour={colours.inkSoft}>{`Total Issue(s): ${count_all_issue ?? ''}`}</AppText>
          <View style={styles.counts}>
            <StatusPill status={`${count_accept_issue ?? 0} Accepted`} colour="#00900E" />
            <StatusPill status={`${count_redo_issue ?? 0} Rejected`} colour="#FF1306" />
          </View>
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  texts: { flex: 1, gap: space.xs },
  counts: { flexDirection: 'row', gap: space.s, marginTop: space.xs },
});
