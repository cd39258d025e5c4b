import { Global } from '@/core/Global';
import { asList, sameId, type Id } from '@/core/records';
import { policies } from '@/core/server/policies';
import { FormScreen, type LoadedForm } from './FormScreen';
import type { EformField, EformSubmissionRecord } from './records';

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
  /** The forms of this kind that had been handed in before. */
  private earlier?: Promise<Id[] | undefined>;

  protected source = {
    path: Global.EFORM_DETAILS,
    fields: this.form,
    read: ({ eformConfig }: Reply): LoadedForm | undefined =>
      eformConfig && { ...eformConfig, fields: eformConfig.configuration },
  };
  protected target = { path: Global.EFORM_SUBMIT, fields: this.form };

  protected override onMount(): void {
    super.onMount();
    this.earlier = this.findSubmitted();
  }

  private async findSubmitted(overlay?: 'show'): Promise<Id[] | undefined> {
    const outcome = await this.call<EformSubmissionRecord[]>({
      path: Global.EFORM_SUBMITIONLISTV2,
      fields: { project_id: Global.PROJECT_ID, drawing_plan_id: this.unit, page_number: 1 },
      os: false,
      information: false,
      policy: overlay ? policies.unlogged : policies.background,
      overlay,
    });
    if (!outcome.ok) return undefined;
    return asList(outcome.data)
      .filter(({ eform_config_id }) => sameId(eform_config_id, this.form_id))
      .map(({ id }) => id);
  }

  /** One more of them than before is the one whose answer was lost. */
  protected override async hasArrived(): Promise<boolean | undefined> {
    const [earlier, now] = [await this.earlier, await this.findSubmitted('show')];
    return now && !!earlier && now.some((id) => !earlier.some((each) => sameId(each, id)));
  }
}
