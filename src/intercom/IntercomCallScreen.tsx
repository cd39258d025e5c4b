import { Global } from '@/core/Global';
import type { Policy } from '@/core/server/policies';
import { urgentRequest } from './urgentRequest';
import type { CallSessionGrant } from '@/platform/CallAudio';
import { CallScreen } from './CallScreen';
import type { IntercomGroupRecord } from './callGroup';

interface Params {
  item: IntercomGroupRecord;
  calling: CallSessionGrant;
}

/** A call to the management. */
export class IntercomCallScreen extends CallScreen<Params> {
  static sameFor = ({ calling }: Params) => calling?.session_id;
  protected readonly title = 'Intercom Call';
  protected details = {
    caller_name: this.params.item?.name,
    session_id: this.params.calling?.session_id,
    project_id: String(Global.PROJECT_ID),
  };
  state = { grant: this.params.calling };

  protected onMount(): void {
    super.onMount();
    void this.requestMakeCall();
  }

  /** Lets the management's phones ring. */
  private async requestMakeCall(rules?: Partial<Policy>): Promise<void> {
    const { project_id, session_id = '' } = this.details;
    const parties = { caller_type: 'unit', caller_unit: Global.UNIT_ID, receiver_type: 'management', receiver_unit: '0' };
    const call = urgentRequest(Global.INTERCOM_MAKECALL, { project_id, session_id, ...parties });
    const outcome = await this.connect({ ...call, rules });
    const again = () => {
      if (!this.ended) void this.requestMakeCall({ network: 'silent', statusCode: 'silent' });
    };
    if (!outcome.ok && outcome.why === 'network') this.after(2000, again);
  }
}
