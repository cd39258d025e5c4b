import { Placeholder } from '@/core/Placeholder';
import { IssueListScreen } from './IssueListScreen';
import { IssuesScreen } from './IssuesScreen';
import { ThirdPartyDetailsScreen } from './links/ThirdPartyDetailsScreen';
import { ThirdPartyScreen } from './links/ThirdPartyScreen';
import { ThirdPartyTutorialScreen } from './links/ThirdPartyTutorialScreen';

export const routes = {
  IssueListScreen: () => IssueListScreen,
  IssuesScreen: () => IssuesScreen,
  DefectListScreen: () => Placeholder,
  ThirdPartyScreen: () => ThirdPartyScreen,
  ThirdPartyDetailsScreen: () => ThirdPartyDetailsScreen,
  ThirdPartyTutorialScreen: () => ThirdPartyTutorialScreen,
  SyncProjectScreen: () => Placeholder,
  SyncScreen: () => Placeholder,
  SyncPendingActionScreen: () => Placeholder,
};
