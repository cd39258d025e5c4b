import { Global } from '@/core/Global';
import { asList, type Id } from '@/core/records';
import { SubmitEformScreen, type LoadedForm } from './SubmitEformScreen';
import type { Answers } from './answers';
import type { EformAnswer, EformField } from './records';
import { isAmendable } from './submissionStatus';

interface Params {
  eform_submission_id: Id;
  eform_config_id: Id;
  form_lock?: Id;
  current_category_status?: string;
}

interface Reply {
  eform_submission?: {
    eform_name?: string;
    eform_description?: string;
    eform_config?: EformField[];
    details?: EformAnswer[];
  };
}

/** A form that was handed in, with its answers. They can be changed while its status asks for it. */
export class EformSubmissionDetails extends SubmitEformScreen<Params> {
  static sameFor = ({ eform_submission_id }: Partial<Params>) => eform_submission_id;

  protected pageName = 'eForm Submission Details';

  private ids = () => {
    const { eform_submission_id = '', eform_config_id = '' } = this.params;
    return { eform_submission_id, eform_config_id };
  };

  protected source = {
    path: Global.EFORM_SUBMITIONDETAILS,
    fields: this.ids,
    read: ({ eform_submission: form }: Reply): LoadedForm | undefined =>
      form && {
        name: form.eform_name,
        description: form.eform_description,
        fields: form.eform_config,
        saved: asList(form.details),
      },
  };
  protected target = { path: Global.EFORM_UPDATE, fields: this.ids };

  protected override get submission() {
    const { current_category_status: category, form_lock } = this.params;
    return { category, amendable: isAmendable(category, form_lock) };
  }

  protected async submit(answers: Answers): Promise<boolean> {
    return (await this.requestSubmitForm(answers)).ok;
  }
}
