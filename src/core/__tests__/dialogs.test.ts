import { alertDialog, askYesNo, closeDialog, currentDialog, tell } from '../dialogs';
import { pressAlert } from '@/testing/alerts';

test('what informs is told once while it waits; questions are all asked, and whoever asked goes on with the answer', async () => {
  const told = [tell('Error 500', 'No answer'), tell('Error 500', 'No answer')];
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
