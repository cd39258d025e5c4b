import { fireEvent, render, screen } from '@testing-library/react-native';
import { Touchable } from '../Touchable';

test('a double tap means what was there at the first tap, not what has come up under the finger since', () => {
  jest.useFakeTimers();
  const pressed: string[] = [];
  const names = ['Book', 'Next', 'Menu'];
  render(
    <>
      {names.map((name) => (
        <Touchable key={name} label={name} onPress={() => pressed.push(name)} />
      ))}
    </>,
  );
  const tap = (name: string, pageX: number, timestamp?: number) =>
    fireEvent.press(screen.getByLabelText(name), { nativeEvent: { pageX, pageY: 600, timestamp } });
  tap('Book', 100);
  tap('Book', 104);
  tap('Next', 102);
  tap('Menu', 300);
  jest.advanceTimersByTime(400);
  tap('Next', 302);
  expect(pressed.splice(0)).toEqual(['Book', 'Book', 'Menu', 'Next']);

  // The app was busy when the second tap came, and learns of it late.
  tap('Book', 100, 5000);
  jest.advanceTimersByTime(900);
  tap('Next', 102, 5200);
  expect(pressed).toEqual(['Book']);
});
