import React from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { css } from 'react-native-reanimated';
import { radius, space, Touchable } from '@/kit';
import { cellCount, type GameState } from './gameRules';
import { GamePicture, type PictureName } from './pictures';

const names: Record<PictureName, string> = { alien: 'Alien', bomb: 'Rocket', time: 'Clock' };

interface Props {
  game: GameState;
  onPress: (cell: number) => void;
}

/** The cells of the game, in five rows of three. */
export function Grid({ game, onPress }: Props) {
  const { target, isRocket, clock, hit, miss } = game;
  const [size, setSize] = React.useState(0);
  return (
    <View
      style={styles.grid}
      onLayout={({ nativeEvent: { layout } }) => setSize(Math.floor(Math.min(layout.width / 3, layout.height / 5) - space.s))}
    >
      {[0, 3, 6, 9, 12].map((first) => (
        <View key={first} style={styles.row}>
          {[first, first + 1, first + 2].map((cell) => (
            <Cell
              key={cell}
              cell={cell}
              size={size}
              colour={cell === clock ? '#F26BC0' : cell === hit ? '#2FBF71' : cell === miss ? '#EE4A55' : undefined}
              picture={cell === target ? (isRocket ? 'bomb' : 'alien') : cell === clock ? 'time' : undefined}
              onPress={onPress}
            />
          ))}
        </View>
      ))}
    </View>
  );
}

interface CellProps {
  cell: number;
  size: number;
  colour?: string;
  picture?: PictureName;
  onPress: (cell: number) => void;
}

/** Only the cells that change are drawn again. */
const Cell = React.memo(function Cell({ cell, size, colour, picture, onPress }: CellProps) {
  const touched = React.useRef(false);
  return (
    <View style={styles.place}>
      <Touchable
        label={`${picture ? names[picture] : 'Empty'}, cell ${cell + 1} of ${cellCount}`}
        // A tap counts when the finger lands. A screen reader only tells of the whole press.
        onPressIn={() => {
          touched.current = true;
          onPress(cell);
        }}
        onPress={() => {
          if (!touched.current) onPress(cell);
          touched.current = false;
        }}
        style={[styles.cell, { width: size, height: size }, colour ? { backgroundColor: colour } : null]}
      >
        {picture ? <Pop key={picture} name={picture} /> : null}
      </Touchable>
    </View>
  );
});

/** What appears jumps out at the player. It rests while the cell around it dims and changes its colour. */
const Pop = React.memo(function Pop({ name }: { name: PictureName }) {
  return (
    <Animated.View style={[styles.picture, pop]}>
      <GamePicture name={name} size="100%" />
    </Animated.View>
  );
});

const pop = {
  // Made once: a browser that gets new ones with each picture looks through the whole page for them.
  animationName: css.keyframes({ from: { transform: [{ scale: 0.4 }] }, to: { transform: [{ scale: 1 }] } }),
  animationDuration: 160,
  animationTimingFunction: 'ease-out',
} as const;

const styles = StyleSheet.create({
  grid: { flex: 1, alignSelf: 'center', width: '100%', maxWidth: 420 },
  row: { flex: 1, flexDirection: 'row' },
  place: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  cell: {
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(92, 150, 255, 0.32)',
  },
  picture: {
    width: '72%',
    height: '72%',
  },
});
