import { StyleSheet, View } from 'react-native';
import { showDate } from '@/core/helpers/dates';
import { AppText, Button, colours, Icon, space, Touchable } from '@/kit';
import { asList, type RewardRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { Celebration } from './Celebration';
import { requestRewards } from './claimVoucher';
import { CoverPage } from './CoverPage';
import { acceptChallenge, forgetOthers, isAccepted, passStep, stepOf, storeStep } from './challengeProgress';
import { TaskList } from './TaskList';

interface Params {
  data: RewardRecord;
  loading: boolean;
}

interface State extends ScreenState {
  data: RewardRecord;
  blnAccepted: boolean;
  /** The number of the step that is due. */
  intStep: number;
  blnAlert: boolean;
}

/** One challenge: the user accepts it, goes through its steps and claims the voucher. */
export class RewardsMainScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data?.id;

  protected pageName = 'Rewards Details';
  state: State = { ...this.present(), blnAlert: false };

  /** A step that was done on another screen has left its mark. */
  protected onFocus(): void {
    this.setState(this.present());
  }

  private present() {
    const data = this.params.data ?? { id: '' };
    forgetOthers(data.id);
    return { data, blnAccepted: isAccepted(data.id), intStep: stepOf(data.id) };
  }

  private clickTerms = () => {
    const { data } = this.state;
    this.open('RewardsTNCScreen', { rewards: data, url: data.tnc_path ?? '' });
  };

  private clickAcceptChallenge = () => this.setState({ blnAlert: true });
  private closeAlert = () => this.setState({ blnAlert: false });

  private accept = () => {
    acceptChallenge(this.state.data.id);
    this.setState({ blnAlert: false, blnAccepted: true });
    void this.handleButtonPress();
  };

  private clickClaim = () =>
    this.oneAtATime(async () => {
      await requestRewards(this, this.state.data);
    });

  /** Begins the step that is due. */
  private handleButtonPress = () =>
    this.oneAtATime(async () => {
      const { data, intStep } = this.state;
      const tasks = asList(data.reward_task);
      const task = tasks[intStep - 1];
      if (!task) return;
      const params = { rewardsDetails: task, reward_id: data.id, current_step: intStep };
      switch (task.reward_type) {
        case 'code':
          return this.open('QrCodeScannerScreen', params);
        case 'survey_url':
        case 'web_game':
          return this.open('RewardsWebviewScreen', params);
        case 'embedded_game':
          if (task.task_url === 'orbit_scramblers') return this.open('GameScreen', params);
          return this.alertDialog('Game Unavailable', 'This game isn’t supported on this app version. Please update to play.');
        case 'claim':
          if (!(await requestRewards(this, data))) return;
      }
      // The last step stays, so that the voucher can be reached again.
      if (intStep < tasks.length) passStep(data.id, intStep);
      else storeStep(data.id, intStep);
      this.setState({ intStep: stepOf(data.id) });
    });

  render() {
    const { data, blnAccepted, intStep, blnAlert, bln_Loading } = this.state;
    return (
      <CoverPage
        title={data.title}
        cover={data.cover}
        onBack={this.back}
        loading={bln_Loading}
        footer={blnAccepted ? null : <Button title="Accept this challenge" onPress={this.clickAcceptChallenge} />}
        layers={blnAlert ? this.viewAcceptAlert() : null}
      >
        <View style={styles.texts}>
          <AppText kind="title" accessibilityRole="header">
            {data.title}
          </AppText>
          <AppText colour={colours.inkSoft}>{data.description}</AppText>
        </View>
        <Touchable hasText onPress={this.clickTerms} style={styles.terms}>
          <View>
            <AppText kind="heading">How to participate ?</AppText>
            <AppText colour={colours.inkSoft}>{'Terms & conditions'}</AppText>
          </View>
          <Icon name="right" size={20} colour={colours.inkSoft} />
        </Touchable>
        <TaskList
          tasks={data.reward_task}
          current={blnAccepted ? intStep : undefined}
          onProceed={this.handleButtonPress}
          onClaim={this.clickClaim}
        />
      </CoverPage>
    );
  }

  private viewAcceptAlert() {
    const end = showDate(this.state.data.end_date, 'DD MMM YYYY');
    return (
      <Celebration title="Challenge Accepted !" onOK={this.accept} onClose={this.closeAlert}>
        {end ? (
          <AppText centred colour={colours.inkSoft}>
            {'Be sure to complete challenge by\n'}
            <AppText bold>{end}</AppText>
          </AppText>
        ) : null}
      </Celebration>
    );
  }
}

const styles = StyleSheet.create({
  texts: { padding: space.l, gap: space.s },
  terms: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: space.l,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: colours.line,
  },
});
