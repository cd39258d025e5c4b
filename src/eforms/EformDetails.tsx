import { Global } from '@/core/Global';
import type { Id } from '@/core/records';
import { SubmitEformScreen, type LoadedForm } from './SubmitEformScreen';
import type { Answers } from './answers';
import type { EformField } from './records';

interface Params {
  /** The form to fill in. */
  eform_config_id: Id;
  form_id: Id;
}

interface Reply {
  eformConfig?: { name?: string; description?: string; configuration?: EformField[] };
}

/** A new form. */
export class EformDetails extends SubmitEformScreen<Params> {
  static sameFor = ({ eform_config_id }: Partial<Params>) => eform_config_id;

  protected pageName = 'eForm Details';
  private form_id = this.params.eform_config_id ?? '';
  private form = () => ({ eform_config_id: this.form_id });

  protected source = {
    path: Global.EFORM_DETAILS,
    fields: this.form,
    read: ({ eformConfig }: Reply): LoadedForm | undefined =>
      eformConfig && { ...eformConfig, fields: eformConfig.configuration },
  };
  protected target = { path: Global.EFORM_SUBMIT, fields: this.form };

  protected submit = (entry: Answers): Promise<boolean> => this.sendEntry({ entry, send: () => this.requestSubmitForm(entry) });
}
