import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { DialogHost } from '../DialogHost';
import { pickDate, pickDateAndTime } from '../pickDate';

const press = async (name: string | RegExp, role: 'button' | 'radio' = 'button') => {
  fireEvent.press(screen.getByRole(role, { name }));
  await act(async () => undefined);
};

test('a day of another month and a time on it are picked', async () => {
  render(<DialogHost />);
  const from = new Date(2025, 0, 30, 15);
  let picked: Promise<Date | undefined> | undefined;
  act(() => void (picked = pickDateAndTime({ title: 'Start', from, chosen: from })));
  expect(screen.getByRole('button', { name: 'Wed, 29 January 2025' })).toBeDisabled();
  await press('Next month');
  await press('Fri, 28 February 2025');
  await press('9', 'radio');
  await press('07', 'radio');
  await press('Confirm');
  await expect(picked).resolves.toEqual(new Date(2025, 1, 28, 21, 7));

  act(() => void (picked = pickDate({ title: 'Start', from, chosen: from })));
  await press('Thu, 30 January 2025');
  await expect(picked).resolves.toEqual(new Date(2025, 0, 30));
});
