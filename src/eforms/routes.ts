import { EformDetails } from './EformDetails';
import { EformMainScreen } from './EformMainScreen';
import { EformSelectForm } from './EformSelectForm';
import { EformSubmissionDetails } from './EformSubmissionDetails';

export const routes = {
  EformMainScreen: () => EformMainScreen,
  EformSelectForm: () => EformSelectForm,
  EformDetails: () => EformDetails,
  EformSubmissionDetails: () => EformSubmissionDetails,
};
