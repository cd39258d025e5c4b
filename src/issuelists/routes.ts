import { Placeholder } from '@/core/Placeholder';
import { IssueListScreen } from './IssueListScreen';
import { IssuesScreen } from './IssuesScreen';

export const routes = {
  IssueListScreen: () => IssueListScreen,
  IssuesScreen: () => IssuesScreen,
  DefectListScreen: () => Placeholder,
  ThirdPartyScreen: () => Placeholder,
  ThirdPartyDetailsScreen: () => Placeholder,
  ThirdPartyTutorialScreen: () => Placeholder,
  SyncProjectScreen: () => Placeholder,
  SyncScreen: () => Placeholder,
  SyncPendingActionScreen: () => Placeholder,
};
