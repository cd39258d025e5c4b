import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import {
  AppText,
  Button,
  Card,
  colours,
  filterLoaded,
  LabelValue,
  listAfter,
  ListHead,
  Page,
  RecordList,
  SearchField,
  space,
  StatusPill,
  Touchable,
  type Loaded,
} from '@/kit';
import { asList } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { EformSubmissionRecord } from './records';
import { loading } from './requestRules';
import { statusCategory } from './submissionStatus';

interface Params {
  /** A form was handed in: what shows is out of date. */
  refreshing: boolean;
}

interface State extends ScreenState {
  searchQuery: string;
  /** The pages of the server's list that were loaded so far. */
  pages?: Loaded<EformSubmissionRecord[]>;
}

/** The forms that were handed in for the chosen unit, and the way to a new one. */
export class EformMainScreen extends Screen<Params, State> {
  protected pageName = 'eForm';
  state: State = { searchQuery: '' };

  /** A form may have been handed in since: it shows where the server puts it. */
  protected onFocus(): void {
    const isKnown = !this.takeParam('refreshing') && this.pages.flat().length > 0;
    this.setState(
      ({ pages }) => ({ pages: isKnown ? pages : undefined }),
      () => void this.reload(),
    );
  }

  private get pages(): EformSubmissionRecord[][] {
    return asList(this.state.pages);
  }

  private reload = () => Promise.all((this.pages.length ? this.pages : [[]]).map((_, index) => this.requestSubmitionList(index)));

  private requestSubmitionList = async (index: number): Promise<void> => {
    const isNews = this.asks(`page ${index}`);
    const outcome = await this.call<EformSubmissionRecord[]>({
      path: Global.EFORM_SUBMITIONLISTV2,
      lists: 'Data',
      fields: { project_id: Global.PROJECT_ID, drawing_plan_id: Global.UNIT_ID, page_number: index + 1 },
      ...loading,
    });
    const page = outcome.ok && outcome.data ? asList(outcome.data) : undefined;
    if (page && !isNews()) return;
    this.setState(({ pages }) => {
      if (!page) return { pages: listAfter(outcome, undefined, pages) };
      const known = asList(pages);
      // Only the next one joins them. What lies behind the last page is no page: it is asked for again.
      const joins = index < known.length || (index === known.length && (page.length > 0 || !index));
      return { pages: joins ? Object.assign([...known], { [index]: page }) : pages };
    });
  };

  /** Each once, although what was handed in meanwhile moves others to the next page. */
  private get arraySubmittionForm(): Loaded<EformSubmissionRecord> {
    const { pages } = this.state;
    if (!Array.isArray(pages)) return pages;
    return [...new Map(pages.flat().map((record) => [String(record.id), record])).values()];
  }

  private renderItem = (record: EformSubmissionRecord) => {
    const { id, eform_config_id, form_number, eform_name, current_status, current_category_status, form_locked } = record;
    const open = () =>
      this.open('EformSubmissionDetails', {
        eform_submission_id: id,
        eform_config_id,
        form_lock: form_locked,
        current_category_status,
      });
    return (
      <Touchable hasText onPress={open}>
        <Card>
          <View style={styles.head}>
            <AppText kind="label" colour={colours.inkSoft} style={styles.number}>{`#${form_number ?? ''}`}</AppText>
            <StatusPill status={current_status} colour={statusCategory(current_category_status).colour} />
          </View>
          <AppText kind="heading">{eform_name || 'No Title'}</AppText>
          <View style={styles.line} />
          <LabelValue label="Submitted On" value={record.applied_at} />
          <LabelValue label="Submitted By" value={record.applied_by} />
        </Card>
      </Touchable>
    );
  };

  protected override onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  render() {
    const { searchQuery } = this.state;
    const matches = searchFor(searchQuery);
    const all = this.arraySubmittionForm;
    const shown = filterLoaded(all, ({ eform_name, eform_description, form_number }) =>
      matches(eform_name, eform_description, String(form_number ?? '')),
    );
    return (
      <Page
        title="eForm"
        left="back"
        onLeft={this.back}
        footer={<Button title="Select Form" icon="add" onPress={() => this.open('EformSelectForm', {})} />}
      >
        <ListHead>
          <SearchField
            placeholder="Search Form..."
            value={searchQuery}
            onChange={(text) => this.setState({ searchQuery: text })}
          />
        </ListHead>
        <RecordList
          records={shown}
          renderItem={this.renderItem}
          empty={all?.length ? undefined : 'There is no Submitted eForm\nat this moment.'}
          emptyIcon="form"
          onRefresh={this.reload}
          onEnd={() => this.requestSubmitionList(this.pages.length)}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  number: { flexGrow: 1 },
  line: { height: 1, backgroundColor: colours.line },
});
