import { Global } from '@/core/Global';
import type { PushPayload } from '@/core/records';
import { urgentCall } from '@/core/server/urgent';
import type { CallSessionGrant } from '@/platform/CallAudio';
import { CallScreen } from './CallScreen';
import { given } from './records';

interface Params {
  /** The message of the call. */
  item: PushPayload;
}

/** A call that was answered on the phone's call screen. */
export class IntercomAnswerScreen extends CallScreen<Params> {
  protected readonly title = 'Intercom Answer';
  protected details: PushPayload = this.params.item ?? {};

  protected onMount(): void {
    super.onMount();
    void this.requestAnswerCall();
  }

  /** Tells the server, which then lets this phone join. A call that has ended meanwhile isn't joined. */
  private async requestAnswerCall(): Promise<void> {
    const { project_id = '', drawing_plan_id = '', session_id = '' } = this.details;
    const outcome = await this.call<CallSessionGrant>(
      urgentCall(Global.INTERCOM_ANSWERCALL, { project_id, drawing_plan_id, session_id }),
    );
    const grant = outcome.ok && given(outcome.data);
    if (!grant || this.ended) return;
    this.details = { ...this.details, session_id: grant.session_id };
    this.setState({ grant });
  }
}
