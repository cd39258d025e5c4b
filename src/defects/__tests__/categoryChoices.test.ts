import type { MatrixCategory } from '@/core/records';
import {
  categoryItems,
  choicesAt,
  categoryChanges,
  issueChanges,
  typeChanges,
  issueItems,
  nothingChosen,
  typeItems,
} from '../categoryChoices';

const issue = (id: number) => ({ issue_id: id, issue_name: `Issue ${id}` });
const tree: MatrixCategory[] = [
  {
    cat_id: 1,
    cat_name: 'Wall',
    type: [
      { type_id: 11, type_name: 'Paint', issue: [issue(111), issue(112)] },
      { type_id: 12, type_name: 'Plaster', issue: [issue(121)] },
    ],
  },
  { cat_id: '2', cat_name: 'Door', type: [{ type_id: 21, type_name: 'Hinge', issue: [issue(211)] }] },
  { cat_id: 3, cat_name: '' },
  { cat_id: 4, cat_name: 'Odd' },
];

const ids = ({ strCategory, strType, strIssue }: typeof nothingChosen) => [strCategory, strType, strIssue];
const names = (of: typeof nothingChosen) => [of.strCategoryDisplay, of.strTypeDisplay, of.strIssueDisplay];

test('each choice fills the next list and clears what was below it', () => {
  expect(categoryItems(tree).map(({ value }) => value)).toEqual(['1', '2', '4']);
  let chosen = categoryChanges(tree, nothingChosen, '1');
  expect([ids(chosen), typeItems(tree, chosen).length]).toEqual([['1', '', ''], 2]);
  chosen = issueChanges(tree, typeChanges(tree, chosen, '11'), '112');
  expect([ids(chosen), names(chosen)]).toEqual([
    ['1', '11', '112'],
    ['Wall', 'Paint', 'Issue 112'],
  ]);
  // The same choice again changes nothing.
  expect(typeChanges(tree, categoryChanges(tree, chosen, '1'), '11')).toEqual(chosen);
  expect(ids(typeChanges(tree, chosen, '12'))).toEqual(['1', '12', '']);
  expect(categoryChanges(tree, chosen, '')).toEqual(nothingChosen);
  // A single type is chosen too, a single issue never.
  const door = categoryChanges(tree, chosen, '2');
  expect([ids(door), issueItems(tree, door).length]).toEqual([['2', '21', ''], 1]);
  expect([typeItems(tree, categoryChanges(tree, chosen, '4')), issueItems([], chosen)]).toEqual([[], []]);
});

test('another location keeps the choices that it offers too', () => {
  const chosen = issueChanges(tree, typeChanges(tree, categoryChanges(tree, nothingChosen, '1'), '11'), '112');
  const without = (id: string): MatrixCategory[] => JSON.parse(JSON.stringify(tree).replace(`_id":${id},`, '_id":999,'));
  expect(choicesAt(tree, { ...nothingChosen, strCategory: '1', strType: '11', strIssue: '112' })).toEqual(chosen);
  expect(ids(choicesAt(without('112'), chosen))).toEqual(['1', '11', '']);
  expect(ids(choicesAt(without('11'), chosen))).toEqual(['1', '', '']);
  expect(ids(choicesAt(without('1'), chosen))).toEqual(['', '', '']);
});
