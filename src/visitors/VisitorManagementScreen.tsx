import { Button, filterLoaded, listAfter, ListHead, Page, RecordList, Tabs, tellsList, unlessEmpty, type Loaded } from '@/kit';
import { sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeSoon } from '@/core/storage/store';
import { chosenUnit, factsOf } from '@/core/unit/chosen';
import { requestVisits } from './visitorLists';
import type { VisitRecord } from './records';
import { VisitCard } from './VisitCard';
import { processHistory, processUpcoming } from './visitGroups';

interface Params {
  /** The lists load under the overlay, once. */
  refreshing: boolean;
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
  backPage: string;
  /** A visit that was cancelled, or is gone: it leaves the list at once. */
  ended: Id;
}

interface State extends ScreenState {
  /** The tab in front: 0 Upcoming, 1 History. */
  selectedIndex: number;
  upcoming?: Loaded<VisitRecord>;
  history?: Loaded<VisitRecord>;
}

/** What differs between the two tabs. */
const tabs = {
  upcoming: {
    kept: 'UPCOMINGVISITOR',
    groupsOf: processUpcoming,
    colours: { Approved: '#0BC55A', Pending: '#E82B17' },
    empty: 'There are no upcoming visitor at this moment',
  },
  history: {
    kept: 'HISTORYVISITOR',
    groupsOf: processHistory,
    colours: { Approved: '#58BA63', Cancelled: '#E84C4F' },
    empty: 'There are no history visitor at this moment',
  },
} as const;
type Tab = keyof typeof tabs;

/** The visits of a unit, those to come and those that are over, and the ways to register one. */
export class VisitorManagementScreen extends Screen<Params, State> {
  static sameFor = ({ unit_id }: Params) => unit_id;

  protected pageName = 'Visitor Management';
  state: State = { selectedIndex: 0 };
  private unit = factsOf(this.params.unit_id);

  protected onFocus(): void {
    const ended = this.takeParam('ended');
    const isThere = ({ id }: VisitRecord) => !sameId(id, ended);
    this.setState(({ upcoming, history }) => ({
      upcoming: unlessEmpty(filterLoaded(upcoming, isThere)),
      history: unlessEmpty(history),
    }));
    // Answers from before don't know what was registered since.
    (['upcoming', 'history'] as const).forEach((tab) => this.hasChanged(tab));
    const lists = this.init();
    // Whoever has only looked at a visit comes back to the lists that show.
    if (this.takeParam('refreshing')) void this.underOverlay(() => Promise.race(lists), 'page');
  }

  private init = () => [this.requestVisits('upcoming'), this.requestVisits('history')];

  private async requestVisits(tab: Tab): Promise<void> {
    const isNews = this.asks(tab);
    const { outcome, records } = await requestVisits(this, tab, this.unit.UNIT_ID);
    if (tellsList(outcome) && !isNews()) return;
    if (records) storeSoon(tabs[tab].kept, records);
    this.setState((state) => ({ ...state, [tab]: listAfter(outcome, records, state[tab]) }));
  }

  private clickAddButton = async (): Promise<void> => {
    const choices = ['Register New Visitor', 'Register From Favourite', 'Manage Favourite', 'Cancel'];
    const choice = await this.chooseFrom('Select an action', choices, 3);
    const params = { refreshing: true, ...chosenUnit(this.unit) };
    if (choice === 0) this.open('RegisterNewVisitorScreen', params);
    if (choice === 1) this.open('FavouriteVisitorListScreen', { ...params, action: 'add' });
    if (choice === 2) this.open('FavouriteVisitorListScreen', { ...params, action: 'managment' });
  };

  private renderList(tab: Tab) {
    const { groupsOf, colours, empty } = tabs[tab];
    const colourOf = ({ status }: VisitRecord) => (colours as Record<string, string>)[status ?? ''] ?? '#000000';
    const title = tab === 'upcoming' ? 'Upcoming' : 'History';
    return (
      <RecordList
        key={tab}
        records={this.state[tab]}
        groupsOf={groupsOf}
        renderItem={(visit) => (
          <VisitCard
            visit={visit}
            colour={colourOf(visit)}
            onPress={() => this.open('VisitorDetailsScreen', { item: visit, title, unit_id: this.unit.UNIT_ID })}
          />
        )}
        empty={empty}
        emptyIcon="visitor"
        closing="never"
        onRefresh={() => Promise.all(this.init())}
      />
    );
  }

  render() {
    const { selectedIndex, bln_Loading } = this.state;
    return (
      <Page
        title="Visitor Management"
        left="back"
        onLeft={() => this.open('HomeScreen')}
        loading={bln_Loading}
        footer={<Button icon="add" title="Add Visitor" onPress={this.clickAddButton} />}
      >
        <ListHead>
          <Tabs
            tabs={['Upcoming', 'History']}
            chosen={selectedIndex}
            onChoose={(index) => this.setState({ selectedIndex: index })}
          />
        </ListHead>
        {this.renderList(selectedIndex ? 'history' : 'upcoming')}
      </Page>
    );
  }
}
