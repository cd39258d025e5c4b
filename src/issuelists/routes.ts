import { DefectListScreen } from './DefectListScreen';
import { SyncPendingActionScreen } from './sync/SyncPendingActionScreen';
import { SyncProjectScreen } from './sync/SyncProjectScreen';
import { SyncScreen } from './sync/SyncScreen';
import { IssueListScreen } from './IssueListScreen';
import { IssuesScreen } from './IssuesScreen';
import { ThirdPartyDetailsScreen } from './thirdPartyLinks/ThirdPartyDetailsScreen';
import { ThirdPartyScreen } from './thirdPartyLinks/ThirdPartyScreen';
import { ThirdPartyTutorialScreen } from './thirdPartyLinks/ThirdPartyTutorialScreen';

export const routes = {
  IssueListScreen: () => IssueListScreen,
  IssuesScreen: () => IssuesScreen,
  DefectListScreen: () => DefectListScreen,
  ThirdPartyScreen: () => ThirdPartyScreen,
  ThirdPartyDetailsScreen: () => ThirdPartyDetailsScreen,
  ThirdPartyTutorialScreen: () => ThirdPartyTutorialScreen,
  SyncProjectScreen: () => SyncProjectScreen,
  SyncScreen: () => SyncScreen,
  SyncPendingActionScreen: () => SyncPendingActionScreen,
};
