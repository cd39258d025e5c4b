import React from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Global, isLumo } from '@/core/Global';
import { isSmallPhone, radius, space, textScale } from '@/kit';
import { PicturePages } from '@/kit/PicturePages';
import { openWebAddress } from '@/core/helpers/webAddress';
import { viewImage } from '@/core/phone/phone';
import { PlaceholderPicture } from '@/images/Placeholders';
import type { Home, BannerRecord } from './homeState';

interface BannerProps {
  home: Home;
  /** They turn by themselves. */
  moves: boolean;
  covered?: number;
}

/** The default brand has its banners above everything else: as high as lets "Add Issue" show, below three reminders. */
function useHeightLeft(): number {
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  const underneath = (isSmallPhone ? 452 : 500) + 72 * (textScale() - 1);
  return Math.max(96, height - top - 52 - underneath - bottom);
}

export function BannerCarousel({ home, moves, covered = 0 }: BannerProps) {
  const { width } = useWindowDimensions();
  const { aryBanner, blnNoUnits } = home.state;
  const left = useHeightLeft();
  const height = isLumo() ? Math.min(400, width * 0.78) : blnNoUnits ? 254 : Math.min(254, left + covered);
  // Nothing turns away from somebody who stands on it with the keyboard.
  const [focused, setFocused] = React.useState(false);
  if (!aryBanner.length) return <PlaceholderPicture style={[{ height }, isLumo() && styles.round]} />;
  const lead = (index: number) => aryBanner[index] && leadOf(home, aryBanner[index]);
  return (
    <View onFocus={() => setFocused(true)} onBlur={() => setFocused(false)}>
      <PicturePages
        key={aryBanner.length}
        name="Banner"
        pictures={aryBanner.map(({ photo }) => photo ?? '')}
        turns={moves && !focused}
        dots
        covered={covered}
        leads={(index) => !!lead(index)}
        onPress={(index) => lead(index)?.()}
        style={{ height }}
        pageStyle={isLumo() && styles.round}
      />
    </View>
  );
}

/** What a tap on a banner opens; a banner without a picture may lead somewhere, too. */
function leadOf(home: Home, { type, page, photo, link }: BannerRecord): (() => void) | undefined {
  const signedIn = Global.LOGINDETECTED;
  if (type === 'Web Link') return link ? () => openWebAddress(link) : undefined;
  if (type !== 'Image') return undefined;
  if (page === 'Service List') return () => (signedIn ? home.open('ProfileScreen', { page: 1 }) : home.open('LoginScreen'));
  if (page === 'Sign up' && !signedIn) return () => home.open('SignUpScreen');
  return photo && (!page || page === 'Sign up') ? () => viewImage(photo) : undefined;
}

const styles = StyleSheet.create({
  round: { marginHorizontal: space.l, borderRadius: radius.sheet },
});
