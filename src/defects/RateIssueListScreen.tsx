import { StyleSheet } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Button, colours, ListHead, NotLoaded, Page, space, UnitLine, type Loaded } from '@/kit';
import { type Id, type IssueRecord } from '@/core/records';
import { awaitsRating } from './awaitsRating';
import { Screen, type ScreenState } from '@/core/Screen';
import { hasSeveralUnits } from '@/core/unit/ownUnits';
import { colourByStatus } from '@/issuelists/IssueRow';
import { IssueSections } from '@/issuelists/IssueSections';
import { loadUnitIssues } from '@/issuelists/loadUnitIssues';

interface Params {
  type: 'internal';
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
  /** Asks the server for the issues. */
  refreshing: boolean;
  /** 0: there is nothing to rate, and nothing is asked. */
  intRatingIssueCount: number;
  backPage: string;
}

interface State extends ScreenState {
  arrayIssues?: Loaded<IssueRecord>;
}

const look = { statusIcon: true, statusName: true };

/** The closed issues of the chosen unit that their owner can rate. */
export class RateIssueListScreen extends Screen<Params, State> {
  protected pageName: [string, string] = ['RateIssueList', 'Listing'];
  static sameFor = ({ unit_id }: Partial<Params>) => unit_id;
  state: State = {};

  /** The home's count holds for the first look: whoever comes back has rated one. */
  private first = true;

  protected onFocus(): void {
    const knownToBeNone = this.first && this.params.intRatingIssueCount === 0;
    this.first = false;
    if (knownToBeNone) this.setState({ arrayIssues: [] });
    else void this.load(this.params.refreshing);
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  private load = (anew = true) => {
    const isNews = this.asks();
    const show = (arrayIssues: State['arrayIssues']) => isNews() && this.setState({ arrayIssues });
    return loadUnitIssues(this.params.unit_id ?? Global.UNIT_ID, { screen: this, anew, only: awaitsRating, show });
  };

  private displayContent() {
    const { arrayIssues } = this.state;
    if (arrayIssues === 'failed') return <NotLoaded text="The issues couldn't be loaded." onRetry={this.load} />;
    return (
      <>
        <AppText kind="small" colour={colours.inkSoft} style={styles.count}>
          {'Showing issue(s) : '}
          <AppText kind="small" bold>
            {arrayIssues ? arrayIssues.length : '-'}
          </AppText>
        </AppText>
        <IssueSections
          groups={arrayIssues && (arrayIssues.length ? [{ key: '', data: arrayIssues }] : [])}
          colourOf={colourByStatus}
          look={look}
          onIssue={(data) => this.open('IssueDetailsScreen', { data, backPage: 'RateIssuesList' })}
          renderAction={(data) => (
            <Button kind="plain" icon="star" title="Rate" onPress={() => this.open('SubmitRateIssueScreen', { data })} />
          )}
          onRefresh={() => this.load()}
          empty={'There is no issue to rate\nat this moment.'}
        />
      </>
    );
  }

  render() {
    const { unit_name, project_name } = this.params;
    return (
      <Page title="Issue To Rate" left="back" onLeft={this.back} loading={this.state.bln_Loading}>
        {hasSeveralUnits() ? (
          <ListHead>
            <UnitLine what="issues" project={project_name} unit={unit_name} />
          </ListHead>
        ) : null}
        {this.displayContent()}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  count: { padding: space.l, paddingBottom: space.m },
});
