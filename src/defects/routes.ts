import { Placeholder } from '@/core/Placeholder';
import { PlanScreen } from './PlanScreen';

export const routes = {
  PlanScreen: () => PlanScreen,
  AddIssueScreen: () => Placeholder,
  IssueDetailsScreen: () => Placeholder,
  VoidIssueScreen: () => Placeholder,
  HistoryScreen: () => Placeholder,
  AddInfoScreen: () => Placeholder,
  IssuesScreen: () => Placeholder,
  RateIssueListScreen: () => Placeholder,
  SubmitRateIssueScreen: () => Placeholder,
};
