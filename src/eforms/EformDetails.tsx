import { Global } from '@/core/Global';
import { sameWords } from '@/core/helpers/text';
import { cameSince, idsOf, sameId, type Id } from '@/core/records';
import { ownDetails } from '@/core/session/ownDetails';
import { SubmitEformScreen, type LoadedForm } from './SubmitEformScreen';
import type { EformField } from './records';
import { requestAllSubmissions, sendingForm, silently } from './requestSubmissions';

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
  /** What had been handed in before: among what comes later a form is found whose answer was lost. */
  private earlier = this.loadEarlier();

  protected source = {
    path: Global.EFORM_DETAILS,
    fields: this.form,
    read: ({ eformConfig }: Reply): LoadedForm | undefined =>
      eformConfig && { ...eformConfig, fields: eformConfig.configuration },
  };
  protected target = { path: Global.EFORM_SUBMIT, fields: this.form };

  private loadEarlier(overlay?: 'show') {
    return requestAllSubmissions(this, this.unit, { ...silently, overlay });
  }

  protected override async findKnown(): Promise<void> {
    const earlier = (await this.earlier) ?? (await this.loadEarlier('show'));
    this.known = earlier && idsOf(earlier);
  }

  /** Others of the unit hand in the same forms. */
  protected hasArrived = async (_sent: object, known: Id[]): Promise<boolean | undefined> => {
    const submissions = await requestAllSubmissions(this, this.unit, sendingForm);
    if (!submissions) return undefined;
    this.earlier = Promise.resolve(submissions);
    this.known = idsOf(submissions);
    const { name } = ownDetails();
    return cameSince(known, submissions).some(
      ({ eform_config_id, applied_by = name }) => sameId(eform_config_id, this.form_id) && sameWords(applied_by, name),
    );
  };
}
