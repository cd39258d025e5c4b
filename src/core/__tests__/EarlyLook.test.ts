import { EarlyLook } from '../EarlyLook';

test('an early answer serves one press, as long as it is fresh, and is asked for once', async () => {
  jest.useFakeTimers();
  let asked = 0;
  const early = new EarlyLook({ firstAnswer: ([answer]) => answer! }, () => Promise.resolve(++asked), 10_000);
  expect(await early.take()).toBeUndefined();
  early.begin();
  early.begin();
  expect(await early.take()).toBe(1);
  expect(await early.take()).toBeUndefined();
  early.begin();
  jest.advanceTimersByTime(10_000);
  expect(await early.take()).toBeUndefined();
  early.begin();
  jest.advanceTimersByTime(10_000);
  early.begin();
  expect(await early.take()).toBe(4);
});
