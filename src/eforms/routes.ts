import { Placeholder } from '@/core/Placeholder';

export const routes = {
  EformMainScreen: () => Placeholder,
  EformSelectForm: () => Placeholder,
  EformDetails: () => Placeholder,
  EformSubmissionDetails: () => Placeholder,
};
