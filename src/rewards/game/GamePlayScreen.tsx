import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours, ModalCard, Page, radius, space } from '@/kit';
import type { Id, RewardTask } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { passStep } from '../challengeProgress';
import { clockBonus, Game } from './gameRules';
import { Grid } from './Grid';
import { GamePicture, Sky, type PictureName } from './pictures';
import { loadSounds } from './sounds';

interface Params {
  rewardItem: RewardTask;
  reward_id: Id;
  current_step: Id;
}

interface State extends ScreenState {
  over: boolean;
}

/** One round of the tap game. A score that reaches the step's passes it. */
export class GamePlayScreen extends Screen<Params, State> {
  /** They are there while the screen is in front: under a call the game goes on, and ends, without them. */
  private sounds?: ReturnType<typeof loadSounds>;
  private game = new Game((sound) => this.sounds?.[sound].play());
  state: State = { over: false };

  protected onMount(): void {
    this.until(this.game.watch(this.look));
    this.game.startGame();
  }

  private look = () => {
    if (!this.game.state.over) return;
    this.sounds?.music.release();
    this.setState({ over: true });
  };

  protected onFocus(): void {
    if (this.game.state.over) return;
    this.sounds ??= loadSounds();
    this.sounds.music.play();
  }

  protected onBlur(): void {
    Object.values(this.sounds ?? {}).forEach((sound) => sound.release());
    this.sounds = undefined;
  }

  protected onUnmount(): void {
    this.game.stop();
  }

  private get isPassed(): boolean {
    const { task_score } = this.params.rewardItem ?? {};
    return !!String(task_score ?? '') && this.game.state.score >= Number(task_score);
  }

  private clickFinish = () => {
    const { reward_id = '', current_step = 1 } = this.params;
    if (!this.isPassed) return this.open('GameScreen');
    passStep(reward_id, current_step);
    this.open('RewardsMainScreen');
  };

  render() {
    return (
      <Page title="Games" left="close" onLeft={this.back} layers={this.state.over ? this.renderResult() : null}>
        <Sky />
        <View style={styles.game}>
          <Round game={this.game} />
          <Button kind="secondary" title="End Game" onPress={this.game.endGame} />
        </View>
      </Page>
    );
  }

  private renderResult() {
    const { score, hits, penalties } = this.game.state;
    const title = this.isPassed ? 'Congratulations!' : 'Game Over!';
    return (
      <ModalCard label={title} alert>
        <AppText kind="title" snug centred accessibilityRole="header">
          {title}
        </AppText>
        <AppText kind="heading" centred>{`Your Score: ${score}`}</AppText>
        <View style={styles.line} />
        <View style={styles.counts}>
          <Count picture="alien" ground={colours.successSoft} label="Aliens" count={hits} />
          <Count picture="bomb" ground={colours.dangerSoft} label="Penalties" count={penalties} />
        </View>
        <Button title={this.isPassed ? 'Finish' : 'Try Again'} onPress={this.clickFinish} />
      </ModalCard>
    );
  }
}

/** What changes with each tap and each second, by itself: the page around it rests. */
function Round({ game }: { game: Game }) {
  const state = React.useSyncExternalStore(game.watch, () => game.state);
  const { timeLeft, bonus, score } = state;
  return (
    <>
      <View style={styles.figures}>
        <View style={styles.figure}>
          <AppText snug bold colour={timeLeft <= 15 ? colours.dangerText : colours.ink} style={styles.number}>
            {`Time Left: ${timeLeft}s`}
          </AppText>
        </View>
        {bonus ? (
          <View style={styles.bonus}>
            <AppText bold colour={colours.white}>{`+${clockBonus}`}</AppText>
          </View>
        ) : null}
        <View style={[styles.figure, styles.score]}>
          <AppText snug bold style={styles.number}>
            {`Score: ${score}`}
          </AppText>
        </View>
      </View>
      <Grid game={state} onPress={game.handleCellPress} />
    </>
  );
}

interface CountProps {
  picture: PictureName;
  ground: string;
  /** For a screen reader. */
  label: string;
  count: number;
}

function Count({ picture, ground, label, count }: CountProps) {
  return (
    <View style={styles.count} accessible accessibilityRole="text" accessibilityLabel={`${label}: ${count}`}>
      <View style={[styles.disc, { backgroundColor: ground }]}>
        <GamePicture name={picture} size={34} />
      </View>
      <AppText kind="heading">{`: ${count}`}</AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  game: { flex: 1, padding: space.l, gap: space.m },
  figures: { flexDirection: 'row', alignItems: 'center', gap: space.s, minHeight: 40 },
  // The sky behind has stars and a planet.
  figure: { paddingHorizontal: space.m, paddingVertical: space.s, borderRadius: radius.m, backgroundColor: colours.white },
  bonus: {
    width: 38,
    height: 38,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.success,
  },
  score: { marginLeft: 'auto' },
  // Figures that change keep their place.
  number: { fontVariant: ['tabular-nums'] },
  line: { height: 1, backgroundColor: colours.line },
  counts: { flexDirection: 'row', justifyContent: 'center', gap: space.xxl },
  count: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  disc: { width: 50, height: 50, borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
});
