import { Global } from '@/core/Global';
import { asList, cameSince, idsOf, sameId, type Id } from '@/core/records';
import type { Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import type { Answers } from './answers';
import { FormScreen, type LoadedForm } from './FormScreen';
import type { EformField, EformSubmissionRecord } from './records';
import { requestSubmitionList } from './requests';

interface Params {
  /** The form to fill in. */
  eform_config_id: Id;
  form_id: Id;
}

interface Reply {
  eformConfig?: { name?: string; description?: string; configuration?: EformField[] };
}

/** A new form. */
export class EformDetails extends FormScreen<Params> {
  protected pageName = 'eForm Details';
  private form_id = this.params.eform_config_id ?? '';
  private form = () => ({ eform_config_id: this.form_id });
  /** What had been handed in before. */
  private earlier?: EformSubmissionRecord[];

  protected source = {
    path: Global.EFORM_DETAILS,
    fields: this.form,
    read: ({ eformConfig }: Reply): LoadedForm | undefined =>
      eformConfig && { ...eformConfig, fields: eformConfig.configuration },
  };
  protected target = { path: Global.EFORM_SUBMIT, fields: this.form };

  protected override onMount(): void {
    super.onMount();
    void this.loadEarlier();
  }

  private async loadEarlier(overlay?: 'show'): Promise<void> {
    const silently = { os: false, information: false, policy: policies.background, overlay } as const;
    const outcome = await requestSubmitionList(this, this.unit, 1, silently);
    if (outcome.ok) this.earlier = asList(outcome.data);
  }

  /** Who doesn't know the earlier ones can't tell afterwards whether the form has arrived. */
  protected override async send(formState: Answers): Promise<Outcome<unknown>> {
    if (!this.earlier) await this.loadEarlier('show');
    return super.send(formState);
  }

  /** One more form of this kind than before is the one whose answer was lost. It counts once. */
  protected isAmong(submissions: EformSubmissionRecord[]): boolean {
    const { earlier = submissions, form_id } = this;
    this.earlier = submissions;
    return cameSince(idsOf(earlier), submissions).some(({ eform_config_id }) => sameId(eform_config_id, form_id));
  }
}
