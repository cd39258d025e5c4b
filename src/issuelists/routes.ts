import { Placeholder } from '@/core/Placeholder';

export const routes = {
  IssueListScreen: () => Placeholder,
  DefectListScreen: () => Placeholder,
  ThirdPartyScreen: () => Placeholder,
  ThirdPartyDetailsScreen: () => Placeholder,
  ThirdPartyTutorialScreen: () => Placeholder,
  SyncProjectScreen: () => Placeholder,
  SyncScreen: () => Placeholder,
  SyncPendingActionScreen: () => Placeholder,
};
