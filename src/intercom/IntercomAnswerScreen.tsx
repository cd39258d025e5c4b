import { Global } from '@/core/Global';
import type { PushPayload } from '@/core/records';
import { fateOf } from '@/core/server/call';
import type { Policy } from '@/core/server/policies';
import { urgentRequest } from './urgentRequest';
import type { CallSessionGrant } from '@/platform/CallAudio';
import { CallScreen } from './CallScreen';
import { given } from './replies';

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

  protected onMount(): void {
    super.onMount();
    void this.requestAnswerCall();
  }

  /**
   * Tells the server, which then lets this phone join. On a bad line it is told again and again: the caller waits.
   * A call that has ended meanwhile isn't joined.
   */
  private async requestAnswerCall(rules?: Partial<Policy>): Promise<void> {
    const { project_id = '', drawing_plan_id = '', session_id = '' } = this.details;
    const answer = urgentRequest(Global.INTERCOM_ANSWERCALL, { project_id, drawing_plan_id, session_id });
    const outcome = await this.connect<CallSessionGrant>({ ...answer, rules });
    const again = () => {
      if (!this.ended) void this.requestAnswerCall({ network: 'silent', statusCode: 'silent' });
    };
    if (!outcome.ok && outcome.why !== 'expired' && fateOf(outcome) === 'unanswered') this.after(2000, again);
    const grant = outcome.ok && given(outcome.data);
    if (!grant || this.ended) return;
    this.details = { ...this.details, session_id: grant.session_id };
    this.setState({ grant });
  }
}
