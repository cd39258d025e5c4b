import { Global } from '@/core/Global';
import { AppText, Button, ButtonRow, colours, Page } from '@/kit';
import { asList, type RewardRecord } from '@/core/records';
import { ownDetails } from '@/core/session/ownDetails';
import { Celebration } from './Celebration';
import type { Registration } from './claimVoucher';
import { keptDetails, sentAge } from './keptGuestDetails';
import { PhoneCodeScreen, type CodeState } from './PhoneCodeScreen';
import { storeStep } from './challengeProgress';
import { keepParticipants } from './keptVoucher';
import { decypt } from './decryptVoucherCode';

interface Params {
  rewardsDetails: RewardRecord;
}

interface State extends CodeState {
  /** The registration is done: what the server said to that, and the voucher's code. */
  done?: { message: string; code: string };
}

/** Registers who answered a survey for its reward, once the phone number is confirmed. */
export class RewardsOTPScreen extends PhoneCodeScreen<Params, State> {
  protected pageName = 'EVENTOTP';
  state: State = { strOTPCode: '', sentAt: Date.now() };
  private details = keptDetails();
  protected phone = this.details.strPhone;
  protected length = 6;

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'EVENTOTP';
    if (this.phone && this.params.rewardsDetails) void this.requestCode();
  }

  protected close = (): void => this.open('RewardsMainScreen');
  private clickClose = () => void this.askToLeave('Cancel action?');

  protected async onConfirmed(): Promise<void> {
    const reward = this.params.rewardsDetails;
    if (!reward) return;
    const { strName, strEmail, strPhone, strRace, strOccupation, strAge } = this.details;
    const outcome = await this.call<Registration>({
      path: Global.REWARDSREGISTER,
      token: false,
      endsSession: true,
      os: false,
      information: false,
      fields: {
        survey_id: '',
        user_id: ownDetails().id,
        reward_id: reward.id,
        name: strName,
        email: strEmail,
        phone: strPhone,
        race: strRace,
        occupation: strOccupation,
        age_group: sentAge(strAge),
      },
      rules: { versions: 'always', refusal: 'alert and log' },
      report: 'fields',
      overlay: 'show',
    });
    if (!outcome.ok) return;
    const { message, data, reward_participant } = outcome.data ?? {};
    const [participant] = asList(message ? data : reward_participant);
    if (participant) keepParticipants(reward.id, [participant]);
    storeStep(reward.id, 3);
    const code = message && participant?.code ? decypt(participant.code) : undefined;
    this.setState({ done: { message: message ?? '', code: code ?? '' } });
  }

  private finish = () => this.open('RewardsMainScreen', { data: this.params.rewardsDetails });
  private closeDone = () => this.setState({ done: undefined });

  render() {
    const { done, bln_Loading } = this.state;
    return (
      <Page
        title="Survey"
        left="close"
        onLeft={this.clickClose}
        loading={bln_Loading}
        scroll
        footer={
          <ButtonRow>
            <Button kind="secondary" title="Previous" onPress={this.clickClose} />
            <Button kind={this.isComplete ? 'primary' : 'muted'} title="Submit" onPress={this.clickCheckOTPCode} />
          </ButtonRow>
        }
        layers={done ? this.viewDoneAlert(done) : null}
      >
        {this.renderCode('number-pad')}
      </Page>
    );
  }

  private viewDoneAlert({ message, code }: NonNullable<State['done']>) {
    return (
      <Celebration title="Challenge Done !" onOK={this.finish} onClose={this.finish} onBack={this.closeDone}>
        <AppText centred colour={colours.inkSoft}>
          {message || 'You have successfully completed our challenge. Claim final reward via "Claim Now" button.'}
        </AppText>
        {code ? (
          <AppText kind="heading" centred selectable>
            {code}
          </AppText>
        ) : null}
      </Celebration>
    );
  }
}
