import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { showDate } from '@/core/helpers/dates';
import { AppText, Card, colours, listAfter, Page, Picture, radius, RecordList, space, Touchable, type Loaded } from '@/kit';
import { asList, type RewardRecord, type RewardsData } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeRecord } from '@/core/storage/store';
import { newestBy } from '@/core/helpers/groups';

interface State extends ScreenState {
  strRewardsList?: Loaded<RewardRecord>;
}

/** All challenges of the developer and of the chosen project, the latest first. */
export class RewardsListScreen extends Screen<object, State> {
  protected pageName = 'Rewards List';
  state: State = {};

  protected onMount(): void {
    void this.requestRewardsList();
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  private requestRewardsList = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await this.call<RewardsData>({
      path: Global.REWARDSLIST,
      token: false,
      os: 'IMEI',
      fields: { client_id: Global.CLIENT_ID, project_id: Global.PROJECT_ID },
      rules: { userNotFound: 'alert' },
      report: { os: Global.IMEI },
    });
    const { rewards, project_rewards } = (outcome.ok && outcome.data) || {};
    const all = [...asList(rewards), ...asList(project_rewards)];
    const newest = outcome.ok && outcome.data ? newestBy(all, ({ start_date }) => start_date) : undefined;
    // Where all have ended, the server refuses the list.
    const shown = !outcome.ok && outcome.why === 'refused' ? [] : newest;
    if (shown && !isNews()) return;
    if (newest) storeRecord('REWARDS', newest);
    this.setState(({ strRewardsList }) => ({ strRewardsList: listAfter(outcome, shown, strRewardsList) }));
  };

  private renderItemRewards = (data: RewardRecord) => (
    <Touchable hasText onPress={() => this.open('RewardsMainScreen', { data, loading: true })}>
      <Card style={styles.card}>
        <Picture decorative source={data.cover ?? ''} placeholder="picture" style={styles.picture} />
        <View style={styles.texts}>
          <AppText bold numberOfLines={3}>
            {data.description}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {`Ends on ${showDate(data.end_date, 'DD MMM YYYY')}`}
          </AppText>
        </View>
      </Card>
    </Touchable>
  );

  render() {
    return (
      <Page title="LUMO Rewards" left="back" onLeft={() => this.goBack()}>
        <RecordList
          records={this.state.strRewardsList}
          renderItem={this.renderItemRewards}
          empty={'There is no LUMO rewards\nat this moment.'}
          emptyIcon="reward"
          onRefresh={this.requestRewardsList}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.s },
  picture: { width: 116, height: 96, borderRadius: radius.s },
  texts: { flex: 1, gap: space.xs },
});
