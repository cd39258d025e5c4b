import { expect, test } from './app';

test.use({ brand: 'lumo' });

test('terms that didn’t load say so, and load again', async ({ phone, server }) => {
  await phone.startAtHome();
  phone.open('RewardsTNCScreen', { url: `${server.origin}/media/rewards/terms.html` });
  await phone.shows('Terms & Conditions');
  const tell = (event: string) =>
    phone.gesture('web page', event, () => ({ nativeEvent: { url: server.origin, loading: true, description: 'Offline' } }));
  await tell('onError');
  await phone.press('Try again');
  await tell('onLoadStart');
  await expect.poll(() => !!phone.find("This page couldn't be loaded.")).toBe(false);
});
