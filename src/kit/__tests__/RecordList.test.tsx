import { act, fireEvent, render, screen } from '@testing-library/react-native';
import React from 'react';
import { FlatList, RefreshControl, ScrollView } from 'react-native';
import { Global } from '@/core/Global';
import { AppText } from '../AppText';
import { listAfter, RecordList, type Loaded } from '../RecordList';

const mockListeners = new Set<(online: boolean) => void>();
jest.mock('@/platform/reachability', () => ({
  onReachability(listener: (online: boolean) => void) {
    mockListeners.add(listener);
    return () => mockListeners.delete(listener);
  },
}));
/** The line is lost, and comes back. */
const lineReturns = () => [false, true].forEach((online) => act(() => mockListeners.forEach((tell) => tell(online))));

beforeEach(() => {
  Global.INTERNET = true;
  // The list measures itself a moment later.
  jest.useFakeTimers();
});

type Props = Partial<React.ComponentProps<typeof RecordList<{ id: number }>>>;

const list = (records: Loaded<{ id: number }>, props?: Props) => (
  <RecordList records={records} renderItem={({ id }) => <AppText>{`Row ${id}`}</AppText>} empty="None yet" {...props} />
);

/** Work that ends when the test says so. */
function steered() {
  let end = (): void => undefined;
  const work = jest.fn(() => new Promise<void>((resolve) => (end = resolve)));
  return { work, end: () => act(async () => end()) };
}

test('what is not known never looks like an empty list; it is asked for again by a press, or once the connection is back', async () => {
  const { work, end } = steered();
  render(list(undefined, { onRefresh: work }));
  expect(screen.getByLabelText('Loading')).toBeTruthy();

  screen.rerender(list('failed', { onRefresh: work }));
  expect(screen.queryByText('None yet')).toBeNull();
  fireEvent.press(screen.getByText('Try again'));
  fireEvent.press(screen.getByText('Try again'));
  expect(work).toHaveBeenCalledTimes(1);
  await end();
  lineReturns();
  expect(work).toHaveBeenCalledTimes(2);
  await end();

  screen.rerender(list([], { onRefresh: work }));
  expect(screen.getByText('None yet')).toBeTruthy();
  expect(screen.queryByText('All items displayed.')).toBeNull();
  screen.rerender(list([{ id: 1 }], { onRefresh: work }));
  expect(screen.getByText('Row 1')).toBeTruthy();
  expect(screen.getByText('All items displayed.')).toBeTruthy();
});

test('after an answer without records a list stays; the first one tells whether there are none or nobody knows', () => {
  const [came, refused, lost] = [{ ok: true }, { ok: false, why: 'refused' }, { ok: false, why: 'network' }];
  expect(listAfter(came, [2], [1])).toEqual([2]);
  for (const answer of [came, refused, lost]) expect(listAfter(answer, undefined, [1])).toEqual([1]);
  for (const before of [undefined, 'failed'] as const) {
    expect(listAfter(lost, undefined, before)).toBe('failed');
    for (const answer of [came, refused]) expect(listAfter(answer, undefined, before)).toEqual([]);
  }
});

test('headings stay at the upper edge, and what stands over them all scrolls away', () => {
  const groupsOf = (data: { id: number }[]) => [{ title: 'Today', data }];
  render(list([{ id: 1 }], { groupsOf, head: <AppText>Head</AppText> }));
  expect(screen.UNSAFE_getByType(ScrollView).props.stickyHeaderIndices).toEqual([1]);
});

test('a pull loads only with a connection, and the wheel turns until it has', async () => {
  const { work, end } = steered();
  render(list([{ id: 1 }], { onRefresh: work }));
  const control = () => screen.UNSAFE_getByType(RefreshControl).props;
  Global.INTERNET = false;
  act(() => void control().onRefresh?.());
  expect(work).not.toHaveBeenCalled();
  Global.INTERNET = true;
  act(() => void control().onRefresh?.());
  expect(control().refreshing).toBe(true);
  await end();
  expect(control().refreshing).toBe(false);
});

test('the end of a page asks for the next one, once; so do records that leave room', async () => {
  const { work, end } = steered();
  const rows = (count: number) => Array.from({ length: count }, (_, id) => ({ id }));
  const measure = (height: number) => {
    const flatList = screen.UNSAFE_getByType(FlatList);
    fireEvent(flatList, 'contentSizeChange', 390, height);
    fireEvent(flatList, 'layout', { nativeEvent: { layout: { height: 600 } } });
  };
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.UNSAFE_getByType(FlatList), {
      nativeEvent: { contentOffset: { y }, contentSize: { height: 900 }, layoutMeasurement: { height: 600 } },
    });
  render(list(rows(3), { onEnd: work }));
  measure(450);
  expect(work).toHaveBeenCalledTimes(1);
  await end();
  screen.rerender(list(rows(6), { onEnd: work }));
  measure(900);
  scrollTo(100);
  expect(work).toHaveBeenCalledTimes(1);
  scrollTo(299);
  scrollTo(300);
  expect(work).toHaveBeenCalledTimes(2);
  await end();
  // It brought nothing: only who comes back to the end asks again.
  scrollTo(299);
  expect(work).toHaveBeenCalledTimes(2);
  scrollTo(100);
  scrollTo(300);
  expect(work).toHaveBeenCalledTimes(3);
  await end();
  lineReturns();
  expect(work).toHaveBeenCalledTimes(4);
});
