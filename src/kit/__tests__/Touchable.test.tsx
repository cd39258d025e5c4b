import { NavigationContext } from '@react-navigation/native';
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
  jest.advanceTimersByTime(600);
  tap('Next', 302);
  expect(pressed.splice(0)).toEqual(['Book', 'Book', 'Menu', 'Next']);

  // The app was busy when the second tap came, and learns of it late.
  tap('Book', 100, 5000);
  jest.advanceTimersByTime(900);
  tap('Next', 102, 5450);
  expect(pressed).toEqual(['Book']);
});

test('whoever taps on until the next page is there presses nothing on it', () => {
  const pressed: string[] = [];
  const page = (isFocused: () => boolean) => ({ isFocused }) as React.ContextType<typeof NavigationContext>;
  render(
    <>
      <NavigationContext.Provider value={page(() => !pressed.length)}>
        <Touchable label="Inbox" onPress={() => pressed.push('Inbox')} />
      </NavigationContext.Provider>
      <NavigationContext.Provider value={page(() => !!pressed.length)}>
        <Touchable label="Delete" onPress={() => pressed.push('Delete')} />
      </NavigationContext.Provider>
    </>,
  );
  const tap = (name: string, timestamp: number) =>
    fireEvent.press(screen.getByLabelText(name), { nativeEvent: { pageX: 100, pageY: 600, timestamp } });
  tap('Inbox', 9000);
  tap('Inbox', 9200);
  tap('Delete', 9400);
  expect(pressed).toEqual(['Inbox']);
  tap('Delete', 9800);
  expect(pressed).toEqual(['Inbox', 'Delete']);
});
