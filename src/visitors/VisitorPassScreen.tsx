import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { isLumo } from '@/core/Global';
import { AppText, BottomSheet, brandColours, colours, IconButton, Page, Picture, QrCard, radius, space, Tiles } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf } from '@/core/unit/chosen';
import { CornerRings } from '@/images/Illustrations';
import { BrandMark } from '@/images/Logo';
import { share, takePicture } from '@/platform/sharing';
import { passMessage, passTitle, validTill } from './visitorPassTexts';
import type { VisitorEntry } from './records';

interface Params {
  item: VisitorEntry;
  /** The day of the arrival, as "5 Mar 2024". */
  date: string;
  /** Where the project lies. */
  coor: string;
  /** The unit that is visited; the chosen one when not given. */
  unit_id: Id;
}

interface State extends ScreenState {
  /** The code is drawn a moment after the screen has opened. */
  isMounted: boolean;
  /** A picture is being taken: the buttons are no part of it. */
  blnPassVisitor: boolean;
  /** The sheet of the default brand is open. */
  blnModalShareQR: boolean;
}

/** What a visitor shows to the guard: a code to scan, and where and when it holds. */
export class VisitorPassScreen extends Screen<Params, State> {
  static sameFor = ({ item }: Params) => item?.uuid;

  protected pageName = 'Visitor Pass';
  state: State = { isMounted: false, blnPassVisitor: false, blnModalShareQR: false };

  private card = React.createRef<View>();
  /** The picture that was taken; whatever is shared later is the same one. */
  private picture?: string;

  private unit = factsOf(this.params.unit_id);
  private name = this.params.item?.name ?? '';

  protected onMount(): void {
    this.after(1000, () => this.setState({ isMounted: true }));
  }

  private clickShare = (): void => {
    if (!isLumo()) this.setState({ blnModalShareQR: true });
    void this.onShare();
  };

  private onShare = () =>
    this.oneAtATime(async () => {
      try {
        this.picture ??= await this.onView();
      } catch (error) {
        console.warn('The pass could not be captured', error);
        return this.alertDialog('Alert', 'The pass could not be shared. Please try again.');
      }
      const message = passMessage(this.name, this.params.coor ?? '');
      // Whether the user shares it after all makes no difference here.
      share({ uri: this.picture, type: 'image/png', title: passTitle(this.name), message }).catch(console.warn);
    });

  /** Takes the picture, with the code and without the buttons. */
  private async onView(): Promise<string> {
    const drawn = (then: () => void) => requestAnimationFrame(() => requestAnimationFrame(then));
    await new Promise<void>((resolve) => this.setState({ isMounted: true, blnPassVisitor: true }, () => drawn(resolve)));
    try {
      return await takePicture(this.card, passTitle(this.name));
    } finally {
      this.setState({ blnPassVisitor: false });
    }
  }

  private showShareQRCode() {
    if (!this.state.blnModalShareQR) return null;
    return (
      <BottomSheet
        title="Share QR Code"
        subtitle={
          <>
            Please select one of options listed to share{' '}
            <AppText kind="small" bold>
              {this.name}
            </AppText>
            {"'s visitor pass."}
          </>
        }
        onClose={() => this.setState({ blnModalShareQR: false })}
      >
        <Tiles
          tiles={[
            { icon: 'sms', label: 'Message', onPress: this.onShare },
            { icon: 'mail', label: 'Mail', onPress: this.onShare },
            { icon: 'message', label: 'Whatsapp', onPress: this.onShare },
          ]}
        />
      </BottomSheet>
    );
  }

  private renderCode(code: string) {
    if (!this.state.isMounted) return null;
    if (code) return <QrCard code={code} size={150} />;
    return (
      <AppText centred colour={colours.dangerText}>
        {'This visitor has no pass code yet.\nPlease ask the management office.'}
      </AppText>
    );
  }

  render() {
    const { date } = this.params;
    const code = this.params.item?.uuid ?? '';
    const { PROJECT_NAME, PROJECT_IMAGE, UNIT_NAME } = this.unit;
    const till = validTill(date);
    const { bar, accent, accentSoft } = brandColours();
    return (
      <Page title="Visitor Pass" bare style={styles.ground} layers={this.showShareQRCode()}>
        <SafeAreaView style={styles.fill}>
          <ScrollView contentContainerStyle={styles.content}>
            <View ref={this.card} collapsable={false} style={styles.card}>
              {isLumo() ? (
                <>
                  <View style={styles.upperCorner}>
                    <CornerRings colour={bar} />
                  </View>
                  <View style={styles.lowerCorner}>
                    <CornerRings colour={bar} />
                  </View>
                  <BrandMark size={80} />
                </>
              ) : (
                <Picture source={PROJECT_IMAGE} decorative style={styles.logo} />
              )}
              <View>
                <AppText bold centred>
                  Visitor Pass QR Code For
                </AppText>
                <AppText kind="heading" centred colour={accent}>
                  {PROJECT_NAME}
                </AppText>
              </View>
              <View style={styles.code}>{this.renderCode(code)}</View>
              <View style={styles.texts}>
                <AppText bold centred>
                  Unit Address
                </AppText>
                <AppText centred>{`${UNIT_NAME}, ${PROJECT_NAME}`}</AppText>
              </View>
              <View style={styles.texts}>
                <AppText bold centred>
                  Registered Arrival Time
                </AppText>
                <AppText centred>{till && date}</AppText>
                {till ? <AppText kind="small" centred colour="#6F6F6F">{`(Pass valid till ${till})`}</AppText> : null}
              </View>
              {this.state.blnPassVisitor ? null : (
                <View style={styles.controls} pointerEvents="box-none">
                  <IconButton icon="close" label="Close" ground={accentSoft} colour={accent} onPress={this.back} />
                  {code ? (
                    <IconButton icon="share" label="Share" ground={accentSoft} colour={accent} onPress={this.clickShare} />
                  ) : null}
                </View>
              )}
            </View>
          </ScrollView>
        </SafeAreaView>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  ground: { backgroundColor: '#1D2B36' },
  fill: { flex: 1 },
  content: { flexGrow: 1, padding: space.l },
  card: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'space-evenly',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.sheet,
    backgroundColor: colours.white,
    overflow: 'hidden',
  },
  controls: {
    position: 'absolute',
    top: space.m,
    left: space.m,
    right: space.m,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  upperCorner: { position: 'absolute', top: 0, right: 0 },
  lowerCorner: { position: 'absolute', bottom: 0, left: 0, transform: [{ rotate: '180deg' }] },
  logo: { width: 80, height: 80, borderRadius: 40 },
  // The code appears in its place: nothing moves.
  code: { minHeight: 192, justifyContent: 'center' },
  texts: { gap: 2 },
});
