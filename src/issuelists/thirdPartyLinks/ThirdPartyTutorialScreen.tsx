import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, Page, SlideBars, Slides, space } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeData } from '@/core/storage/store';
import { GiveLink, NeedHelp, SwitchLink } from './ThirdPartyTutorialPictures';

interface State extends ScreenState {
  tutorialIndex: number;
}

const slides = [
  {
    title: 'Need someone to handle ongoing defects on your behalf?',
    subtitle: '3rd Party Link is your go-to feature for assigning and allowing authorised person to help submit your defects.',
    picture: <NeedHelp />,
  },
  {
    title: 'Create temporary access via weblink for your representatives',
    subtitle: 'The link created and shared by you will allow your authorised person to view the submitted issues.',
    picture: <GiveLink />,
  },
  {
    title: 'Change link access at your convenience',
    subtitle: 'Toggle to switch link access when you no longer need the authorised person’s assistance.',
    picture: <SwitchLink />,
  },
];

const last = slides.length - 1;

/** What the links are good for, on three pages. */
export class ThirdPartyTutorialScreen extends Screen<object, State> {
  protected pageName = 'Notification';
  state: State = { tutorialIndex: 0 };

  protected onFocus(): void {
    Global.CURRENT_PAGE = '3rd Party Link';
  }

  protected onBack(): void {
    if (isLumo()) this.open('HomeScreen', { refreshing: true });
    else this.goBack();
  }

  private handleNextPress = (): void => {
    const { tutorialIndex } = this.state;
    if (tutorialIndex < last) this.setState({ tutorialIndex: tutorialIndex + 1 });
    else this.finishTutorial();
  };

  private finishTutorial = (): void => {
    storeData('HAS_SEEN_3RD_PARTY_TUTORIAL', '1');
    this.goBack();
  };

  render() {
    const { tutorialIndex } = this.state;
    const usual = { title: 'What is 3rd Party Link?', left: 'back', onLeft: this.back } as const;
    if (isLumo()) return <Page {...usual} />;
    return (
      <Page
        {...usual}
        right={tutorialIndex < last ? { label: 'Skip', onPress: this.finishTutorial } : undefined}
        style={styles.page}
        footer={
          <View style={styles.foot}>
            <SlideBars page={tutorialIndex} count={slides.length} />
            <Button title={tutorialIndex < last ? 'Next' : 'OK'} onPress={this.handleNextPress} style={styles.next} />
          </View>
        }
      >
        <Slides page={tutorialIndex} onPage={(page) => this.setState({ tutorialIndex: page })}>
          {slides.map(({ title, subtitle, picture }) => (
            <View key={title} style={styles.slide}>
              <AppText kind="title">{title}</AppText>
              <AppText colour={colours.inkSoft}>{subtitle}</AppText>
              <View style={styles.picture}>{picture}</View>
            </View>
          ))}
        </Slides>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.white },
  slide: { flex: 1, gap: space.m, padding: space.xl },
  picture: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  next: { minWidth: 120 },
});
