import { Image, StyleSheet, type DimensionValue } from 'react-native';
import alien from './assets_game/images/alien.png';
import bomb from './assets_game/images/bomb.png';
import orbitScramble from './assets_game/images/orbitScramble.png';
import spaceBG_2 from './assets_game/images/spaceBG_2.jpg';
import time from './assets_game/images/time.png';

/** What is seen of the tap game: what is tapped, its title, and the sky behind it. */

const pictures = { alien, bomb, time };
export type PictureName = keyof typeof pictures;

/** An alien, a rocket or a clock. The text beside it says what it is. */
export const GamePicture = ({ name, size }: { name: PictureName; size: DimensionValue }) => (
  <Image aria-hidden source={pictures[name]} style={{ width: size, height: size }} />
);

export const GameTitle = () => (
  <Image accessible accessibilityRole="image" accessibilityLabel="Orbit Scramble" source={orbitScramble} style={styles.title} />
);

export const Sky = () => <Image aria-hidden source={spaceBG_2} resizeMode="cover" style={styles.sky} />;

const styles = StyleSheet.create({
  title: { width: 300, height: 140 },
  sky: { ...StyleSheet.absoluteFill, width: '100%', height: '100%' },
});
