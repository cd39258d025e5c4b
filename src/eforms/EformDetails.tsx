import { Global } from '@/core/Global';
import { asList, sameId, type Id } from '@/core/records';
import { policies } from '@/core/server/policies';
import { FormScreen, type LoadedForm } from './FormScreen';
import type { EformField, EformSubmissionRecord } from './records';
import { requestSubmitionList } from './requests';

interface Params {
  /** The form to fill in. */
  eform_config_id: Id;
  form_id: Id;
}

interface Reply {
  eformConfig?: { name?: string | null; description?: string | null; configuration?: EformField[] | null };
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
    void requestSubmitionList(this, this.unit, 1, { os: false, information: false, policy: policies.background }).then(
      (outcome) => (this.earlier = outcome.ok ? asList(outcome.data) : undefined),
    );
  }

  /** One more form of this kind than before is the one whose answer was lost. */
  protected isAmong(submissions: EformSubmissionRecord[]): boolean {
    const { earlier, form_id } = this;
    const isNew = ({ id }: EformSubmissionRecord) => !!earlier && !earlier.some((each) => sameId(each.id, id));
    return submissions.some((record) => sameId(record.eform_config_id, form_id) && isNew(record));
  }
}
