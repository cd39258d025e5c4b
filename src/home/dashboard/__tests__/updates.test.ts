import { newsOf, pictureOf } from '../issueUpdates';

test.each([
  ['Close Internal', ' is Closed'],
  ['W.I.P', ' has changed status to WIP'],
  ['Rejected', ' has changed status to Rejected fixed issue'],
  ['VIOD', ' is Void'],
  ['Unheard of', undefined],
])('an update of status %s reads "%s"', (status_external, sentence) => {
  const news = newsOf({ id: 1, status_external });
  expect(news && `${news.phrase}${news.status}${news.rest ?? ''}`).toBe(sentence);
});

test('an update shows its own picture, else the first that its issue has', () => {
  const [before, after] = [[{ image: 'before.jpg' }], [{ image: 'after.jpg' }]];
  expect(pictureOf({ id: 1, image: 'own.jpg', first: before })).toBe('own.jpg');
  expect(pictureOf({ id: 1, image: '', first: before, last: after })).toBe('before.jpg');
  expect(pictureOf({ id: 1, image: undefined, first: [], last: after })).toBe('after.jpg');
});
