import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { noInternet, serverError } from '@/core/server/failures';
import { Global, isLumo } from '@/core/Global';
import { AppText, brandColours, Button, colours, Field, Page, radius, space, Touchable, TouchArea, touchSize } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import type { CallingScreen } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { chooseServer } from '@/core/server/serverBase';
import { checkNotificationPermission } from '@/core/session/pushToken';
import { BrandLogo } from '@/images/Logo';
import { endApp } from '@/platform/appLife';
import { getLanguage } from '@/core/getLanguage';
import { ServerEnvironmentPanel } from './ServerEnvironmentPanel';
import type { SentCode } from './LoginOTPScreen';
import { signInCall } from './signInCalls';
import { companyCode, findCompanyServer, lookUpCompany, type CompanyServer } from './companyServer';

interface State extends ScreenState {
  strUsername: string;
  strCompanyCode: string;
  /** No code is sent: the tester has one. */
  blnByPass: boolean;
  modalVisible: boolean;
  /** What the user waits for: the sign-in, or the screen behind a link. */
  busy?: 'submit' | LinkedScreen;
}

type LinkedScreen = 'SignUpScreen' | 'ForgotUsernameScreen';

/** The first step of signing in: the username. */
export class LoginScreen extends Screen<object, State> {
  protected pageName = 'Account Login';
  private cancelPanel?: () => void;
  /** Where the company's server is, once that was found while the username was typed. */
  private company?: CompanyServer;

  state: State = {
    strUsername: '',
    strCompanyCode: companyCode(),
    blnByPass: false,
    modalVisible: false,
  };

  /** The phone may close the app while its owner reads the mail with the code. */
  protected override keptAs = 'sign-in';
  readonly partOf = this.keptAs;

  protected onMount() {
    void this.enteredBefore<SentCode>().then((code) => code && this.setState({ strUsername: code.name }));
    // After a refused fingerprint a session is still there, and its messages need the company's server.
    if (!Global.TOKEN) chooseServer(Global.STATUS);
  }

  protected onFocus() {
    Global.CURRENT_PAGE = 'LOGIN';
  }

  protected async onBack() {
    if (!(await this.askYesNo({ message: isLumo() ? 'Cancel account login?' : getLanguage('EXIT_APP') }))) return;
    if (isLumo()) this.open('HomeScreen');
    else endApp();
  }

  /** Looks something up with a wheel on what was pressed, and goes on. Another press replaces it, and so does leaving. */
  private busily = (busy: State['busy'], lookUp: (press: CallingScreen) => Promise<boolean>, goOn: () => void) =>
    this.oneAtATime(async () => {
      this.giveUpReading();
      this.setState({ busy });
      try {
        if (await this.readFirst(lookUp, 'free')) goOn();
      } finally {
        this.setState((state) => ({ busy: state.busy === busy ? undefined : state.busy }));
      }
    }, busy);

  private clickSubmit = () => {
    const { strUsername: name, blnByPass: byPass } = this.state;
    if (!name) return this.alertDialog('Alert', 'Please enter your username');
    void this.busily(
      'submit',
      (press) => this.requestUsernameLogin(name, press),
      () => this.open('LoginOTPScreen', { name, byPass }),
    );
  };

  private changeUsername = (strUsername: string) => {
    // "Submit" was for the former one.
    this.giveUpReading();
    this.setState({ strUsername });
    if (Global.INTERNET && !this.company) void this.oneAtATime(this.askAhead, 'company');
  };

  /** It only saves a wait: what it finds counts with "Submit", and if it fails that asks once more. */
  private askAhead = async () => {
    const code = this.state.strCompanyCode;
    const company = await lookUpCompany({ screen: this, code, use: 'submit', rules: policies.background });
    if (company.ok && code === this.state.strCompanyCode) this.company = company;
  };

  private async requestUsernameLogin(username: string, screen: CallingScreen): Promise<boolean> {
    const ahead = this.company;
    this.company = undefined;
    if (!(await findCompanyServer({ screen, code: this.state.strCompanyCode, use: 'submit' }, ahead))) return false;
    const outcome = await signInCall({
      screen,
      path: Global.USERNAME_AUTH,
      fields: { username },
      blocked: 'This account has been blocked.',
      updateGate: true,
    });
    if (!outcome.ok || screen.gone) return false;
    void checkNotificationPermission();
    if (!outcome.data) serverError(screen);
    return !!outcome.data;
  }

  /** The screens behind the links send their requests to the company's server, so that comes first. */
  private requestCompanyCode = (target: LinkedScreen) =>
    this.busily(
      target,
      (screen) => findCompanyServer({ screen, code: this.state.strCompanyCode, use: 'links' }),
      () => (Global.INTERNET ? this.open(target) : noInternet(this)),
    );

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
    const { strUsername, blnByPass, modalVisible, busy } = this.state;
    const lumo = isLumo();
    return (
      <Page
        scroll
        title={lumo ? 'Account Login' : undefined}
        left={lumo ? 'close' : undefined}
        onLeft={this.back}
        headerMore={lumo ? undefined : <BrandBand onHold={this.handleLongPress} />}
        footerYields={lumo ? false : 'always'}
        footer={<SignUpBar onPress={this.clickSignUp} busy={busy === 'SignUpScreen'} />}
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
          onEnter={this.clickSubmit}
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
