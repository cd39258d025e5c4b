import { Global } from '@/core/Global';
import { asList, sameId, type Id } from '@/core/records';
import { SubmitEformScreen, type LoadedForm } from './SubmitEformScreen';
import { initializeFormState, sameAnswers, type Answers } from './answers';
import type { EformAnswer, EformField } from './records';
import { requestAllSubmissions, sendingForm } from './requestSubmissions';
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

  /** What was amended waits for the management again. Somebody else of the unit may have amended it in another way. */
  protected hasArrived = async (sent: Answers): Promise<boolean | undefined> => {
    const submissions = await requestAllSubmissions(this, this.unit, sendingForm);
    const record = submissions?.find(({ id }) => sameId(id, this.params.eform_submission_id));
    if (!submissions || !record) return submissions && false;
    if (isAmendable(record.current_category_status, record.form_locked)) return false;
    const form = await this.fetchForm(sendingForm);
    return form && sameAnswers(sent, initializeFormState(asList(form.fields), form.saved));
  };
}
