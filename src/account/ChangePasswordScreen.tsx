import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { AppText, Button, colours, Field, IconButton, Page, touchSize } from '@/kit';
import { hideKeyboard } from '@/core/phone/phone';
import { Screen, type ScreenState } from '@/core/Screen';
import { fateOf } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { requestLogout } from '@/core/session/logout';
import { readData, removeData, storeData } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';
import { isAllowedPassword } from './passwordRule';

interface State extends ScreenState {
  strOldPassword: string;
  strNewPassword: string;
  strConfirmPassword: string;
}

/** Kept until the session ends: a change went out without an answer, and nobody knows which password holds. */
const unanswered = 'PASSWORD_UNANSWERED';

/** Replaces the user's password, after which they sign in again. Who signs in for the first time has to pass here. */
export class ChangePasswordScreen extends Screen<object, State> {
  protected pageName = 'ChangePassword';
  state: State = { strOldPassword: '', strNewPassword: '', strConfirmPassword: '' };

  protected onMount(): void {
    Global.CURRENT_PAGE = 'CHANGEPASSWORD';
  }

  private get mustChange(): boolean {
    return Global.FTL === 'YES';
  }

  mayLeave = async (): Promise<boolean> => {
    const { strOldPassword, strNewPassword, strConfirmPassword } = this.state;
    return !(strOldPassword || strNewPassword || strConfirmPassword) || this.askYesNo({ message: 'Cancel change password?' });
  };

  protected onBack(): void {
    if (this.mustChange) return;
    Global.CURRENT_PAGE = 'PROFILE';
    this.goBack();
  }

  private resetClick = () =>
    this.oneAtATime(async () => {
      hideKeyboard();
      const { strOldPassword, strNewPassword, strConfirmPassword } = this.state;
      const [old, password, again] = [strOldPassword, strNewPassword, strConfirmPassword].map(trimText) as [
        string,
        string,
        string,
      ];
      if (!strOldPassword || !isAllowedPassword(password) || !isAllowedPassword(again))
        return this.alertDialog('Alert', getLanguage('CHANGE_PASSWORD_ALERT1'));
      if (password !== again) return this.alertDialog('Alert', getLanguage('CHANGE_PASSWORD_ALERT2'));
      await this.requestChangePassword(old, again);
    });

  private async requestChangePassword(password: string, new_password: string): Promise<void> {
    const before = readData(unanswered);
    // At once: the app may be closed before the answer is there.
    storeData(unanswered, 'YES');
    const outcome = await this.call({
      path: Global.CHANGEPASSWORD,
      fields: { password, new_password },
      policy: policies.signIn,
      rules: { offline: 'alert', tokenExpired: 'session', userNotFound: 'logout', empty: 'refusal', network: 'plain' },
      overlay: 'show',
    });
    if (outcome.ok) {
      // Whoever closes the app now isn't asked for it again. A full phone has room for that, too.
      removeData('FTL_MODE');
      await this.tell(getLanguage('ALERT'), 'Your password has been changed successfully.', getLanguage('OK'));
      return requestLogout();
    }
    if (!Global.TOKEN) return;
    const fate = fateOf(outcome);
    if (!before && fate !== 'unanswered') removeData(unanswered);
    else if (fate !== 'unsent') await this.offerSignIn();
  }

  /** A one-time code needs no password, and the answer to it says whether it must still be changed. */
  private async offerSignIn(): Promise<void> {
    const message = 'Your password may have been changed already.\n\nLog in again with a one-time code to find out?';
    if (await this.askYesNo({ message, no: 'Not Now', yes: 'Log In', noStyle: 'cancel' })) requestLogout('sign in');
  }

  render() {
    const { strOldPassword, strNewPassword, strConfirmPassword, bln_Loading } = this.state;
    return (
      <Page
        title={getLanguage('CHANGE_PASSWORD')}
        left={this.mustChange ? undefined : 'back'}
        onLeft={this.back}
        scroll
        loading={bln_Loading}
        footer={<Button title={getLanguage('SAVE')} onPress={this.resetClick} />}
      >
        <PasswordField
          label={getLanguage('OLD_PASSWORD')}
          value={strOldPassword}
          onChange={(text) => this.setState({ strOldPassword: text })}
        />
        <PasswordField
          isNew
          label={getLanguage('NEW_PASSWORD')}
          value={strNewPassword}
          onChange={(text) => this.setState({ strNewPassword: text })}
        />
        <PasswordField
          isNew
          label={getLanguage('CONFIRM_PASSWORD')}
          value={strConfirmPassword}
          onChange={(text) => this.setState({ strConfirmPassword: text })}
        />
        <AppText kind="small" colour={colours.dangerText}>
          {'* '}
          {getLanguage('CHANGE_PASSWORD_LABEL1')} <Strong>6</Strong> {getLanguage('CHANGE_PASSWORD_LABEL2')} <Strong>20</Strong>{' '}
          {getLanguage('CHANGE_PASSWORD_LABEL3')} <Strong>0-9</Strong>, {getLanguage('CHANGE_PASSWORD_LABEL4')}{' '}
          <Strong>a-z</Strong> {getLanguage('CHANGE_PASSWORD_LABEL5')} <Strong>A-Z.</Strong>
        </AppText>
      </Page>
    );
  }
}

const Strong = ({ children }: { children: string }) => (
  <AppText kind="small" bold colour={colours.dangerText}>
    {children}
  </AppText>
);

interface PasswordProps {
  label: string;
  value: string;
  onChange: (text: string) => void;
  /** The phone may suggest one. */
  isNew?: boolean;
}

/** A password that only its eye shows. */
function PasswordField({ label, value, onChange, isNew }: PasswordProps) {
  const [hidden, setHidden] = React.useState(true);
  return (
    <View>
      <Field
        label={label}
        placeholder={label}
        value={value}
        onChangeText={onChange}
        secureTextEntry={hidden}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete={isNew ? 'new-password' : 'current-password'}
        style={styles.field}
      />
      <IconButton
        icon={hidden ? 'show' : 'hide'}
        label={`${hidden ? 'Show' : 'Hide'} ${label}`}
        colour={colours.inkSoft}
        onPress={() => setHidden(!hidden)}
        style={styles.eye}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { paddingRight: touchSize },
  eye: { position: 'absolute', right: 2, bottom: 2 },
});
