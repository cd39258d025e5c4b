import React from 'react';
import { StyleSheet, View } from 'react-native';
import { alertDialog, askYesNo, chooseFrom } from '@/core/dialogs/alerts';
import { noInternet, serverError } from '@/core/server/failures';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, Page, space } from '@/core/kit';
import type { UserProfile } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkNotificationPermission, writeSession } from '@/core/session/session';
import { BrandLogo } from '@/images/Logo';
import { CodeField } from './CodeField';
import { maskEmail, maskPhone } from './masks';
import { ResendLine } from './ResendLine';
import { companyCode, findCompanyServer, signInCall, type UsernameCheck } from './signInCalls';

interface Params {
  /** The username as it was typed. */
  name: string;
  /** The tester has a code: none is asked for. */
  byPass: boolean;
}

type Channel = 'email' | 'otp';

interface State extends ScreenState {
  /** Where the code went, masked. */
  strEmail_Contact: string;
  strOTPCode: string;
  /** Counts the codes that were sent; each starts the countdown again. */
  intRound: number;
  blnBusy: boolean;
}

/** The second step of signing in: a one-time code by e-mail or SMS. */
export class LoginOTPScreen extends Screen<Params, State> {
  protected pageName = 'Login';

  state: State = { strEmail_Contact: '', strOTPCode: '', intRound: 0, blnBusy: false };

  /** Channel and username of the code that was asked for last; the sign-in names them. */
  private strOTPType = '';
  private strSendUsername = '';
  /** Where codes can go, as the server gave it. */
  private destinations: { channel: Channel; address: string }[] = [];

  private get typedName() {
    return this.params.name ?? '';
  }

  protected onMount() {
    if (Global.INTERNET) this.after(300, () => void this.requestCompanyServer());
    else noInternet();
  }

  protected onFocus() {
    Global.CURRENT_PAGE = 'LOGIN';
  }

  protected async onBack() {
    if (await askYesNo({ message: 'Cancel account login?' })) this.open(isLumo() ? 'HomeScreen' : 'LoginScreen');
  }

  private async requestCompanyServer() {
    if (await findCompanyServer({ screen: this, code: companyCode(), use: 'repeat' })) await this.requestUsernameLogin();
  }

  private async requestUsernameLogin() {
    const outcome = await signInCall<UsernameCheck>({
      screen: this,
      path: Global.USERNAME_AUTH,
      fields: { username: this.typedName },
      information: false,
      updateGate: true,
    });
    if (!outcome.ok) return;
    void checkNotificationPermission();
    if (!outcome.data) return;
    const { submit_type, email = '', contact = '' } = outcome.data;
    const type = (submit_type ?? '').toLowerCase();
    this.destinations = [];
    if (type && email) this.destinations.push({ channel: 'email', address: email });
    if (type && contact) this.destinations.push({ channel: 'otp', address: contact });
    await this.processOwnerAuth(this.typedName, type, type === 'email' ? email : type === 'otp' ? contact : '');
  }

  /** Takes the channel for the sign-in and has the code sent, unless the tester has one. */
  private async processOwnerAuth(username: string, type: string, destination: string, again = false) {
    this.strOTPType = type;
    this.strSendUsername = username;
    const known = type === 'email' || type === 'otp';
    this.setState({ strEmail_Contact: known ? `${type === 'email' ? maskEmail(destination) : maskPhone(destination)}.` : '' });
    if (!known || this.params.byPass) return;
    const outcome = await signInCall({
      screen: this,
      path: type === 'email' ? Global.EMAIL_OTP : Global.SMS_OTP,
      fields: { username },
      information: false,
    });
    if (!outcome.ok || this.gone) return;
    void checkNotificationPermission();
    if (!outcome.data) return;
    this.setState(({ intRound }) => ({ intRound: intRound + 1 }));
    if (again)
      alertDialog(
        'Alert',
        `Your new One Time Password (OTP) has been sent to your ${type === 'email' ? 'email address' : 'phone number'}.`,
      );
  }

  private clickResendButton = async () => {
    const masked = this.destinations.map(({ channel, address }) =>
      channel === 'email' ? maskEmail(address) : maskPhone(address),
    );
    const options = [...masked, 'Cancel'];
    const index = await chooseFrom('Resend OTP code to', options, options.length === 3 ? 2 : undefined);
    const choice = this.destinations[index];
    if (choice && Global.INTERNET) await this.processOwnerAuth(this.typedName.trim(), choice.channel, choice.address, true);
  };

  private clickCheckOTPCode = async () => {
    const type = this.strOTPType;
    if (type !== 'email' && type !== 'otp') return;
    this.setState({ blnBusy: true });
    await this.requestOTPLogin(type === 'email' ? 'Email' : 'otp');
    if (!this.gone) this.setState({ blnBusy: false });
  };

  private async requestOTPLogin(submit_type: string) {
    const outcome = await signInCall<UserProfile>({
      screen: this,
      path: Global.PASSWORDLESS_LOGIN,
      fields: {
        username: this.strSendUsername,
        submit_type,
        code: this.state.strOTPCode,
        voip_push_token: Global.VOIP_PUSHTOKEN,
      },
      blocked: 'This account has been blocked',
    });
    if (this.gone) return;
    if (outcome.ok && outcome.data) {
      if (writeSession(outcome.data, this.typedName.trim())) return this.open('SplashScreen');
      // A profile without a token opens no session.
      serverError();
    }
    // A code that was never sent, or never looked at, is still good.
    if (outcome.ok || !['failed', 'offline'].includes(outcome.why)) this.setState({ strOTPCode: '' });
  }

  render() {
    const { strEmail_Contact, strOTPCode, intRound, blnBusy } = this.state;
    const lumo = isLumo();
    return (
      <Page
        scroll
        title={lumo ? 'Account Login' : undefined}
        left={lumo ? 'close' : undefined}
        onLeft={this.back}
        style={styles.content}
        footer={
          <View style={styles.buttons}>
            <Button
              kind="secondary"
              title={lumo ? 'Previous' : 'Back'}
              onPress={() => this.open('LoginScreen')}
              style={styles.button}
            />
            <Button
              kind={strOTPCode.length === 4 ? 'primary' : 'muted'}
              title="Log In"
              busy={blnBusy}
              onPress={this.clickCheckOTPCode}
              style={styles.button}
            />
          </View>
        }
      >
        {lumo ? (
          <View style={styles.logo}>
            <BrandLogo height={44} />
          </View>
        ) : null}
        <View style={styles.texts}>
          <AppText kind="title" centred>
            Enter OTP Verification Code
          </AppText>
          <AppText centred colour={colours.inkSoft}>
            Please enter the OTP code that have been sent to
          </AppText>
          <AppText centred bold>
            {strEmail_Contact}
          </AppText>
        </View>
        <CodeField length={4} value={strOTPCode} onChange={(code) => this.setState({ strOTPCode: code })} />
        <ResendLine key={intRound} onResend={this.clickResendButton} />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  content: { paddingTop: space.xl, paddingHorizontal: space.xl, gap: space.xl },
  logo: { alignItems: 'center' },
  texts: { gap: space.s },
  buttons: { flexDirection: 'row', gap: space.m },
  button: { flex: 1 },
});
