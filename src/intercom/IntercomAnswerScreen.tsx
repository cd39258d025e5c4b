import { Global } from '@/core/Global';
import type { PushPayload } from '@/core/records';
import { fateOf } from '@/core/server/call';
import type { Policy } from '@/core/server/policies';
import { given } from '@/core/withoutNulls';
import { urgentRequest } from './urgentRequest';
import type { CallSessionGrant } from '@/platform/CallAudio';
import { CallScreen } from './CallScreen';
import { goesOn } from './incomingCalls';

interface Params {
  /** The message of the call. */
  item: PushPayload;
}

/** A call that was answered on the phone's call screen. */
export class IntercomAnswerScreen extends CallScreen<Params> {
  static sameFor = ({ item }: Params) => item?.uuid ?? item?.session_id;
  protected readonly title = 'Intercom Answer';
  protected readonly isSystemCall = true;
  protected details: PushPayload = this.params.item ?? {};

  /** Answers that are on their way. */
  private waiting = 0;
  /** One of them may have arrived, though no reply says so. */
  private mayHaveArrived = false;

  protected onMount(): void {
    super.onMount();
    // It may have ended while this screen was being opened.
    if (goesOn(this.details)) void this.requestAnswerCall();
    else this.close();
  }

  /**
   * Tells the server, which then lets this phone join. On a bad line it is told again and again: the caller waits.
   * A call that has ended meanwhile isn't joined.
   */
  private async requestAnswerCall(rules?: Partial<Policy>): Promise<void> {
    const { project_id = '', drawing_plan_id = '', session_id = '' } = this.details;
    const answer = urgentRequest(Global.INTERCOM_ANSWERCALL, { project_id, drawing_plan_id, session_id });
    const again = () => {
      if (this.ended || this.state.grant || this.waiting > 1) return;
      void this.requestAnswerCall({ network: 'silent', statusCode: 'silent', refusal: 'silent' });
    };
    this.waiting += 1;
    const cancel = this.after(5000, again);
    const outcome = await this.connect<CallSessionGrant>({ ...answer, rules });
    cancel();
    this.waiting -= 1;
    const fate = fateOf(outcome);
    if (!outcome.ok && fate === 'unanswered') this.after(2000, again);
    if (fate !== 'refused') this.mayHaveArrived = true;
    // Somebody else of the home has answered, or the call is over: nothing here ends theirs.
    if (!this.waiting && !this.mayHaveArrived && !this.ended) return this.giveUp();
    const grant = outcome.ok && given(outcome.data);
    if (!grant || this.ended || this.state.grant) return;
    this.details = { ...this.details, session_id: grant.session_id };
    this.setState({ grant });
  }
}
