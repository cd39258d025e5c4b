import { EarlyLook } from '../EarlyLook';

test('an early answer serves one press, as long as it is fresh, and is asked for once', async () => {
  jest.useFakeTimers();
  let asked = 0;
  const look = () => Promise.resolve(++asked === 5 ? undefined : asked);
  const early = new EarlyLook({ answerSoon: (answer) => answer }, look, 10_000);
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
  // The fifth fails.
  early.begin();
  await Promise.resolve();
  early.begin();
  expect(await early.take()).toBe(6);
});
