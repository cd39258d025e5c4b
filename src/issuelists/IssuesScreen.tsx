import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import { AppText, brandColours, colours, FilterSheet, NotLoaded, Page, SearchField, space, type Loaded } from '@/kit';
import type { Id, IssueRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';
import { groupings, groupIssues } from './groupIssues';
import { colourByStatus } from './IssueRow';
import { IssueSections } from './IssueSections';
import { loadUnitIssues } from './loadUnitIssues';

interface Params {
  unit_id: Id;
}

const choices = ['All', ...groupings] as const;

interface State extends ScreenState {
  arrayIssues?: Loaded<IssueRecord>;
  strFilterAction: (typeof choices)[number];
  bln_Filter: boolean;
  strSearchResult: string;
}

const look = { statusIcon: true, reference: true };

/** From so many issues on, typing finds one sooner than scrolling. */
const manyIssues = 5;

/** All issues of the dashboard's unit: a plain list with a search. */
export class IssuesScreen extends Screen<Params, State> {
  protected pageName: [string, string] = ['AllIssues', 'Listing'];
  static sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  state: State = { strFilterAction: 'All', bln_Filter: false, strSearchResult: '' };

  private get strUnitID(): Id {
    return this.params.unit_id ?? '';
  }

  protected onFocus(): void {
    void this.load(false);
  }

  protected onBack(): void {
    this.open('DashboardScreen', { reload_page: false });
  }

  private load = (anew = true) => {
    const isNews = this.asks();
    const show = (arrayIssues: State['arrayIssues']) => isNews() && this.setState({ arrayIssues });
    return loadUnitIssues(this.strUnitID, { screen: this, anew, show });
  };

  /** The rows that match the search, under the grouping in force. Both are worked out at each drawing. */
  private groupsOf(issues: IssueRecord[]) {
    const { strFilterAction } = this.state;
    // When the search field goes, so does what was typed into it.
    const has = searchFor(issues.length < manyIssues ? '' : this.state.strSearchResult);
    const found = issues.filter(({ reference, location_name, remarks }) => has(reference, location_name, remarks));
    if (strFilterAction !== 'All')
      return groupIssues(found, strFilterAction, {
        colour: brandColours().accent,
        newestLocationFirst: true,
        statusByName: true,
      });
    return found.length ? [{ key: '', data: found }] : [];
  }

  private displayContent() {
    const { arrayIssues, strFilterAction, strSearchResult } = this.state;
    if (arrayIssues === 'failed') return <NotLoaded text="The issues couldn't be loaded." onRetry={this.load} />;
    const count = arrayIssues?.length ?? 0;
    return (
      <>
        <View style={styles.top}>
          <View style={styles.count}>
            <AppText kind="small" colour={colours.inkSoft}>
              {'Displaying item(s): '}
              <AppText kind="small" bold>
                {arrayIssues ? count : '-'}
              </AppText>
            </AppText>
            <AppText kind="small" colour={colours.inkSoft}>
              {`By ${strFilterAction}`}
            </AppText>
          </View>
          {count >= manyIssues ? (
            <SearchField
              placeholder={getLanguage('SEARCH')}
              value={strSearchResult}
              onChange={(text) => this.setState({ strSearchResult: text })}
            />
          ) : null}
        </View>
        <IssueSections
          key={strFilterAction}
          groups={arrayIssues && this.groupsOf(arrayIssues)}
          colourOf={colourByStatus}
          look={look}
          onIssue={(data) => this.open('IssueDetailsScreen', { data })}
          onRefresh={() => this.load()}
          empty={count ? 'Nothing found' : 'There is no issue \nat this moment.'}
        />
      </>
    );
  }

  render() {
    const { bln_Filter, strFilterAction, bln_Loading } = this.state;
    const close = () => this.setState({ bln_Filter: false });
    const history = {
      icon: 'signature',
      label: 'Owner acceptance history',
      onPress: () => this.open('OwnerAcceptanceScreen', { drawing_plan_id: this.strUnitID }),
    } as const;
    return (
      <Page
        title="Issues"
        left="back"
        onLeft={this.back}
        right={[
          ...(Global.POA_DISPLAY ? [history] : []),
          { icon: 'filter', label: 'Filter', onPress: () => this.setState({ bln_Filter: true }) },
        ]}
        loading={bln_Loading}
        layers={
          bln_Filter ? (
            <FilterSheet
              title="Filter By"
              subtitle="Select option to filter listing"
              groups={[{ choices }]}
              chosen={strFilterAction}
              onChoose={(choice) => this.setState({ strFilterAction: choice, bln_Filter: false })}
              onClose={close}
            />
          ) : null
        }
      >
        {this.displayContent()}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  top: { gap: space.m, padding: space.l, paddingBottom: space.m },
  count: { flexDirection: 'row', justifyContent: 'space-between' },
});
