import React from 'react';
import { Keyboard, type TextInput } from 'react-native';
import { allAnswered } from '@/core/dialogs';
import { Global, isLumo } from '@/core/Global';
import { breakable, Button, ButtonRow, CodeStep } from '@/kit';
import type { UserProfile } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { callServer, type ServerCall } from '@/core/server/call';
import type { Fields } from '@/core/server/request';
import { serverError } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { lastTryOf } from '@/core/server/sendEntry';
import { saysExpired } from '@/core/session/expiry';
import { requestLogout } from '@/core/session/logout';
import { chooseContacts, type ChosenContacts, type ClaimContactRecord } from './ClaimContactChooser';
import { masked, newCodeText, stillCounts } from './oneTimeCodes';
import { IdentityNumberStep } from './IdentityNumberStep';
import { phoneFields } from './signInCalls';
import { hasNoRecord } from './signUpRequests';
import { SignUpPage, type SignUpStep } from './SignUpPage';
import { NoRecord } from './signUpSteps';

interface State extends ScreenState {
  SIGNUP_STEP: 'KEYIN_ID' | 'OTP_VERIFICATION' | 'NO_RECORD';
  strID: string;
  strOTPCode: string;
  /** Where the code went, masked. */
  strOTPMessage: string;
  /** When the last code was sent. */
  sentAt: number;
}

/** Both accounts, where their contact details differ. */
interface Merged {
  public_user?: ClaimContactRecord;
  purchaser?: ClaimContactRecord;
}

/** What a claim sends, as far as it can be found again; contact details where two accounts differ in them. */
interface Claim {
  number: string;
  email?: string;
  phone?: string;
}

const codeLength = 5;

/** Makes one account of two: that of a member of the public, and what the developer has on record of the same person's purchase. */
export class ClaimAccount extends Screen<object, State> {
  protected pageName = 'Claim Account';

  state: State = { SIGNUP_STEP: 'KEYIN_ID', strID: '', strOTPCode: '', strOTPMessage: '', sentAt: 0 };

  private codeField = React.createRef<TextInput>();

  /** The phone may close the app while its owner reads the mail with the code. */
  protected override keptAs = 'claim';
  protected override toKeep() {
    if (this.state.SIGNUP_STEP !== 'OTP_VERIFICATION') return undefined;
    return { ...this.state, strOTPCode: '', bln_Loading: undefined };
  }

  protected onMount() {
    void this.enteredBefore<State>().then((before) => before && stillCounts(before.sentAt) && this.setState(before));
  }

  private get number() {
    return this.state.strID.trim();
  }

  mayLeave = () => this.askYesNo({ message: 'Cancel account sign up?' });

  private clickNext = () =>
    this.oneAtATime(async () => {
      if (!this.state.strID) return;
      Keyboard.dismiss();
      const outcome = await this.readFirst((press) => this.requestPurchaser(this.number, { screen: press }));
      if (!outcome.ok) {
        if (outcome.why !== 'stopped') return;
        // A purchase that has an owner can't be claimed. The last try may have made the user its owner.
        const last = lastTryOf(this.formKey)?.entry as Claim | undefined;
        if (last?.number === this.number && (await this.answerSoon(this.hasArrived(last)))) return this.finish({});
        this.setState({ SIGNUP_STEP: 'NO_RECORD' });
        return;
      }
      const purchaser = outcome.data?.user;
      if (!purchaser) return this.alertDialog('Alert', 'ERROR!');
      this.setState({ strOTPMessage: destinationOf(purchaser), strOTPCode: '' });
      await this.requestEmailOTPPublic();
    });

  /** Looks for a purchase that waits for its owner; `stopped` says that there is none. */
  private requestPurchaser = (nric: string, how: Partial<ServerCall>) =>
    callServer<{ user?: ClaimContactRecord }>({
      path: Global.PUBLIC_VALIDATE_IC,
      token: false,
      fields: { nric, type: '' },
      policy: policies.signIn,
      rules: { empty: 'ERROR!' },
      gate: hasNoRecord,
      ...how,
    });

  private requestEmailOTPPublic = async () => {
    const outcome = await this.call({
      path: Global.PUBLIC_REQUEST_EMAIL,
      token: false,
      fields: { ic_passport: this.number, ...phoneFields() },
      information: false,
      policy: policies.signIn,
      rules: { offline: 'send' },
      overlay: 'show',
    });
    if (!outcome.ok) return;
    this.setState({ SIGNUP_STEP: 'OTP_VERIFICATION', sentAt: Date.now() });
    this.alertDialog('Alert', newCodeText('email address.'));
  };

  private clickCheckOTPCode = () =>
    this.oneAtATime(async () => {
      const code = this.state.strOTPCode;
      if (code.length < codeLength) return;
      Keyboard.dismiss();
      const { push_token, ...versions } = phoneFields();
      const fields = { OTP: '1', code, push_token, voip_push_token: Global.VOIP_PUSHTOKEN, ...versions };
      const merged = await this.requestValidateMerge(fields);
      if (merged) return this.finish(merged);
      await allAnswered();
      this.codeField.current?.focus();
    });

  /** As long as the server has two sets of contact details, the user chooses; after that both accounts are one. */
  private async finish(merged: Merged) {
    let chosen: ChosenContacts = { selectedEmail: '', selectedPhone: '', selectedDail_code: '' };
    while (merged.public_user && merged.purchaser) {
      const { public_user, purchaser } = merged;
      const answer = await chooseContacts(this, [public_user, purchaser], chosen);
      if (!answer) return;
      chosen = answer.chosen;
      if (!answer.go) {
        if (await this.mayBeLeft()) return this.goBack();
      } else if (await this.askToKeep(chosen)) {
        const { os_version, app_version } = phoneFields();
        const fields = {
          OTP: '0',
          public_user_id: public_user.id,
          user_id: purchaser.id,
          email: chosen.selectedEmail,
          dial_code: chosen.selectedDail_code,
          contact: chosen.selectedPhone,
          os_version,
          app_version,
        };
        merged = (await this.requestValidateMerge(fields, chosen)) ?? merged;
      }
    }
    await this.tell('Success', 'You have successfully registered as purchaser.', 'OK', 'success');
    requestLogout('sign in');
  }

  private askToKeep = ({ selectedEmail, selectedPhone, selectedDail_code }: ChosenContacts) =>
    this.askYesNo({
      title: 'Confirm to use the following contact details to finalize your account registration?',
      message: `Email Address\n${breakable(selectedEmail)}\n\nContact No.\n${selectedDail_code}${selectedPhone}`,
      no: 'Reselect',
      yes: 'Continue',
      mark: 'question',
    });

  /** Checks the code, or merges with the chosen details. Nothing when that failed, which has been told. */
  private async requestValidateMerge(fields: Fields, chosen?: ChosenContacts): Promise<Merged | undefined> {
    let merged: Merged = {};
    const send = async () => {
      const outcome = await this.call<Merged>({
        path: Global.PUBLIC_VALIDATE_OTP,
        fields: { ic_passport: this.number, ...fields },
        information: false,
        policy: policies.signIn,
        rules: { offline: 'send', empty: 'silent' },
        overlay: 'show',
      });
      if (outcome.ok) merged = outcome.data ?? {};
      else if (outcome.why === 'refused' && !outcome.message) serverError(this);
      return outcome;
    };
    const { selectedEmail: email, selectedPhone, selectedDail_code } = chosen ?? {};
    const claimed = await this.sendEntry<Claim>({
      entry: { number: this.number, email, phone: chosen && `${selectedDail_code}${selectedPhone}` },
      send,
      hasArrived: this.hasArrived,
      nameOf: (sent) => `${sent.email}, ${sent.phone}`,
      onlyOne: () => this.finish({}),
    });
    return claimed ? merged : undefined;
  }

  /** Whether the user has become the purchase's owner, although no answer told so. */
  private hasArrived = async ({ number }: Claim): Promise<boolean> => {
    const purchaser = await this.requestPurchaser(number, { rules: policies.background });
    if (purchaser.ok || purchaser.why !== 'stopped') return false;
    // It has found an owner, who may be somebody else.
    const own = await this.call<UserProfile>({ path: Global.PROFILE, rules: policies.background });
    if (own.ok) return own.data?.roles?.[0]?.display_name === 'Owner';
    // The account that asks may have gone into the other one.
    return saysExpired(own.message);
  };

  private toFirstStep = () => this.setState({ SIGNUP_STEP: 'KEYIN_ID', strID: '' });

  private displayStep(): SignUpStep {
    const { SIGNUP_STEP, strID, strOTPCode, strOTPMessage, sentAt } = this.state;
    const back = <Button kind="secondary" title="Back" onPress={this.toFirstStep} />;
    switch (SIGNUP_STEP) {
      case 'KEYIN_ID':
        return {
          body: (
            <IdentityNumberStep value={strID} onChange={(text) => this.setState({ strID: text })} onSubmit={this.clickNext} />
          ),
          buttons: <Button title="Next" disabled={!strID} onPress={this.clickNext} />,
        };
      case 'OTP_VERIFICATION':
        return {
          body: (
            <CodeStep
              kind="registration"
              sentTo={strOTPMessage}
              sentAt={sentAt}
              onResend={() => this.oneAtATime(this.requestEmailOTPPublic)}
              length={codeLength}
              code={strOTPCode}
              onChange={(code) => this.setState({ strOTPCode: code })}
              onSubmit={() => void this.clickCheckOTPCode()}
              keyboard="number-pad"
              field={this.codeField}
            />
          ),
          buttons: (
            <ButtonRow>
              {back}
              <Button title="Next" disabled={strOTPCode.length < codeLength} onPress={this.clickCheckOTPCode} />
            </ButtonRow>
          ),
        };
      case 'NO_RECORD':
        return { body: <NoRecord />, buttons: back };
    }
  }

  render() {
    // Only the second brand has accounts of the public.
    if (!isLumo()) return null;
    const { SIGNUP_STEP, bln_Loading } = this.state;
    return (
      <SignUpPage key={SIGNUP_STEP} title="Purchaser Sign Up" onLeft={this.back} loading={bln_Loading} {...this.displayStep()} />
    );
  }
}

/** Where the purchaser gets the code, masked. */
function destinationOf({ email, dial_code, contact }: ClaimContactRecord): string {
  if (email) return `${masked({ channel: 'email', address: String(email) })}.`;
  return contact ? `${masked({ channel: 'otp', address: `${dial_code ?? ''}${contact}` })}.` : '';
}
