import React from 'react';
import { StyleSheet, View, type TextInput } from 'react-native';
import { allAnswered } from '@/core/dialogs';
import { noInternet, serverError } from '@/core/server/failures';
import { Global, isLumo } from '@/core/Global';
import { Button, ButtonRow, CodeStep, Page, space } from '@/kit';
import type { UserProfile } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { writeSession } from '@/core/session/session';
import { BrandLogo } from '@/images/Logo';
import { checkNotificationPermission } from '@/core/session/pushToken';
import {
  chooseDestination,
  destinationsOf,
  masked,
  newCodeText,
  stillCounts,
  type Destination,
  type FoundAccount,
} from './oneTimeCodes';
import { signInCall } from './signInCalls';
import { companyCode, findCompanyServer } from './companyServer';

export interface SentCode {
  /** The username as it was typed. */
  name: string;
  destination: Destination;
  sentAt: number;
}

interface Params {
  /** The username as it was typed. */
  name: string;
  /** The tester has a code: none is asked for. */
  byPass: boolean;
}

interface State extends ScreenState {
  /** Where the code went, masked. */
  strEmail_Contact: string;
  strOTPCode: string;
  /** When the last code was sent; before that, when the screen opened. 0 while none is on its way: nobody has to wait. */
  sentAt: number;
  blnBusy: boolean;
}

/** The second step of signing in: a one-time code by e-mail or SMS. */
export class LoginOTPScreen extends Screen<Params, State> {
  protected pageName = 'Login';

  state: State = { strEmail_Contact: '', strOTPCode: '', sentAt: Date.now(), blnBusy: false };

  /** Where the last code was to go, and the username it was asked for: the sign-in names both. */
  private destination?: Destination;
  private strSendUsername = '';
  private destinations: Destination[] = [];
  private codeField = React.createRef<TextInput>();

  private get typedName() {
    return this.params.name ?? '';
  }

  private code?: SentCode;
  protected override keptAs = 'sign-in';
  protected override toKeep = () => this.code;
  /** Whoever goes back to the username doesn't lose the code. */
  readonly partOf = this.keptAs;

  protected onMount() {
    if (Global.INTERNET) this.after(300, () => void this.busily(this.requestCompanyServer));
    else {
      this.setState({ sentAt: 0 });
      noInternet(this);
    }
  }

  protected onFocus() {
    Global.CURRENT_PAGE = 'LOGIN';
  }

  mayLeave = () => this.askYesNo({ message: 'Cancel account login?' });

  protected async onBack() {
    if (await this.mayBeLeft()) this.open(isLumo() ? 'HomeScreen' : 'LoginScreen');
  }

  /** Runs one thing at a time, with a wheel on the button. */
  private busily = (work: () => Promise<void>) =>
    this.oneAtATime(async () => {
      this.setState({ blnBusy: true });
      await work();
      if (!this.gone) this.setState({ blnBusy: false });
    });

  private requestCompanyServer = async () => {
    this.setState({ sentAt: Date.now() });
    const [isFound, destination] = await Promise.all([
      findCompanyServer({ screen: this, code: companyCode(), use: 'repeat' }),
      this.requestUsernameLogin(),
    ]);
    // Whoever gets the code before the reply has come can use it.
    if (isFound && destination) void this.processOwnerAuth(this.typedName, destination);
    else this.setState({ sentAt: 0 });
  };

  /** Finds out where the code goes; nothing when that isn't known. */
  private async requestUsernameLogin(): Promise<Destination | undefined> {
    const outcome = await signInCall<FoundAccount>({
      screen: this,
      path: Global.USERNAME_AUTH,
      fields: { username: this.typedName },
      information: false,
      updateGate: true,
    });
    if (!outcome.ok || this.gone) return undefined;
    void checkNotificationPermission();
    const { first, all } = destinationsOf(outcome.data ?? {});
    this.destinations = all;
    return first;
  }

  /** Takes the channel for the sign-in and has the code sent, unless the tester has one or the last one still counts. */
  private async processOwnerAuth(username: string, to: Destination, again = false) {
    const last = this.code ? undefined : await this.enteredBefore<SentCode>();
    const known = last?.name === username && stillCounts(last.sentAt) ? last : undefined;
    const code = known ?? { name: this.typedName, destination: to, sentAt: Date.now() };
    const { destination, sentAt } = code;
    // It may be there before the answer, and the phone may close the app for the mail.
    this.code = this.params.byPass ? known : code;
    this.destination = destination;
    this.strSendUsername = username;
    // From here on nobody is offered another one: it would make the first useless.
    this.setState({ strEmail_Contact: `${masked(destination)}.`, sentAt });
    if (known || this.params.byPass) return;
    const byEmail = destination.channel === 'email';
    const outcome = await signInCall({
      screen: this,
      path: byEmail ? Global.EMAIL_OTP : Global.SMS_OTP,
      fields: { username },
      information: false,
    });
    if (this.gone) return;
    this.code = outcome.ok ? { ...code, sentAt: Date.now() } : undefined;
    this.setState({ sentAt: this.code?.sentAt ?? 0 });
    if (!outcome.ok) return;
    void checkNotificationPermission();
    if (!again) return;
    this.setState({ strOTPCode: '' });
    await this.tell('Alert', newCodeText(byEmail ? 'email address.' : 'phone number.'));
    this.codeField.current?.focus();
  }

  private clickResendButton = async () => {
    if (!this.destinations.length) return this.busily(this.requestCompanyServer);
    const chosen = await chooseDestination(this, this.destinations);
    if (chosen) await this.processOwnerAuth(this.typedName.trim(), chosen, true);
  };

  /** Nobody can sign in before the username was found, so a check that failed comes first. */
  private clickCheckOTPCode = () => this.busily(this.destination ? this.requestOTPLogin : this.requestCompanyServer);

  private requestOTPLogin = async () => {
    const { sentAt = 0 } = this.code ?? {};
    // It may be used up before the answer is there, and the user gone by then, or the app closed.
    this.code &&= { ...this.code, sentAt: 0 };
    const outcome = await signInCall<UserProfile>({
      screen: this,
      path: Global.PASSWORDLESS_LOGIN,
      fields: {
        username: this.strSendUsername,
        submit_type: this.destination?.channel === 'email' ? 'Email' : 'otp',
        code: this.state.strOTPCode,
        voip_push_token: Global.VOIP_PUSHTOKEN,
      },
      blocked: 'This account has been blocked',
    });
    if (this.gone) return;
    if (outcome.ok) {
      if (outcome.data && writeSession(outcome.data, this.typedName.trim())) return this.open('SplashScreen');
      // A profile without a token opens no session.
      serverError(this);
    }
    // A code that was never sent, or never looked at, is still good. One without an answer may be used up.
    if (!outcome.ok && ['failed', 'offline'].includes(outcome.why)) this.code &&= { ...this.code, sentAt };
    else this.setState({ strOTPCode: '' });
    if (!outcome.ok && outcome.why === 'network') this.setState({ sentAt: 0 });
    void allAnswered().then(() => this.codeField.current?.focus());
  };

  render() {
    const { strEmail_Contact, strOTPCode, sentAt, blnBusy } = this.state;
    const lumo = isLumo();
    return (
      <Page
        scroll
        title={lumo ? 'Account Login' : undefined}
        left={lumo ? 'close' : undefined}
        onLeft={this.back}
        style={styles.content}
        footer={
          <ButtonRow>
            <Button kind="secondary" title={lumo ? 'Previous' : 'Back'} onPress={() => this.open('LoginScreen')} />
            <Button
              kind={strOTPCode.length === 4 ? 'primary' : 'muted'}
              title="Log In"
              busy={blnBusy}
              onPress={this.clickCheckOTPCode}
            />
          </ButtonRow>
        }
      >
        {lumo ? (
          <View style={styles.logo}>
            <BrandLogo height={44} />
          </View>
        ) : null}
        <CodeStep
          kind="signIn"
          sentTo={strEmail_Contact}
          sentAt={sentAt}
          onResend={this.clickResendButton}
          length={4}
          code={strOTPCode}
          onChange={(code) => this.setState({ strOTPCode: code })}
          onSubmit={() => void this.clickCheckOTPCode()}
          field={this.codeField}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  content: { paddingTop: space.xl, paddingHorizontal: space.xl, gap: space.xl },
  logo: { alignItems: 'center' },
});
