import type { HomeScreen } from './HomeScreen';

export function BannerCarousel(_props: { screen: HomeScreen }) {
  return null;
}

/** What's New, rewards and promotions: second brand only. */
export function ContentStrips(_props: { screen: HomeScreen }) {
  return null;
}
