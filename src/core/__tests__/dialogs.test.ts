import { appDialogs, closeDialog, currentDialog, dialogsOf, dropDialogs, Left } from '../dialogs';
import { pressAlert } from '@/testing/alerts';

const { alertDialog, askYesNo, tell } = appDialogs;

test('what informs is told once while it waits; questions are all asked, and whoever asked goes on with the answer', async () => {
  const told = ['No answer', 'No answer', 'No answerrequestIssues'].map((news, at) =>
    tell(at ? 'Alert' : '2027-01-01 20:31:46', news),
  );
  const answers = [askYesNo({ message: 'Go on?' }), askYesNo({ message: 'Go on?' })];
  await pressAlert('OK');
  await Promise.all(told);
  await pressAlert('YES');
  await pressAlert('NO');
  expect(await Promise.all(answers)).toEqual([true, false]);
  expect(currentDialog()).toBeUndefined();

  alertDialog('Error 500', 'No answer');
  const again = currentDialog();
  expect(again).toMatchObject({ message: 'No answer' });
  closeDialog(again!.key);
});

test('the dialogs of a screen wait until it is in front, and go with it without an answer', async () => {
  let front = false;
  const screen = { gone: false, isInFront: () => front, refocus: () => undefined };
  const [asked, told] = [dialogsOf(screen).askYesNo({ message: 'Delete it?' }), tell('Alert', 'A poor line')];
  expect(currentDialog()).toMatchObject({ message: 'A poor line' });
  await pressAlert('OK');
  await told;
  expect(currentDialog()).toBeUndefined();
  front = true;
  expect(currentDialog()).toMatchObject({ message: 'Delete it?' });
  dropDialogs(screen);
  await expect(asked).rejects.toBeInstanceOf(Left);
  expect(currentDialog()).toBeUndefined();
  screen.gone = true;
  await expect(dialogsOf(screen).tell('Done')).rejects.toBeInstanceOf(Left);
  expect(currentDialog()).toBeUndefined();
});

test('an alert lies over a list that is open, which comes back after it', async () => {
  const picked = appDialogs.pickFrom('Block', undefined, [{ value: 'A', label: 'Block A' }]);
  alertDialog('Alert', 'A poor line');
  await pressAlert('OK');
  const list = currentDialog();
  if (list?.kind !== 'list') throw new Error('The list is gone');
  closeDialog(list.key, () => list.choose('A'));
  expect(await picked).toBe('A');
});
