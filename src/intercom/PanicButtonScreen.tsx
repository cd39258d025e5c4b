import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import {
  AppText,
  Button,
  ButtonRow,
  colours,
  Icon,
  isSmallPhone,
  LiveRegion,
  Page,
  PlaceBar,
  radius,
  space,
  TouchArea,
  Touchable,
  useOpening,
} from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { chosenUnit } from '@/core/unit/chosen';
import { GuardPicture } from '@/images/Illustrations';
import { requestLogout } from '@/core/session/logout';
import { takeFocus, type Place } from '@/platform/focus';
import { calm, panicAlert } from './panicAlert';
import { Ripple } from './Ripple';

/** What the home screen shows; the alert names the chosen unit, whoever opens this screen. */
type Params = ReturnType<typeof chosenUnit>;

interface State extends ScreenState {
  /** The server is told that help has come. */
  isConfirming?: boolean;
}

/**
 * Calls the security staff to the chosen unit. The alert itself, with its countdown, stands in panicAlert.ts:
 * it goes on when this screen is left.
 */
export class PanicButtonScreen extends Screen<Params, State> {
  protected pageName = 'Panic Button';
  state: State = {};

  protected onMount(): void {
    this.until(panicAlert.watch(() => this.forceUpdate()));
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'PANICBUTTON';
  }

  protected onUnmount(): void {
    panicAlert.leave();
    // The sign-in has come in its place, and leads back to the panic button.
    if (!Global.TOKEN) Global.BLN_SHORTCUT = true;
  }

  /** What a screen reader has read last: each new state of the alert is read by itself. */
  private heard = this.news;
  private texts = React.createRef<View>();

  private get news() {
    const { stage } = panicAlert;
    return stage === 'sending' ? 'counting' : stage;
  }

  componentDidUpdate(): void {
    if (this.heard === this.news) return;
    this.heard = this.news;
    takeFocus(this.texts.current as Place | null);
  }

  protected onBack(): Promise<void> {
    return this.closePanicButton();
  }

  /** When the place in the middle was pressed last. */
  private pressed = 0;

  private pressPanicButton = (): void => {
    this.pressed = Date.now();
    panicAlert.countDown();
  };

  /** The picture stands where the button was: somebody in fear who presses on and on calls nothing off. */
  private pressPicture = (): void => {
    const pause = Date.now() - this.pressed;
    this.pressed = Date.now();
    if (pause > 1500) panicAlert.endCall();
  };

  private closePanicButton = async (): Promise<void> => {
    if (!(await this.askYesNo({ message: 'Confirm to cancel panic alert request?' }))) return;
    panicAlert.close();
    this.goBack();
  };

  private confirmArrival = () =>
    this.oneAtATime(async () => {
      const message = 'Confirm that the security has already arrived at your unit?';
      if (await this.askYesNo({ title: 'Security Alert', message })) await this.requestConfirmArrival();
    });

  private async requestConfirmArrival(): Promise<void> {
    this.setState({ isConfirming: true });
    const isKnown = await panicAlert.requestPanicHelp(this);
    this.setState({ isConfirming: false });
    if (isKnown) this.goBack();
  }

  private signIn = (): void => {
    panicAlert.callOff();
    requestLogout('sign in');
  };

  render() {
    const { stage } = panicAlert;
    return (
      <Page
        title="Security Alert"
        left="close"
        onLeft={this.back}
        right={{ icon: 'clock', label: 'History', onPress: () => this.open('PanicHistoryScreen') }}
        headerMore={Global.UNIT_ID ? <PlaceBar /> : null}
        scroll
        style={styles.page}
        footer={this.renderActions()}
      >
        {stage === 'idle' ? this.renderScreen() : stage === 'taken' ? this.renderScreen2() : this.renderScreen1()}
      </Page>
    );
  }

  private renderActions() {
    const { stage, isExpired, underWay, goesOn, hasNoUnit, endCall, requestPanicAlert } = panicAlert;
    if (stage === 'idle') return null;
    if (stage === 'taken') return <Button title="Confirm Arrival" busy={this.state.isConfirming} onPress={this.confirmArrival} />;
    return (
      <ButtonRow>
        <Button title="End Call" kind="danger" icon="hangUp" onPress={endCall} />
        {isExpired ? (
          <Button title="Log In" onPress={this.signIn} />
        ) : stage === 'unsent' && (goesOn || !hasNoUnit) ? (
          <Button title="Send Again" icon="refresh" busy={underWay} onPress={requestPanicAlert} />
        ) : null}
      </ButtonRow>
    );
  }

  private renderScreen() {
    return (
      <>
        <View style={styles.ring}>
          <View style={[styles.ring, styles.innerRing]}>
            <Touchable label="Panic Button" onPress={this.pressPanicButton} style={styles.button}>
              <Icon name="alarm" size={buttonSize * 0.42} colour={colours.white} />
            </Touchable>
          </View>
        </View>
        <View ref={this.texts} accessible style={styles.texts}>
          <AppText kind="title" centred>
            Need Emergency Assistance From Us?
          </AppText>
          <AppText centred colour={colours.inkSoft}>
            Press the panic button so that we can assist you.
          </AppText>
        </View>
      </>
    );
  }

  private renderScreen1() {
    const { stage, intCountDown, goesOn, isExpired, hasNoUnit } = panicAlert;
    return (
      <>
        <Ripple size={buttonSize * 1.5} colour={colours.danger}>
          {/* Whoever uses a keyboard, a switch or a screen reader has the button below, which works at once. */}
          <TouchArea onPress={this.pressPicture} style={[styles.button, styles.calling]}>
            <Icon name="intercom" size={buttonSize * 0.3} colour={colours.white} />
          </TouchArea>
        </Ripple>
        <LiveRegion ref={this.texts} accessible style={styles.texts}>
          <AppText kind="title" centred>
            {isLumo() ? 'Lumo Security' : 'Tenvara Security'}
          </AppText>
          <AppText kind="heading" centred colour={colours.inkSoft}>
            {`Calling in ${intCountDown}s...`}
          </AppText>
          {stage === 'unsent' ? (
            <Unsent>
              {isExpired
                ? 'Session Expired. Nobody has been called: please log in, and press the panic button again.'
                : goesOn
                  ? 'No answer yet. We keep trying while this app is open. If you can, phone for help, then come back.'
                  : hasNoUnit
                    ? 'No unit is linked to your account. Please phone for help.'
                    : 'Your alert was not confirmed. Please phone for help, or send it again.'}
            </Unsent>
          ) : null}
        </LiveRegion>
      </>
    );
  }

  private renderScreen2() {
    return (
      <>
        <GuardPicture width={isSmallPhone ? 200 : 260} />
        <LiveRegion ref={this.texts} accessible style={styles.texts}>
          <AppText kind="title" centred>
            {calm}
          </AppText>
          <AppText centred colour={colours.inkSoft}>
            Press the button below so that we note that our security has arrive.
          </AppText>
        </LiveRegion>
      </>
    );
  }
}

/** Why nobody comes. It comes into view by itself: in the largest text the page is longer than a small phone. */
function Unsent({ children }: { children: string }) {
  const { opens, place } = useOpening();
  React.useLayoutEffect(opens, [opens, children]);
  return (
    <View {...place} style={styles.unsent}>
      <View>
        <Icon name="warning" size={20} colour={colours.dangerText} />
      </View>
      <AppText bold colour={colours.dangerText} style={styles.why}>
        {children}
      </AppText>
    </View>
  );
}

const buttonSize = isSmallPhone ? 148 : 176;

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center', gap: space.xxl, backgroundColor: colours.white },
  ring: { padding: 22, borderRadius: radius.round, backgroundColor: colours.dangerSoft },
  innerRing: { backgroundColor: '#F9CFD0' },
  button: {
    width: buttonSize,
    height: buttonSize,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colours.danger,
    boxShadow: '0px 10px 24px rgba(198, 47, 51, 0.35)',
  },
  calling: { width: buttonSize * 0.75, height: buttonSize * 0.75 },
  texts: { gap: space.s, maxWidth: 320 },
  unsent: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colours.dangerSoft,
  },
  why: { flex: 1 },
});
