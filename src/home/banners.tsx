import React from 'react';
import { StyleSheet, useWindowDimensions } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { PicturePages, radius, space } from '@/kit';
import { openWebAddress } from '@/core/helpers/webAddress';
import { viewImage } from '@/core/phone/phone';
import { PlaceholderPicture } from '@/images/Placeholders';
import type { Home, BannerRecord } from './state';

interface BannerProps {
  home: Home;
  /** Nobody sees pages turn on a screen behind another. */
  inFront: boolean;
  covered?: number;
}

export function BannerCarousel({ home, inFront, covered = 0 }: BannerProps) {
  const { width, height: high } = useWindowDimensions();
  // The default brand has its banners above everything else: they leave room for it.
  const height = isLumo() ? Math.min(400, width * 0.78) : Math.min(254, width * 0.5, high * 0.2) + covered;
  const { aryBanner } = home.state;
  if (!aryBanner.length) return <PlaceholderPicture style={[{ height }, isLumo() && styles.round]} />;
  return (
    <PicturePages
      key={aryBanner.length}
      name="Banner"
      pictures={aryBanner.map(({ photo }) => photo ?? '')}
      turns={inFront}
      dots
      covered={covered}
      onPress={(index) => aryBanner[index] && clickBanner(home, aryBanner[index])}
      style={{ height }}
      pageStyle={isLumo() && styles.round}
    />
  );
}

function clickBanner(home: Home, { type, page, photo, link }: BannerRecord): void {
  if (type === 'Web Link') return openWebAddress(link);
  if (type !== 'Image') return;
  const signedIn = Global.LOGINDETECTED;
  if (page === 'Service List') {
    if (signedIn) home.open('ProfileScreen', { page: 1 });
    else home.open('LoginScreen');
  } else if (page === 'Sign up' && !signedIn) home.open('SignUpScreen');
  else if (!page || page === 'Sign up') viewImage(photo);
}

const styles = StyleSheet.create({
  round: { marginHorizontal: space.l, borderRadius: radius.sheet },
});
