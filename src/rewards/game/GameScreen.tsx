import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours, Heading, ModalCard, Page, radius, space } from '@/kit';
import type { Id, RewardTask } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { GamePicture, GameTitle, Sky, type PictureName } from './pictures';
import { loadMusic } from './sounds';

interface Params {
  rewardsDetails: RewardTask;
  reward_id: Id;
  current_step: Id;
}

interface State extends ScreenState {
  blnRules: boolean;
}

const indicators: { name: PictureName; text: string }[] = [
  { name: 'alien', text: 'Tap the Alien to gain points!' },
  { name: 'time', text: 'Tap the Clock to add more time!' },
  { name: 'bomb', text: 'Avoid the Rocket to prevent losing points!' },
];

/** The way into the tap game: its music, its title and its rules. */
export class GameScreen extends Screen<Params, State> {
  state: State = { blnRules: false };
  private music = loadMusic();

  protected onMount(): void {
    this.music.play();
  }

  protected onBlur(): void {
    this.music.release();
  }

  private showRules = () => this.setState({ blnRules: true });
  private hideRules = () => this.setState({ blnRules: false });

  private startGame = () => {
    this.hideRules();
    const { rewardsDetails, reward_id, current_step } = this.params;
    this.open('GamePlayScreen', { rewardItem: rewardsDetails, reward_id, current_step });
  };

  render() {
    return (
      <Page title="Games" left="close" onLeft={this.back} layers={this.state.blnRules ? this.renderRules() : null}>
        <Sky />
        <View style={styles.start}>
          <GameTitle />
          <GamePicture name="alien" size={112} />
          <Button title="Start Game" onPress={this.showRules} style={styles.button} />
        </View>
      </Page>
    );
  }

  private renderRules() {
    const title = 'Welcome to Orbit Scramble!';
    return (
      <ModalCard label={title} onBack={this.hideRules}>
        <View style={styles.texts}>
          <AppText kind="title" centred accessibilityRole="header">
            {title}
          </AppText>
          <AppText centred colour={colours.inkSoft}>
            Tap to earn points and avoid penalties!
          </AppText>
        </View>
        <Heading>Indicators</Heading>
        {indicators.map(({ name, text }) => (
          <View key={text} style={styles.row}>
            <View style={styles.disc}>
              <GamePicture name={name} size={38} />
            </View>
            <AppText style={styles.text}>{text}</AppText>
          </View>
        ))}
        <Button title="OK" onPress={this.startGame} />
      </ModalCard>
    );
  }
}

const styles = StyleSheet.create({
  start: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: space.xl, padding: space.l },
  button: { minWidth: 220 },
  texts: { gap: space.xs },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  disc: {
    width: 56,
    height: 56,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.line,
  },
  text: { flex: 1 },
});
