import React from 'react';
import { ActivityIndicator, Keyboard, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { noInternet } from '@/core/server/failures';
import { Global, isLumo } from '@/core/Global';
import { AppText, brandColours, Button, colours, Field, Page, radius, space, Touchable, TouchArea, touchSize } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { chooseServer } from '@/core/server/serverBase';
import { checkNotificationPermission } from '@/core/session/pushToken';
import { BrandLogo } from '@/images/Logo';
import { endApp } from '@/platform/appLife';
import { getLanguage } from '@/core/getLanguage';
import { ServerEnvironmentPanel } from './ServerEnvironmentPanel';
import { signInCall } from './signInCalls';
import { companyCode, findCompanyServer, lookUpCompany, type CompanyServer } from './companyServer';

interface State extends ScreenState {
  strUsername: string;
  strCompanyCode: string;
  /** No code is sent: the tester has one. */
  blnByPass: boolean;
  modalVisible: boolean;
  keyboardVisible: boolean;
  /** What the user waits for: the sign-in, or the screen behind a link. */
  busy?: 'submit' | LinkedScreen;
}

type LinkedScreen = 'SignUpScreen' | 'ForgotUsernameScreen';

/** The first step of signing in: the username. */
export class LoginScreen extends Screen<object, State> {
  protected pageName = 'Account Login';
  private cancelPanel?: () => void;
  /** Where the company's server is, asked for while the username is typed. */
  private company?: Promise<CompanyServer>;

  state: State = {
    strUsername: '',
    strCompanyCode: companyCode(),
    blnByPass: false,
    modalVisible: false,
    keyboardVisible: false,
  };

  protected onMount() {
    // After a refused fingerprint a session is still there, and its messages need the company's server.
    if (!Global.TOKEN) chooseServer(Global.STATUS);
    const shown = Keyboard.addListener('keyboardDidShow', () => this.setState({ keyboardVisible: true }));
    const hidden = Keyboard.addListener('keyboardDidHide', () => this.setState({ keyboardVisible: false }));
    this.until(() => shown.remove());
    this.until(() => hidden.remove());
  }

  protected onFocus() {
    Global.CURRENT_PAGE = 'LOGIN';
  }

  protected async onBack() {
    if (!(await this.askYesNo({ message: isLumo() ? 'Cancel account login?' : getLanguage('EXIT_APP') }))) return;
    if (isLumo()) this.open('HomeScreen');
    else endApp();
  }

  /** Runs one thing at a time, with a wheel on what was pressed. */
  private busily = (busy: State['busy'], work: () => Promise<void>) =>
    this.oneAtATime(async () => {
      this.setState({ busy });
      await work();
      if (!this.gone) this.setState({ busy: undefined });
    });

  private clickSubmit = () => {
    const { strUsername } = this.state;
    if (strUsername) return this.busily('submit', () => this.requestCompanyServer(strUsername));
    this.alertDialog('Alert', 'Please enter your username');
  };

  private changeUsername = (strUsername: string) => {
    this.setState({ strUsername });
    this.company ??= lookUpCompany({ screen: this, code: this.state.strCompanyCode, use: 'submit', ahead: true });
  };

  private async requestCompanyServer(username: string) {
    const ahead = this.company && (await this.firstAnswer([this.company]));
    this.company = undefined;
    if (!(await findCompanyServer({ screen: this, code: this.state.strCompanyCode, use: 'submit' }, ahead))) return;
    await this.requestUsernameLogin(username);
  }

  private async requestUsernameLogin(username: string) {
    const outcome = await signInCall({
      screen: this,
      path: Global.USERNAME_AUTH,
      fields: { username },
      blocked: 'This account has been blocked.',
      updateGate: true,
    });
    if (!outcome.ok) return;
    void checkNotificationPermission();
    if (outcome.data) this.open('LoginOTPScreen', { name: username, byPass: this.state.blnByPass });
  }

  /** The screens behind the links send their requests to the company's server, so that comes first. */
  private requestCompanyCode = (target: LinkedScreen) =>
    this.busily(target, async () => {
      if (!(await findCompanyServer({ screen: this, code: this.state.strCompanyCode, use: 'links' }))) return;
      if (!Global.INTERNET) return noInternet(this);
      this.open(target);
    });

  private clickForgotUsername = () => {
    if (isLumo()) this.open('ForgotUsernameScreen');
    else void this.requestCompanyCode('ForgotUsernameScreen');
  };

  private clickSignUp = () => void this.requestCompanyCode('SignUpScreen');

  private handleLongPress = () => {
    this.cancelPanel?.();
    this.cancelPanel = this.after(3000, () => this.setState({ modalVisible: true }));
  };

  private handlePressOut = () => this.cancelPanel?.();

  private handleChangePressed = () => this.setState(({ blnByPass }) => ({ blnByPass: !blnByPass }));

  private followServer = () => {
    this.company = undefined;
    this.setState({ strCompanyCode: companyCode() });
  };

  private handleModalClose = () => this.setState({ modalVisible: false });

  render() {
    const { strUsername, blnByPass, modalVisible, keyboardVisible, busy } = this.state;
    const lumo = isLumo();
    return (
      <Page
        scroll
        title={lumo ? 'Account Login' : undefined}
        left={lumo ? 'close' : undefined}
        onLeft={this.back}
        headerMore={lumo ? undefined : <BrandBand onHold={this.handleLongPress} />}
        footer={lumo || !keyboardVisible ? <SignUpBar onPress={this.clickSignUp} busy={busy === 'SignUpScreen'} /> : undefined}
        layers={
          <>
            <HiddenTouchArea onLongPress={this.handleLongPress} onPressOut={this.handlePressOut} />
            {modalVisible ? (
              <ServerEnvironmentPanel
                byPass={blnByPass}
                onChangeByPass={this.handleChangePressed}
                onServerChanged={this.followServer}
                onClose={this.handleModalClose}
              />
            ) : null}
          </>
        }
        style={styles.content}
      >
        {lumo ? (
          <View style={styles.logo}>
            <BrandLogo height={56} />
          </View>
        ) : null}
        <AppText kind="heading">{lumo ? 'Enter your LUMO username to login.' : 'Enter your TenVara username to login'}</AppText>
        <Field
          placeholder="Username"
          value={strUsername}
          onChangeText={this.changeUsername}
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="username"
          returnKeyType="go"
          onSubmitEditing={() => void this.clickSubmit()}
        />
        <Button title="Submit" onPress={this.clickSubmit} busy={busy === 'submit'} />
        <Button
          kind="plain"
          title="Forgot My Username"
          onPress={this.clickForgotUsername}
          busy={busy === 'ForgotUsernameScreen'}
        />
      </Page>
    );
  }
}

/** The default brand's name on its colour; holding the version opens the testers' panel. */
function BrandBand({ onHold }: { onHold: () => void }) {
  return (
    <View style={styles.band}>
      <BrandLogo height={60} stacked onColour />
      <Touchable hasText onLongPress={onHold} style={styles.version}>
        <AppText kind="tiny" colour={colours.white}>
          Version {Global.APP_VERSION}
        </AppText>
      </Touchable>
    </View>
  );
}

/** An invisible place at the right end of the header bar that testers hold to open their panel. */
function HiddenTouchArea(props: { onLongPress: () => void; onPressOut: () => void }) {
  const { top } = useSafeAreaInsets();
  return <TouchArea testID="hidden-panel" style={[styles.hidden, { top: top + 4 }]} {...props} />;
}

function SignUpBar({ onPress, busy }: { onPress: () => void; busy: boolean }) {
  const { bottom } = useSafeAreaInsets();
  const { accent } = brandColours();
  return (
    <Touchable hasText onPress={onPress} style={[styles.signUp, { marginBottom: bottom ? -space.s : 0 }]}>
      <AppText kind="small" colour={colours.inkSoft} centred>
        {isLumo() ? "Haven't signed up to LUMO ?" : 'Haven’t signed up to TenVara?'}
      </AppText>
      <View style={styles.start}>
        {busy ? <ActivityIndicator size="small" color={accent} /> : null}
        <AppText bold centred colour={accent}>
          {"Let's get started here !"}
        </AppText>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  content: { paddingTop: space.xxl, paddingHorizontal: space.xl },
  logo: { alignItems: 'center', paddingVertical: space.l },
  band: { alignItems: 'center', paddingTop: space.l, paddingBottom: space.xxl + space.l },
  version: { position: 'absolute', left: space.l, bottom: 0, justifyContent: 'center', borderRadius: radius.s },
  hidden: { position: 'absolute', right: 0, width: touchSize, height: touchSize, zIndex: 5 },
  start: { flexDirection: 'row', gap: space.s },
  signUp: { alignItems: 'center', justifyContent: 'center', minHeight: 48 },
});
