import { act, fireEvent, render, screen } from '@testing-library/react-native';
import React from 'react';
import { PushBanner } from '../PushBanner';

test('a later message takes the place of an earlier one and gets its full time', () => {
  jest.useFakeTimers();
  const press = jest.fn();
  const banner = React.createRef<PushBanner>();
  render(<PushBanner ref={banner} onPress={press} />);
  const wait = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

  act(() => banner.current!.show('First', '', { type: 'redo', plan_id: '1' }));
  wait(4000);
  act(() => banner.current!.show('Second', '', { type: 'redo', plan_id: '2' }));
  wait(5500);
  fireEvent.press(screen.getByText('Second'));
  expect(press).toHaveBeenCalledWith({ type: 'redo', plan_id: '2' });
  wait(1000);
  expect(screen.queryByText('Second')).toBeNull();

  act(() => banner.current!.show('Guard House', '', { type: 'intercom' }));
  expect(screen.queryByText('Guard House')).toBeNull();
});
