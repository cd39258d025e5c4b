import React from 'react';
import { Keyboard, StyleSheet, type TextInput } from 'react-native';
import { alertDialog, allAnswered, askYesNo, tell } from '@/core/dialogs/alerts';
import { Global, isLumo } from '@/core/Global';
import { Button, ButtonRow, CodeStep, Page, space } from '@/core/kit';
import { openRoute } from '@/core/navigation/openRoute';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Fields } from '@/core/server/request';
import { serverError } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { requestLogout } from '@/core/session/session';
import { ContactChooser, type ChosenContacts, type ClaimContactRecord } from './ContactChooser';
import { masked, newCodeText } from './destinations';
import { IdentityNumberStep } from './IdentityNumberStep';
import { phoneFields } from './signInCalls';
import { hasNoRecord } from './signUpRoads';
import { NoRecord } from './signUpSteps';

interface State extends ScreenState, ChosenContacts {
  SIGNUP_STEP: 'KEYIN_ID' | 'OTP_VERIFICATION' | 'NO_RECORD';
  strID: string;
  strOTPCode: string;
  /** Where the code went, masked. */
  strOTPMessage: string;
  /** When the last code was sent. */
  sentAt: number;
  /** Both accounts, where their contact details differ. */
  arypublic_user: ClaimContactRecord;
  arypurchaser: ClaimContactRecord;
  isConflictVisible: boolean;
}

interface Merged {
  public_user?: ClaimContactRecord | null;
  purchaser?: ClaimContactRecord | null;
}

const codeLength = 5;

/** Makes one account of two: that of a member of the public, and what the developer has on record of the same person's purchase. */
export class ClaimAccount extends Screen<object, State> {
  protected pageName = 'Claim Account';

  state: State = {
    SIGNUP_STEP: 'KEYIN_ID',
    strID: '',
    strOTPCode: '',
    strOTPMessage: '',
    sentAt: 0,
    arypublic_user: {},
    arypurchaser: {},
    isConflictVisible: false,
    selectedEmail: '',
    selectedPhone: '',
    selectedDail_code: '+60',
  };

  private codeField = React.createRef<TextInput>();

  private get number() {
    return this.state.strID.trim();
  }

  protected async onBack() {
    if (await askYesNo({ message: 'Cancel account sign up?' })) this.goBack();
  }

  private clickNext = () =>
    this.oneAtATime(async () => {
      if (!this.state.strID) return;
      Keyboard.dismiss();
      const outcome = await this.call<{ user?: ClaimContactRecord }>({
        path: Global.PUBLIC_VALIDATE_IC,
        token: false,
        fields: { nric: this.number, type: '' },
        policy: policies.signIn,
        rules: { empty: 'ERROR!' },
        gate: hasNoRecord,
        overlay: 'show',
      });
      if (!outcome.ok) {
        if (outcome.why === 'stopped') this.setState({ SIGNUP_STEP: 'NO_RECORD' });
        return;
      }
      const purchaser = outcome.data?.user;
      if (!purchaser) return alertDialog('Alert', 'ERROR!');
      this.setState({ strOTPMessage: destinationOf(purchaser), strOTPCode: '' });
      await this.requestEmailOTPPublic();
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
    alertDialog('Alert', newCodeText('email address.'));
  };

  private clickCheckOTPCode = () =>
    this.oneAtATime(async () => {
      if (this.state.strOTPCode.length < codeLength) return;
      Keyboard.dismiss();
      const { push_token, ...versions } = phoneFields();
      const fields = { OTP: '1', code: this.state.strOTPCode, push_token, voip_push_token: Global.VOIP_PUSHTOKEN, ...versions };
      if (await this.requestValidateMerge(fields)) return;
      await allAnswered();
      this.codeField.current?.focus();
    });

  private clickContinue = () =>
    this.oneAtATime(async () => {
      const { selectedEmail, selectedPhone, selectedDail_code, arypublic_user, arypurchaser } = this.state;
      const sure = await askYesNo({
        title: 'Confirm to use the following contact details to finalize your account registration?',
        message: `Email Address\n${selectedEmail}\n\nContact No.\n${selectedDail_code}${selectedPhone}`,
        no: 'Reselect',
        yes: 'Continue',
        mark: 'question',
      });
      if (!sure) return;
      const { os_version, app_version } = phoneFields();
      await this.requestValidateMerge({
        OTP: '0',
        public_user_id: arypublic_user.id,
        user_id: arypurchaser.id,
        email: selectedEmail,
        dial_code: selectedDail_code,
        contact: selectedPhone,
        os_version,
        app_version,
      });
    });

  /** Checks the code, or merges with the chosen details. The server may ask which details to keep; else the accounts are one. */
  private async requestValidateMerge(fields: Fields): Promise<boolean> {
    const outcome = await this.call<Merged>({
      path: Global.PUBLIC_VALIDATE_OTP,
      fields: { ic_passport: this.number, ...fields },
      information: false,
      policy: policies.signIn,
      rules: { offline: 'send', empty: 'silent' },
      overlay: 'show',
    });
    if (!outcome.ok) {
      if (outcome.why === 'refused' && !outcome.message) serverError();
      return false;
    }
    const { public_user, purchaser } = outcome.data ?? {};
    if (public_user && purchaser) {
      this.setState((before) => ({
        isConflictVisible: true,
        arypublic_user: public_user,
        arypurchaser: purchaser,
        ...stillOffered(before, [public_user, purchaser]),
      }));
      return true;
    }
    this.setState({ isConflictVisible: false });
    await tell('Success', 'You have successfully registered as purchaser.', 'OK', 'success');
    requestLogout();
    openRoute('LoginScreen');
    return true;
  }

  private toFirstStep = () => this.setState({ SIGNUP_STEP: 'KEYIN_ID', strID: '' });

  private displayStep(): { body: React.ReactNode; buttons: React.ReactNode } {
    const { SIGNUP_STEP, strID, strOTPCode, strOTPMessage, sentAt } = this.state;
    const back = <Button kind="secondary" title="Back" onPress={this.toFirstStep} />;
    switch (SIGNUP_STEP) {
      case 'KEYIN_ID':
        return {
          body: (
            <IdentityNumberStep
              value={strID}
              onChange={(text) => this.setState({ strID: text })}
              onSubmit={() => void this.clickNext()}
            />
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
    const { bln_Loading, isConflictVisible, arypublic_user, arypurchaser } = this.state;
    const { body, buttons } = this.displayStep();
    return (
      <Page
        scroll
        title="Purchaser Sign Up"
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        loadingMessage="Please Wait"
        footer={buttons}
        style={styles.page}
        layers={
          isConflictVisible ? (
            <ContactChooser
              records={[arypublic_user, arypurchaser]}
              chosen={this.state}
              onChoose={(choice) => this.setState(choice as ChosenContacts)}
              onCancel={this.back}
              onContinue={() => void this.clickContinue()}
              onClose={() => this.setState({ isConflictVisible: false })}
            />
          ) : null
        }
      >
        {body}
      </Page>
    );
  }
}

/** Where the purchaser gets the code, masked. */
function destinationOf({ email, dial_code, contact }: ClaimContactRecord): string {
  if (email) return `${masked({ channel: 'email', address: email })}.`;
  return contact ? `${masked({ channel: 'otp', address: (dial_code ?? '') + contact })}.` : '';
}

/** What was chosen before, as far as the present accounts have it. */
function stillOffered({ selectedEmail, selectedPhone }: ChosenContacts, records: ClaimContactRecord[]): ChosenContacts {
  const phone = records.find(({ contact }) => contact && contact === selectedPhone);
  return {
    selectedEmail: records.some(({ email }) => email === selectedEmail) ? selectedEmail : '',
    selectedPhone: phone?.contact ?? '',
    selectedDail_code: phone?.dial_code ?? '+60',
  };
}

const styles = StyleSheet.create({ page: { paddingVertical: space.xl } });
