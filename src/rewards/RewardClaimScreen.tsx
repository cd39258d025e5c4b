import { StyleSheet, View } from 'react-native';
import { showToast } from '@/kit/dialogs/Toast';
import { AppText, Button, Card, colours, Heading, HtmlText, QrCard, radius, RedeemedBanner, space } from '@/kit';
import { asList, type RewardRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { BrandMark } from '@/images/Logo';
import { trimText } from '@/core/helpers/text';
import { copyText } from '@/platform/clipboard';
import { CoverPage } from './CoverPage';
import { participantOf, type RewardParticipant } from './keptVoucher';
import { decypt } from './decryptVoucherCode';

interface Params {
  rewards: RewardRecord;
}

interface State extends ScreenState {
  participant?: RewardParticipant;
  /** The code of the voucher; empty when there is none that can be read. */
  strDecryptCode: string;
}

/** The voucher at the end of a challenge: its code, and how it is used. */
export class RewardClaimScreen extends Screen<Params, State> {
  static sameFor = ({ rewards }: Partial<Params>) => rewards?.id;

  protected pageName = 'Claim Reward';
  state: State = this.present();

  protected onFocus(): void {
    this.setState(this.present());
  }

  private get rewards(): RewardRecord {
    return this.params.rewards ?? { id: '' };
  }

  private present(): State {
    const participant = participantOf(this.rewards.id);
    return { participant, strDecryptCode: (participant?.code && decypt(participant.code)) || '' };
  }

  private copyClipBoard = async () => {
    await copyText(this.state.strDecryptCode);
    showToast('Copied!');
  };

  render() {
    const { cover, reward_detail } = this.rewards;
    return (
      <CoverPage title="Claim Reward" cover={cover} onBack={this.back}>
        <View style={styles.page}>
          <View style={styles.reward}>
            <AppText centred colour={colours.inkSoft}>
              Here is your reward!
            </AppText>
            <AppText kind="title" centred selectable>
              {this.state.participant?.reward?.reward_item}
            </AppText>
            {this.renderCode()}
          </View>
          <Heading>Reward Details</Heading>
          <HtmlText html={reward_detail} />
          <Heading>How to Use</Heading>
          {this.displayHowToUse()}
        </View>
      </CoverPage>
    );
  }

  private renderCode() {
    const { participant, strDecryptCode } = this.state;
    const asText = asList(this.rewards.reward_task).find(({ reward_type }) => reward_type === 'claim')?.task_url === 'code';
    if (!strDecryptCode) {
      const isGone = participant && !participant.code;
      return (
        <View style={styles.box}>
          <AppText centred>
            {isGone
              ? 'Sorry, the reward has already been fully claimed.'
              : 'Your voucher code can’t be read. Please claim it once more, or ask the management office.'}
          </AppText>
        </View>
      );
    }
    if (asText)
      return (
        <>
          <View style={styles.box}>
            <AppText kind="title" centred selectable>
              {strDecryptCode}
            </AppText>
          </View>
          <Button icon="copy" title="Copy & Redeem" onPress={this.copyClipBoard} />
        </>
      );
    const QrData = { id: this.rewards.id, type: 'reward', code: strDecryptCode };
    return (
      <View style={styles.code}>
        <QrCard code={JSON.stringify(QrData)} size={200} />
        {isRedeemed(participant) ? (
          <View style={styles.redeemed}>
            <RedeemedBanner />
          </View>
        ) : null}
      </View>
    );
  }

  private displayHowToUse() {
    const { how_to_claim } = this.rewards;
    const steps = Object.keys(how_to_claim ?? {}).map((_, index) => how_to_claim?.[index + 1] ?? '');
    return (
      <Card>
        {steps.map((html, index) => (
          <View key={index} style={styles.step}>
            <BrandMark size={28} />
            <View style={styles.text}>
              <AppText bold>{`Step ${index + 1}`}</AppText>
              <HtmlText html={html} />
            </View>
          </View>
        ))}
      </Card>
    );
  }
}

const isRedeemed = ({ claimed_at }: RewardParticipant = {}): boolean =>
  !['', '0000-00-00 00:00:00'].includes(trimText(claimed_at));

const styles = StyleSheet.create({
  page: { padding: space.l, gap: space.m },
  reward: { alignItems: 'center', gap: space.m, marginBottom: space.m },
  box: { padding: space.l, borderRadius: radius.m, backgroundColor: colours.ground },
  code: { alignSelf: 'stretch', alignItems: 'center' },
  redeemed: { position: 'absolute', top: -space.s, left: 0, right: 0, alignItems: 'center' },
  step: { flexDirection: 'row', gap: space.m, paddingVertical: space.xs },
  text: { flex: 1 },
});
