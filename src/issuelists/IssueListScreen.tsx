import React from 'react';
import { StyleSheet, View } from 'react-native';
import { noInternet } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { type ServerCall } from '@/core/server/call';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  Button,
  colours,
  FilterButton,
  FilterSheet,
  type HeaderProps,
  listAfter,
  ListHead,
  Page,
  space,
  Tabs,
  UnitLine,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import { fetchProjectList } from '@/core/unit/projects';
import { checkOfflineData, homelessIssues } from '@/outbox/queuedInLists';
import { pendingRows } from '@/outbox/queue';
import { asList, newestFirst, type Id, type IssueRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { getStatusColor } from '@/kit/issueStatuses';
import { factsOf, isHandedOver, type UnitFacts } from '@/core/unit/chosen';
import { mayAddIssues } from '@/core/unit/mayAddIssues';
import { fetchData, isOutdated, keptData, saysNone } from '@/core/unit/data';
import { hasDraft } from '@/outbox/draftStore';
import { groupings, groupIssues, type Grouping, type GroupOptions, type IssueGroup } from './groupIssues';
import { rowColour, type RowLook } from './IssueRow';
import { IssueSections } from './IssueSections';
import { SyncProgressOverlay } from './sync/SyncProgressOverlay';
import { syncEngine } from './sync/syncEngine';

export interface IssueListParams {
  type: 'internal';
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
  filter: Grouping;
  /** Asks the server for the issues, also where the phone keeps them. */
  refreshing: boolean;
  /** Handed on to the plan. */
  backPage: string;
}

interface State extends ScreenState {
  /** The tab in front: 0 Pending, 1 All. */
  selectedIndex: number;
  strFilterAction: Grouping;
  /** The grouping sheet is open. */
  bln_Filter: boolean;
  /** The server's list with what waits on the phone laid over it; missing until there is one. */
  arrayIssues?: IssueRecord[];
  /** Neither the server nor the phone has told the unit's issues: there is only what waits on the phone. */
  notKnown?: boolean;
  /** The groups that show their issues, by their keys. They stay open when the list is loaded again: nobody loses the place. */
  openGroups: string[];
  /** The unit's new issues that wait on the phone, and what waits for units that the user no longer has; missing until they are read. */
  arrayDefectOffline?: IssueRecord[];
  /** All that a submit would send, edits and other units' issues included; missing while the queue can't be read. */
  count_PendingItems?: number;
  /** The list that shows is that of before a change; the newer one is on its way. */
  isRenewing?: boolean;
}

const withoutRejected = (issues: IssueRecord[]) => issues.filter(({ status_external }) => status_external !== 'Rejected');

/** The issues of one unit: in groups as the server has them, and beside them what still waits on the phone. */
export class IssueListScreen extends Screen<IssueListParams, State> {
  protected override pageName: [string, string] = ['AllIssues', 'Listing'];

  static sameFor = ({ unit_id }: Partial<IssueListParams>) => unit_id;

  state: State = {
    selectedIndex: 1,
    strFilterAction: 'Status',
    bln_Filter: false,
    openGroups: [],
  };

  /** What another list of this kind does in its own way. */
  protected groupOptions: GroupOptions = {};
  protected folds = true;
  protected colourOf = rowColour;
  protected look?: RowLook;
  protected headerControl?: HeaderProps['right'];
  protected filterTexts = { title: 'Filter Issue', subtitle: 'Select to filter issue list.' };
  protected emptyText = 'There is no issue \nat this moment.';

  /** The unit's issues as the server sent them last. */
  private aryFullIssuesDate: Loaded<IssueRecord>;

  protected get strUnitID(): Id {
    return this.params.unit_id ?? '';
  }

  /** They lack what was submitted since. */
  private get isOutdated(): boolean {
    return isOutdated('issues', this.strUnitID);
  }

  /** What can be done here hangs on the unit that is listed, whichever is chosen. */
  private get unit(): UnitFacts {
    return factsOf(this.params.unit_id, this.params.project_id);
  }

  protected get strUnitName(): string {
    return this.params.unit_name ?? '';
  }

  protected get strProjectName(): string {
    return (isLumo() ? undefined : this.params.project_name) ?? this.unit.PROJECT_NAME;
  }

  protected override onMount(): void {
    syncEngine().enter('IssueListScreen');
    this.until(
      syncEngine().watch(({ blnLoading }) => {
        // What the upload took has left the queue: it shows with the server's next list. The engine has told how it went.
        if (!blnLoading) void this.renew({ policy: policies.background });
      }),
    );
  }

  protected override onUnmount(): void {
    syncEngine().leave('IssueListScreen');
  }

  protected override onFocus(): void {
    // Later the user's own choice stands.
    const filter = this.takeParam('filter');
    if (filter) this.setState({ strFilterAction: filter });
    void this.init();
  }

  protected override onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  /** Who lodges an issue just before the line goes finds it nowhere, and would lodge it again. */
  protected override onConnection(online: boolean): void {
    if (online && this.isOutdated) void this.renew();
  }

  // --- Loading ---

  /** Shows what the phone keeps at once; what the server sends replaces it. */
  private async init(): Promise<void> {
    // That there was none says nothing once the user comes back from lodging the first.
    this.setState(({ arrayIssues }) => ({ arrayIssues: arrayIssues?.length ? arrayIssues : undefined }));
    // Nothing here shows the projects: that they could not be asked for is no news to the owner.
    void fetchProjectList({ screen: this });
    const kept = keptData('issues', this.strUnitID);
    if (kept) this.aryFullIssuesDate = withoutRejected(kept);
    const isDue = !kept || this.params.refreshing || this.isOutdated;
    if (Global.INTERNET && isDue) return this.renew({ overlay: kept ? undefined : 'while reading' });
    if (!kept) {
      this.aryFullIssuesDate = 'failed';
      noInternet(this);
    }
    await this.retrieveOfflineData();
  }

  private async renew(more?: Partial<ServerCall>): Promise<void> {
    const { isOutdated: isRenewing } = this;
    this.setState({ isRenewing });
    // That there were none says nothing once the first has gone out.
    if (isRenewing) this.aryFullIssuesDate = unlessEmpty(this.aryFullIssuesDate);
    await Promise.all([this.retrieveOfflineData(), this.requestIssues(more)]).finally(() => this.setState({ isRenewing: false }));
  }

  private async requestIssues(more?: Partial<ServerCall>): Promise<void> {
    const isNews = this.asks();
    const result = await fetchData('issues', this.strUnitID, { screen: this, ...more });
    if (!isNews()) return;
    const issues = result.ok && result.data ? withoutRejected(result.data) : undefined;
    const answer = { ok: saysNone('issues', this.strUnitID, result) };
    this.aryFullIssuesDate = listAfter(answer, issues, this.aryFullIssuesDate);
    await this.retrieveOfflineData();
  }

  /** Lays what waits on the phone over the server's list, which itself stays as it is. */
  private async retrieveOfflineData(): Promise<void> {
    const { aryFullIssuesDate } = this;
    const known = asList(aryFullIssuesDate);
    const [arrayIssues, homeless, count_PendingItems] = await Promise.all([
      checkOfflineData(known, this.strUnitID),
      homelessIssues(),
      pendingRows().then(
        ({ length }) => length,
        () => undefined,
      ),
    ]);
    // A newer list is on its way through here.
    if (this.gone || aryFullIssuesDate !== this.aryFullIssuesDate) return;
    this.setState({
      arrayIssues: aryFullIssuesDate && arrayIssues,
      notKnown: aryFullIssuesDate === 'failed',
      // New issues follow the server's list.
      arrayDefectOffline: newestFirst([...arrayIssues.slice(known.length), ...homeless]),
      count_PendingItems,
    });
  }

  private retry = () => this.requestIssues();

  // --- Buttons ---

  private clickOn_Issues = (issue: IssueRecord): void => this.open('IssueDetailsScreen', { data: issue });

  private clickAddDefect = (): void => {
    const { unit } = this;
    if (!mayAddIssues(unit)) return;
    const { UNIT_NAME, UNIT_ID } = unit;
    this.open('PlanScreen', { type: 'internal', unit_name: UNIT_NAME, unit_id: UNIT_ID, backPage: this.params.backPage });
  };

  private clickSubmit = async (): Promise<void> => {
    if (!Global.INTERNET) return noInternet(this);
    if (this.state.count_PendingItems === 0) return this.alertDialog('Alert', 'Currently has empty pending issues.', 'OK');
    if (await this.askYesNo({ message: 'Proceed to submit all issues pending submission?' }))
      void syncEngine().startSyncData({ from: 'IssueListScreen', upload: true, done: 'Pending Issues submitted.' });
  };

  // --- Grouping ---

  private clickOn_Filter = (): void => this.setState({ bln_Filter: true });
  private clickOn_CloseFilter = (): void => this.setState({ bln_Filter: false });

  private filterCase = (strFilterAction: Grouping): void => this.setState({ strFilterAction, openGroups: [], bln_Filter: false });

  private toggleGroup = (key: string): void =>
    this.setState(({ openGroups }) => ({
      openGroups: openGroups.includes(key) ? openGroups.filter((open) => open !== key) : [...openGroups, key],
    }));

  // --- Drawing ---

  private handleIndexChange = (selectedIndex: number): void => this.setState({ selectedIndex });

  private displayContent(arrayIssues_Header: IssueGroup[]) {
    const { selectedIndex, arrayIssues, notKnown, openGroups, arrayDefectOffline, isRenewing } = this.state;
    const usual = { onRefresh: () => this.requestIssues(), onIssue: this.clickOn_Issues };
    if (selectedIndex)
      return (
        <IssueSections
          key="All"
          {...usual}
          renewing={isRenewing}
          groups={arrayIssues && arrayIssues_Header}
          open={this.folds ? openGroups : undefined}
          onToggle={this.folds ? this.toggleGroup : undefined}
          colourOf={this.colourOf}
          look={this.look}
          empty={this.emptyText}
          onRetry={notKnown ? this.retry : undefined}
        />
      );
    return (
      <IssueSections
        key="Pending"
        {...usual}
        colourOf={({ status_external }) => getStatusColor(status_external)}
        groups={arrayDefectOffline && (arrayDefectOffline.length ? [{ key: '', data: arrayDefectOffline }] : [])}
        empty={'There is no issue for offline\nat this moment.'}
      />
    );
  }

  private renderStatus() {
    return <FilterButton chosen={`By ${this.state.strFilterAction}`} onPress={this.clickOn_Filter} />;
  }

  private renderFilter() {
    const { bln_Filter, strFilterAction } = this.state;
    if (!bln_Filter) return null;
    return (
      <FilterSheet
        {...this.filterTexts}
        groups={[{ choices: groupings }]}
        chosen={strFilterAction}
        onChoose={this.filterCase}
        onClose={this.clickOn_CloseFilter}
      />
    );
  }

  private displayIssueButton() {
    if (!isHandedOver(this.unit.HANDED_OVER)) return null;
    const colour = { backgroundColor: isLumo() ? '#00BFB3' : '#0D5B82' };
    const { selectedIndex, arrayDefectOffline = [], count_PendingItems = 0 } = this.state;
    if (selectedIndex)
      return (
        <>
          {this.renderNote(this.reminder)}
          <Button icon="addIssue" title="Add Issue" onPress={this.clickAddDefect} style={colour} />
        </>
      );
    const unlisted = count_PendingItems - arrayDefectOffline.length;
    const more = arrayDefectOffline.length ? 'more ' : '';
    return (
      <>
        {this.renderNote(unlisted > 0 && `${unlisted} ${more}to submit: edits or other units' issues`)}
        <Button icon="upload" title="Submit Pending Issues" onPress={this.clickSubmit} style={colour} />
      </>
    );
  }

  private get reminder(): string | false {
    // Once no issues can be added, nobody can continue it.
    const isBegun = this.unit.BLN_DLP && hasDraft(this.strUnitID);
    if (isBegun === 'unanswered')
      return "We don't know if your last submission arrived. Press “Add Issue” and choose a room to make sure.";
    if (this.isOutdated) return !this.state.isRenewing && 'What you submitted last may not show here yet.';
    return isBegun && 'You have an issue that was not submitted. Press “Add Issue” and choose a room to continue it.';
  }

  /** What the owner could forget, above the button that sees to it. */
  private renderNote = (text: string | false) =>
    text ? (
      <AppText kind="small" centred colour={colours.warning} style={styles.note}>
        {text}
      </AppText>
    ) : null;

  protected renderUnit(): React.ReactNode {
    return <UnitLine what="issues" project={this.strProjectName} unit={this.strUnitName} />;
  }

  render() {
    const { selectedIndex, arrayIssues, notKnown, arrayDefectOffline, count_PendingItems = 0 } = this.state;
    const arrayIssues_Header = groupIssues(arrayIssues ?? [], this.state.strFilterAction, this.groupOptions);
    const [what, count] = selectedIndex
      ? ['category(s)', arrayIssues_Header.length || (arrayIssues && !notKnown ? 0 : '-')]
      : ['defect(s)', arrayDefectOffline?.length ?? '-'];
    return (
      <Page
        title="Issue Management"
        left="back"
        onLeft={this.back}
        right={this.headerControl}
        loading={this.state.bln_Loading}
        footer={this.displayIssueButton()}
        cover={<SyncProgressOverlay of="IssueListScreen" />}
        layers={this.renderFilter()}
      >
        <ListHead>
          {this.renderUnit()}
          <Tabs
            tabs={['Pending', 'All']}
            badges={[count_PendingItems]}
            chosen={selectedIndex}
            onChoose={this.handleIndexChange}
          />
        </ListHead>
        <View style={styles.counter}>
          <AppText kind="small" snug colour={colours.inkSoft}>
            {`Showing ${what} : `}
            <AppText kind="small" snug bold>
              {count}
            </AppText>
            {/* Both numbers stay on one line. */}
            {'\u00a0of\u00a0'}
            <AppText kind="small" snug bold>
              {count}
            </AppText>
          </AppText>
          {selectedIndex ? this.renderStatus() : null}
        </View>
        {this.displayContent(arrayIssues_Header)}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  counter: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: space.l,
  },
  note: { marginBottom: space.s },
});
