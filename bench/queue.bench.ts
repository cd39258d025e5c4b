import type { Global } from '../src/core/Global';
import type * as Queue from '../src/outbox/queue';
import type * as QueuedIssues from '../src/outbox/queuedInLists';
import type { IssueRecord } from '../src/core/records';
import { byTurns, type Figure } from './figures';
import { inNode } from './inNode';
import type { QueuedIssueData } from '../src/outbox/queue';

const loadQueue = (): typeof Queue & typeof QueuedIssues & { Global: typeof Global } =>
  inNode(() => ({
    ...(require('../src/core/Global') as { Global: typeof Global }),
    ...(require('../src/outbox/queue') as typeof Queue),
    ...(require('../src/outbox/queuedInLists') as typeof QueuedIssues),
  }));

const issue = (id: number): IssueRecord => ({
  id,
  reference: `A-${id}`,
  status_external: 'Lodged',
  created_at: '05/03/2024',
  location_name: 'Kitchen',
  category: 'Doors',
  type: 'Frame',
  issue: 'Scratched',
  remarks: 'Beside the handle, on the inner side',
  first: [{ id: id * 3, image: `https://example.com/photos/${id}.jpg`, thumb_image: `https://example.com/thumbs/${id}.jpg` }],
});

const queued = (plan_id: number): QueuedIssueData => ({
  plan_id,
  location_id: 31,
  issue_setting_id: 5,
  position_x: '100',
  position_y: '200',
  comment: 'Beside the handle, on the inner side',
  os: 'AND',
  action: 'Add_Issue',
  ref_code: '',
  category_display: 'Doors',
  created_by: { id: 1, name: 'An owner', email: 'owner@example.com' },
});

/** 500 queued rows, half of them edits, laid over 5,000 issues: from the database to the list that shows. */
export async function measure(): Promise<Figure[]> {
  const queue = loadQueue();
  // The queue shows each user only their own.
  queue.Global.USER_ID = 1;
  for (let row = 0; row < 250; row++) {
    await queue.addIssue_Offline({ ...queued(7), ref_code: `12_${row}` }, true, ['file:///photos/1.jpg', 'file:///photos/2.jpg']);
    const photos = { image_remove: [], image_add: [], image_full: ['file:///photos/3.jpg'] };
    await queue.editIssue_Offline('', row * 20 + 1, queued(7), true, [photos]);
  }
  const text = JSON.stringify(Array.from({ length: 5000 }, (_, id) => issue(id)));
  let issues: IssueRecord[] = [];
  const parse = () => {
    const start = performance.now();
    issues = JSON.parse(text) as IssueRecord[];
    return performance.now() - start;
  };
  const merge = async () => {
    const start = performance.now();
    const merged = await queue.checkOfflineData(issues, 7);
    const time = performance.now() - start;
    if (merged.length !== 5250) throw new Error('The queue was not merged');
    return time;
  };
  parse();
  const times = await byTurns(20, merge, parse);
  return [
    {
      name: 'Merging 500 queued rows',
      ratio: times[0] / times[1],
      meaning: 'times as long as reading the 5,000 issues',
      aim: 'under 50 ms',
      times,
    },
  ];
}
