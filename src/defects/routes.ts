import { UnusedScreen } from '@/kit/UnusedScreen';
import { AddIssueScreen } from './AddIssueScreen';
import { IssueDetailsScreen } from './IssueDetailsScreen';
import { PlanScreen } from './PlanScreen';
import { RateIssueListScreen } from './RateIssueListScreen';
import { SubmitRateIssueScreen } from './SubmitRateIssueScreen';
import { VoidIssueScreen } from './VoidIssueScreen';

export const routes = {
  PlanScreen: () => PlanScreen,
  AddIssueScreen: () => AddIssueScreen,
  IssueDetailsScreen: () => IssueDetailsScreen,
  VoidIssueScreen: () => VoidIssueScreen,
  HistoryScreen: () => UnusedScreen,
  AddInfoScreen: () => UnusedScreen,
  RateIssueListScreen: () => RateIssueListScreen,
  SubmitRateIssueScreen: () => SubmitRateIssueScreen,
};
