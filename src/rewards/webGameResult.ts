import type { RewardTask } from '@/core/records';

/** How a web game ended, as its last page tells it; nothing while it is played. */
export function gameResult(address: string, { task_score }: RewardTask): 'passed' | 'failed' | undefined {
  if (!address.endsWith('end-page')) return undefined;
  const [, query = ''] = address.split('?');
  const [, text = ''] =
    query
      .split('&')
      .map((piece) => piece.split('='))
      .find(([name]) => name === 'score') ?? [];
  return parseInt(text, 10) >= Number(task_score ?? 0) ? 'passed' : 'failed';
}
