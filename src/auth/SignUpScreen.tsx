import React from 'react';
import { Keyboard, type TextInput } from 'react-native';
import { allAnswered } from '@/core/dialogs';
import { Global, isLumo } from '@/core/Global';
import { sameWords, toLowerCase } from '@/core/helpers/text';
import { Button, ButtonRow, CodeStep } from '@/kit';
import type { UserProfile } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import { serverError, whyRefused } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { forgetLastTry, lastTryOf } from '@/core/server/sendEntry';
import { writeSession } from '@/core/session/session';
import { sessionMark } from '@/core/session/sessionMark';
import { storeData } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';
import { chooseDestination, stillCounts, type Destination, type FoundAccount } from './oneTimeCodes';
import { HomeownerSwitch } from './HomeownerSwitch';
import { IdentityNumberStep } from './IdentityNumberStep';
import { phoneFields } from './signInCalls';
import { ownerRoad, publicRoad, type SignUpForm } from './signUpRequests';
import { SignUpPage, type SignUpStep } from './SignUpPage';
import { ContactDetails, NoRecord, PublicForm, UsernameStep } from './signUpSteps';
import { checkAllValidations, isLocalPhone } from './signUpRules';

type Step = 'KEYIN_ID' | 'OTP_VERIFICATION' | 'KEYIN_USERNAME' | 'NO_RECORD' | 'SUBMIT_CONTACT_DETAILS';

interface State extends ScreenState, SignUpForm {
  SIGNUP_STEP: Step;
  /** The second brand's visitor is a homeowner. */
  blnPurchaser: boolean;
  /** Where the code went, masked. */
  strOTPMessage: string;
  destinations: Destination[];
  /** When the last code was sent. */
  sentAt: number;
}

/** What a registration brings, as far as it can be found again. */
interface Account {
  /** By what the server knows whose it is: the identity number, or the e-mail address. */
  owner: string;
  username: string;
  /** Where the owner gets codes: somebody else may have that username. */
  destinations: Destination[];
}

const codeLength = 5;

/** Gives somebody an account: an owner by the identity number, under the second brand also anybody else. */
export class SignUpScreen extends Screen<object, State> {
  protected pageName = 'SignUp';

  state: State = {
    SIGNUP_STEP: 'KEYIN_ID',
    blnPurchaser: false,
    strID: '',
    strName: '',
    strUserEmail: '',
    strCountryCode: '+60',
    strUserMobile: '',
    blnAgree: false,
    strOTPCode: '',
    strOTPMessage: '',
    destinations: [],
    sentAt: 0,
    strUsername: '',
    strContact: '',
  };

  private codeField = React.createRef<TextInput>();

  /** The phone may close the app while its owner reads the mail with the code. */
  protected override keptAs = 'sign-up';
  protected override toKeep() {
    if (this.state.SIGNUP_STEP !== 'OTP_VERIFICATION') return undefined;
    return { ...this.state, strOTPCode: '', bln_Loading: undefined };
  }

  protected onMount() {
    void this.enteredBefore<State>().then((before) => before && stillCounts(before.sentAt) && this.setState(before));
  }

  private get isPublic() {
    return isLumo() && !this.state.blnPurchaser;
  }

  private get road() {
    return this.isPublic ? publicRoad : ownerRoad;
  }

  mayLeave = () => this.askYesNo({ message: 'Cancel account sign up?' });

  private cancelSession = async () => {
    if (await this.askYesNo({ message: 'Cancel session?', no: getLanguage('CANCEL') })) this.goBack();
  };

  /** A request that the user waits for, without a session. */
  private request<T>(call: Omit<ServerCall, 'screen'>): Promise<Outcome<T>> {
    Keyboard.dismiss();
    const rules = { empty: 'ERROR!' as const, ...call.rules };
    return this.call<T>({ token: false, policy: policies.signIn, overlay: 'show', ...call, rules });
  }

  private clickNext = () => {
    const { strID, strCountryCode, strUserMobile } = this.state;
    if (!this.isPublic && !strID) return this.alertDialog('Alert', getLanguage('FIELD_EMPTY'));
    if (this.isPublic && !isLocalPhone(strCountryCode, strUserMobile))
      return this.alertDialog('Alert', 'Please enter a valid phone number.');
    void this.sendCode();
  };

  /** Has a code sent: at first where the server has it go, later by the channel that the user chose. */
  private sendCode = (channel?: Destination['channel']) =>
    this.oneAtATime(async () => {
      const { road } = this;
      const outcome = await this.request<FoundAccount>(road.sendCode(this.state, channel));
      if (!outcome.ok) {
        if (!['stopped', 'refused'].includes(outcome.why)) return;
        // Who has an account can't get another one. The last try may have brought it, though no answer told so.
        const last = this.lastTry;
        const isTheirs = last?.owner === this.account.owner && (await this.answerSoon(this.hasArrived(last)));
        if (isTheirs) {
          await this.tell('Success', `The username ${last.username} is registered. Please log in with it.`, 'OK', 'success');
          return this.openSignIn(last);
        }
        if (outcome.why === 'stopped') this.setState({ SIGNUP_STEP: 'NO_RECORD' });
        return;
      }
      const { news, destinations, strOTPMessage } = road.sent(this.state, outcome.data ?? {}, channel);
      this.setState({ SIGNUP_STEP: 'OTP_VERIFICATION', strOTPMessage, sentAt: Date.now() });
      // What belonged to the person of an earlier lookup is forgotten; a new code for the same one changes neither.
      if (!channel) this.setState({ destinations, strOTPCode: '' });
      if (news) this.alertDialog('Alert', news);
    });

  private clickResendButton = async () => {
    const chosen = await chooseDestination(this, this.state.destinations);
    if (chosen) await this.sendCode(chosen.channel);
  };

  private requestValidationOTP = () =>
    this.oneAtATime(async () => {
      if (this.state.strOTPCode.length < codeLength) return;
      const outcome = await this.request({ ...this.road.checkCode(this.state), rules: { offline: 'send' } });
      if (outcome.ok) return this.setState({ SIGNUP_STEP: 'KEYIN_USERNAME', strOTPCode: '' });
      await allAnswered();
      this.codeField.current?.focus();
    });

  private requestRegisterAccount = () =>
    this.oneAtATime(async () => {
      const username = this.state.strUsername.trim();
      if (!checkAllValidations(username)) return;
      Keyboard.dismiss();
      const question = `Confirm registration using ${username} as your username?`;
      if (
        isLumo() &&
        !(await this.askYesNo({ title: 'Confirmation', message: question, no: 'No', yes: 'Yes', mark: 'question' }))
      )
        return;
      const before = sessionMark();
      const { account, hasArrived } = this;
      // Somebody else's, who has registered here before.
      if (this.lastTry?.owner !== account.owner) forgetLastTry(this.formKey);
      const { lastTry = account } = this;
      const registered = await this.sendEntry({
        entry: account,
        send: () => this.register(username),
        hasArrived,
        nameOf: (sent) => sent.username,
        onlyOne: () => this.openSignIn(lastTry),
      });
      if (!registered) return;
      if (sessionMark() === before) return this.openSignIn(account);
      if (!this.isPublic) storeData('LINK', Global.LINK);
      await this.tell('Success', 'Username successfully registered.', 'OK', 'success');
      this.open('SplashScreen');
    });

  private get account(): Account {
    const { strUserEmail, strID, strUsername, destinations } = this.state;
    return { owner: this.isPublic ? strUserEmail : strID.trim(), username: strUsername.trim(), destinations };
  }

  private get lastTry() {
    return lastTryOf(this.formKey)?.entry as Account | undefined;
  }

  /** The session came with the answer that was lost: a code opens another one. */
  private openSignIn = ({ username }: Account): void => {
    this.open('LoginOTPScreen', { name: username, byPass: false }, 'LoginScreen');
    this.goBack();
  };

  private async register(username: string): Promise<Outcome<UserProfile>> {
    const outcome = await this.request<UserProfile>({ ...this.road.register(this.state), refusalText: whyRefused });
    if (!outcome.ok || (outcome.data && writeSession(outcome.data, username))) return outcome;
    // A profile without a token opens no session.
    serverError(this);
    return { ok: false, why: 'refused', message: '', reply: outcome.reply };
  }

  private hasArrived = async ({ username, destinations }: Account): Promise<boolean> => {
    const outcome = await this.call<FoundAccount>({
      path: Global.USERNAME_AUTH,
      token: false,
      fields: { username, ...phoneFields() },
      rules: policies.background,
    });
    const { email, contact } = (outcome.ok && outcome.data) || {};
    return destinations.some(({ address }) =>
      [email, contact].some((own) => own && sameWords(toLowerCase(own), toLowerCase(address))),
    );
  };

  private requestContactUser = () =>
    this.oneAtATime(async () => {
      const name = this.state.strName.trim();
      const contact = this.state.strContact.trim();
      if (!name || !contact) return this.alertDialog('Alert', getLanguage('FIELD_EMPTY'));
      if (contact.length < 6) return this.alertDialog('Alert', 'Phone number is invalid.');
      const fields = { name, contact: contact.replace(/^0/, '') };
      const send = () => this.request({ path: Global.CONTACT_USER, fields });
      if (!(await this.sendEntry({ entry: fields, send }))) return;
      await this.tell('Thank You', 'Our Customer Support Team will contact you accordingly.', getLanguage('OK'));
      this.open('LoginScreen');
      // Whoever signs up next begins anew, also where the home has opened this page.
      this.goBack();
    });

  private toggleSwitch = () => this.setState(({ blnPurchaser }) => ({ blnPurchaser: !blnPurchaser }));

  private change = (typed: Partial<SignUpForm>) => this.setState(typed as SignUpForm);

  private firstStep() {
    const { blnPurchaser, strID, strName, strUserEmail, strUserMobile, blnAgree } = this.state;
    const complete = this.isPublic ? strName && strUserEmail && strUserMobile && blnAgree : strID;
    return {
      body: (
        <>
          {isLumo() ? <HomeownerSwitch on={blnPurchaser} onToggle={this.toggleSwitch} /> : null}
          {this.isPublic ? (
            <PublicForm form={this.state} onChange={this.change} />
          ) : (
            <IdentityNumberStep value={strID} onChange={(text) => this.setState({ strID: text })} onSubmit={this.clickNext} />
          )}
        </>
      ),
      buttons: <Button title="Next" disabled={isLumo() && !complete} onPress={this.clickNext} />,
    };
  }

  private codeStep() {
    const { strOTPMessage, sentAt, strOTPCode } = this.state;
    return {
      body: (
        <CodeStep
          kind="registration"
          sentTo={strOTPMessage}
          sentAt={sentAt}
          onResend={this.clickResendButton}
          length={codeLength}
          code={strOTPCode}
          onChange={(code) => this.setState({ strOTPCode: code })}
          onSubmit={() => void this.requestValidationOTP()}
          keyboard={this.road.keyboard}
          field={this.codeField}
        />
      ),
      buttons: (
        <ButtonRow>
          <Button kind="secondary" title="Back" onPress={() => this.setState({ SIGNUP_STEP: 'KEYIN_ID', strID: '' })} />
          <Button title="Next" disabled={strOTPCode.length < codeLength} onPress={this.requestValidationOTP} />
        </ButtonRow>
      ),
    };
  }

  private displayStep(): SignUpStep {
    const cancel = <Button kind="secondary" title="Cancel" onPress={this.cancelSession} />;
    switch (this.state.SIGNUP_STEP) {
      case 'KEYIN_ID':
        return this.firstStep();
      case 'OTP_VERIFICATION':
        return this.codeStep();
      case 'KEYIN_USERNAME':
        return {
          body: <UsernameStep form={this.state} onChange={this.change} onSubmit={this.requestRegisterAccount} />,
          buttons: (
            <ButtonRow>
              <Button kind="secondary" title="Back" onPress={() => this.setState({ SIGNUP_STEP: 'OTP_VERIFICATION' })} />
              <Button
                title="Confirm"
                disabled={!checkAllValidations(this.state.strUsername)}
                onPress={this.requestRegisterAccount}
              />
            </ButtonRow>
          ),
        };
      case 'NO_RECORD':
        return {
          body: <NoRecord question="Would you like our Customer Support Team to contact you?" />,
          buttons: (
            <ButtonRow>
              {cancel}
              <Button title="Yes" onPress={() => this.setState({ SIGNUP_STEP: 'SUBMIT_CONTACT_DETAILS' })} />
            </ButtonRow>
          ),
        };
      case 'SUBMIT_CONTACT_DETAILS':
        return {
          body: <ContactDetails form={this.state} onChange={this.change} />,
          buttons: (
            <ButtonRow>
              {cancel}
              <Button title="Submit" onPress={this.requestContactUser} />
            </ButtonRow>
          ),
        };
    }
  }

  render() {
    const { SIGNUP_STEP, bln_Loading } = this.state;
    return (
      <SignUpPage key={SIGNUP_STEP} title="Account Sign Up" onLeft={this.back} loading={bln_Loading} {...this.displayStep()} />
    );
  }
}
