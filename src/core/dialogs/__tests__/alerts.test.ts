import { alertDialog, askYesNo, closeDialog, currentDialog } from '../alerts';

test('what informs is told once while it waits; questions are all asked', () => {
  const yes = jest.fn();
  alertDialog('Error 500', 'No answer');
  alertDialog('Error 500', 'No answer');
  askYesNo({ message: 'Go on?', yes });
  askYesNo({ message: 'Go on?', yes });
  const shown: string[] = [];
  for (let dialog = currentDialog(); dialog?.kind === 'alert'; dialog = currentDialog()) {
    shown.push(dialog.message);
    closeDialog(dialog.key);
  }
  expect(shown).toEqual(['No answer', 'Go on?', 'Go on?']);
  alertDialog('Error 500', 'No answer');
  expect(currentDialog()).toMatchObject({ message: 'No answer' });
});
