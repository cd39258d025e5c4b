import type { Id, IssueRecord } from '@/core/records';
import { draftName, type EnteredIssue } from '@/outbox/draftStore';
import { photosIn } from '@/outbox/issuePhotos';
import { choicesOf, nothingChosen } from './categoryChoices';

/** How the form begins: empty, or as the issue is that is edited. */
export const enteredAtStart = (plan_id?: Id, issue?: IssueRecord): EnteredIssue => ({
  ...(issue ? choicesOf(issue) : nothingChosen),
  strComment: issue?.remarks ?? '',
  arrayImage: photosIn(issue?.first),
  arrayImage_RemoveID: [],
  draft: draftName(plan_id, issue),
  begun: Date.now(),
});
