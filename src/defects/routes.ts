import { Placeholder } from '@/core/Placeholder';

export const routes = {
  PlanScreen: () => Placeholder,
  AddIssueScreen: () => Placeholder,
  IssueDetailsScreen: () => Placeholder,
  VoidIssueScreen: () => Placeholder,
  HistoryScreen: () => Placeholder,
  AddInfoScreen: () => Placeholder,
  IssuesScreen: () => Placeholder,
  RateIssueListScreen: () => Placeholder,
  SubmitRateIssueScreen: () => Placeholder,
};
