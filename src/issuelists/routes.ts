import { Placeholder } from '@/core/Placeholder';
import { IssueListScreen } from './IssueListScreen';

export const routes = {
  IssueListScreen: () => IssueListScreen,
  DefectListScreen: () => Placeholder,
  ThirdPartyScreen: () => Placeholder,
  ThirdPartyDetailsScreen: () => Placeholder,
  ThirdPartyTutorialScreen: () => Placeholder,
  SyncProjectScreen: () => Placeholder,
  SyncScreen: () => Placeholder,
  SyncPendingActionScreen: () => Placeholder,
};
