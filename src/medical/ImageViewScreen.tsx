import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, Icon, LiveRegion, Page, radius, space, Touchable, type IconName } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';

interface Params {
  title: string;
}

interface State extends ScreenState {
  /** The picture that shows, from 1 to 8. */
  intPage: number;
}

type Place = 'round' | 'bottom' | 'bottomLeft' | 'bottomRight' | 'left' | 'right' | 'raised' | 'low' | 'corner';

interface Picture {
  icon: IconName;
  text: string;
  /** What can be pressed, where it lies and the picture that it leads to. */
  areas: { place: Place; text: string; to: number | 'away' }[];
  /** Where the cross leads; out of the walkthrough when not given. */
  onClose?: number;
}

const pictures: Record<number, Picture> = {
  1: { icon: 'medicalCall', text: 'Press the button to call', areas: [{ place: 'round', text: 'SOS', to: 2 }] },
  2: {
    icon: 'phone',
    text: 'Calling...',
    areas: [
      { place: 'round', text: 'Answered', to: 3 },
      { place: 'bottom', text: 'Cancel Call', to: 1 },
    ],
    onClose: 8,
  },
  3: { icon: 'success', text: 'Call acknowledged.', areas: [{ place: 'raised', text: 'OK', to: 4 }] },
  4: {
    icon: 'medical',
    text: 'The medical team is on its way',
    areas: [
      { place: 'bottomLeft', text: 'Start again', to: 1 },
      { place: 'bottomRight', text: 'Confirm Arrival', to: 5 },
    ],
    onClose: 6,
  },
  5: {
    icon: 'help',
    text: 'Has the medical team arrived?',
    areas: [
      { place: 'left', text: 'No', to: 4 },
      { place: 'right', text: 'Yes', to: 1 },
    ],
  },
  6: {
    icon: 'home',
    text: 'The call goes on while you use the app',
    areas: [
      { place: 'corner', text: 'Exit', to: 7 },
      { place: 'low', text: 'Back to the call', to: 4 },
    ],
  },
  7: {
    icon: 'help',
    text: 'End the call?',
    areas: [
      { place: 'left', text: 'Cancel', to: 6 },
      { place: 'right', text: 'Back to the call', to: 4 },
    ],
  },
  8: {
    icon: 'help',
    text: 'Exit to main screen?',
    areas: [
      { place: 'left', text: 'Cancel', to: 2 },
      { place: 'right', text: 'Yes', to: 'away' },
    ],
  },
};

/** Shows in eight pictures how an emergency call goes. */
export class ImageViewScreen extends Screen<Params, State> {
  protected pageName = 'Webview ';
  state: State = { intPage: 1 };
  /** The call is acknowledged by itself, once for each start. */
  private blnCountDown = false;

  private show = (to: number | 'away' = 'away'): void => {
    if (to === 'away') return this.goBack();
    if (this.state.intPage === 1) this.blnCountDown = true;
    this.setState({ intPage: to });
    if (to !== 3 || !this.blnCountDown) return;
    this.blnCountDown = false;
    this.after(5000, () => this.setState({ intPage: 4 }));
  };

  render() {
    const { icon, text, areas, onClose } = pictures[this.state.intPage]!;
    const { accent } = brandColours();
    return (
      <Page title={this.params.title ?? ''} left="close" onLeft={() => this.show(onClose)} style={styles.picture}>
        <View style={styles.head}>
          <Icon name={icon} size={36} colour={accent} />
          <LiveRegion>
            <AppText kind="heading" centred>
              {text}
            </AppText>
          </LiveRegion>
        </View>
        {areas.map(({ place, text: name, to }) => (
          <Touchable
            key={place}
            hasText
            onPress={() => this.show(to)}
            style={[styles.area, { backgroundColor: place === 'round' ? '#E5262B' : accent }, styles[place]]}
          >
            <AppText kind={place === 'round' ? 'title' : 'heading'} centred colour={colours.white}>
              {name}
            </AppText>
          </Touchable>
        ))}
      </Page>
    );
  }
}

const half = { width: '46%' } as const;
const middle = { top: '50%', height: '10%' } as const;

const styles = StyleSheet.create({
  picture: { backgroundColor: colours.card },
  head: { alignItems: 'center', gap: space.s, padding: space.xl },
  area: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.s,
    borderRadius: radius.l,
  },
  round: { top: '26%', alignSelf: 'center', width: '70%', maxWidth: 280, aspectRatio: 1, borderRadius: radius.round },
  bottom: { bottom: 12, left: '3%', right: '3%', height: '15%' },
  bottomLeft: { bottom: 12, left: '3%', height: '15%', ...half },
  bottomRight: { bottom: 12, right: '3%', height: '15%', ...half },
  left: { left: '3%', ...middle, ...half },
  right: { right: '3%', ...middle, ...half },
  raised: { bottom: 120, left: '3%', right: '3%', height: '15%' },
  low: { bottom: 92, left: '3%', right: '3%', height: '10%' },
  corner: { bottom: 180, left: 32, width: '20%', height: '12%' },
});
