import { DefectListScreen } from './DefectListScreen';
import { SyncPendingActionScreen } from './hub/SyncPendingActionScreen';
import { SyncProjectScreen } from './hub/SyncProjectScreen';
import { SyncScreen } from './hub/SyncScreen';
import { IssueListScreen } from './IssueListScreen';
import { IssuesScreen } from './IssuesScreen';
import { ThirdPartyDetailsScreen } from './links/ThirdPartyDetailsScreen';
import { ThirdPartyScreen } from './links/ThirdPartyScreen';
import { ThirdPartyTutorialScreen } from './links/ThirdPartyTutorialScreen';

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
