import { NavigationContext } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { Touchable } from '../Touchable';

test('a double tap means what was there at the first tap, not what has come up under the finger since', () => {
  jest.useFakeTimers();
  const pressed: string[] = [];
  /** It takes its time to draw. */
  const Picture = () => {
    jest.setSystemTime(Date.now() + 400);
    return null;
  };
  const page = (...names: string[]) => (
    <>
      {names.map((name) => (
        <Touchable key={name} label={name} onPress={() => pressed.push(name)} />
      ))}
      <Picture />
    </>
  );
  const { rerender } = render(page('Book', 'Next', 'Menu'));
  const tap = (name: string, pageX: number, timestamp?: number) =>
    fireEvent.press(screen.getByLabelText(name), { nativeEvent: { pageX, pageY: 600, timestamp } });
  tap('Book', 100);
  tap('Book', 104);
  tap('Next', 102);
  tap('Menu', 300);
  // Whoever knows what comes is that quick.
  jest.advanceTimersByTime(360);
  tap('Next', 302);
  expect(pressed.splice(0)).toEqual(['Book', 'Book', 'Menu', 'Next']);

  // The app was busy when the second tap came, and learns of it late.
  tap('Book', 100, 5000);
  jest.advanceTimersByTime(900);
  tap('Next', 102, 5200);
  expect(pressed.splice(0)).toEqual(['Book']);

  // On a slow phone the list comes up just before the second tap, or the third.
  tap('Book', 100, 6000);
  jest.advanceTimersByTime(300);
  rerender(page('Wall', 'Floor'));
  jest.advanceTimersByTime(500);
  tap('Wall', 102, 6800);
  tap('Wall', 102, 7000);
  // After a second it is a tap of its own.
  jest.advanceTimersByTime(1000);
  rerender(page('Crack', 'Stain'));
  tap('Crack', 102, 8050);
  expect(pressed).toEqual(['Book', 'Wall', 'Crack']);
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
