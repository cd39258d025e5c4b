import React from 'react';
import { Keyboard, StyleSheet, Switch, View } from 'react-native';
import { alertDialog, askYesNo, tell, showAlert } from '@/core/dialogs/alerts';
import { noInternet } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { Global, isLumo } from '@/core/Global';
import { AppText, brandColours, Button, Card, colours, Field, Icon, ModalCard, Page, space } from '@/core/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/strings/getLanguage';
import { IdentityNumberStep } from './IdentityNumberStep';
import { destinationsOf, masked, type FoundAccount } from './destinations';

interface State extends ScreenState {
  strID: string;
  strEmail: string;
  /** The second brand's homeowners are found by their identity number, everybody else by e-mail. */
  blnPurchaser: boolean;
  isSuccess: boolean;
  strSuccess: string;
  isWarning: boolean;
  strWarning: string;
}

type Mode = 'ID' | 'EMAIL&CONTACT';

/** Has the server send a forgotten username to the address or number on record. */
export class ForgotUsernameScreen extends Screen<object, State> {
  protected pageName = 'FORGOT USERNAME SCREEN';

  state: State = {
    bln_Loading: false,
    strID: '',
    strEmail: '',
    blnPurchaser: false,
    isSuccess: false,
    strSuccess: '',
    isWarning: false,
    strWarning: '',
  };

  private get mode(): Mode {
    return !isLumo() || this.state.blnPurchaser ? 'ID' : 'EMAIL&CONTACT';
  }

  private get entry(): string {
    return this.mode === 'ID' ? this.state.strID : this.state.strEmail;
  }

  protected async onBack() {
    if (await askYesNo({ message: 'Cancel forgot username?' })) this.toLogin();
  }

  private toLogin = () => this.open('LoginScreen');

  private clickNext = () => {
    Keyboard.dismiss();
    if (!this.entry) return alertDialog('Alert', getLanguage('FIELD_EMPTY'));
    if (!Global.INTERNET) return noInternet();
    void this.requestForgotUsername(this.mode, this.entry.trim());
  };

  private async requestForgotUsername(mode: Mode, value: string) {
    const byId = mode === 'ID';
    const outcome = await this.call<FoundAccount>({
      path: Global.FORGOTUSERNAME,
      token: false,
      fields: byId ? { ic_passport: value.replace(/-/g, '') } : { email: value },
      information: byId,
      policy: policies.signIn,
      rules: { refusal: 'silent', empty: 'silent' },
      overlay: isLumo() ? 'show' : undefined,
    });
    if (this.gone) return;
    if (outcome.ok) {
      if (!outcome.data) return;
      const message = usernameSent(outcome.data);
      this.setState({ isSuccess: true, strSuccess: message });
      if (!byId) return;
      await tell(getLanguage('ALERT'), message);
      this.toLogin();
    } else if (outcome.why === 'refused') this.refused(byId, outcome.message);
  }

  private refused(byId: boolean, message: string) {
    if (byId && message === 'Invalid IC/Passport.') {
      const text =
        'ID number entered incorrect / not found.\nPlease enter email or contact number to retrieve your username alternatively.';
      // The second brand has an e-mail entry behind its switch, which "OK" brings up.
      return showAlert(getLanguage('ALERT'), text, [
        { text: 'Cancel', style: 'destructive', onPress: () => this.setState({ strID: '' }) },
        { text: 'OK', onPress: () => this.setState({ blnPurchaser: false }) },
      ]);
    }
    const text = message || getLanguage('SERVER_ERROR');
    this.setState({ isWarning: true, strWarning: text });
    if (byId) alertDialog('Alert', text);
  }

  private toggleSwitch = () => this.setState(({ blnPurchaser }) => ({ blnPurchaser: !blnPurchaser }));

  private displayContent() {
    const { strEmail, strID } = this.state;
    if (this.mode === 'ID')
      return <IdentityNumberStep value={strID} onChange={(text) => this.setState({ strID: text })} multiline={!isLumo()} />;
    return (
      <View style={styles.step}>
        <AppText kind="heading">Enter your email address</AppText>
        <AppText colour={colours.inkSoft}>Please enter email to retrieve username.</AppText>
        <Field
          placeholder="Enter Email Address"
          value={strEmail}
          onChangeText={(text) => this.setState({ strEmail: text })}
          keyboardType="email-address"
          autoCapitalize="none"
          autoComplete="email"
        />
      </View>
    );
  }

  /** The second brand shows the outcome on a card of its own. */
  private displayCard() {
    const { isSuccess, strSuccess, isWarning, strWarning } = this.state;
    if (!isLumo() || (!isSuccess && !isWarning)) return null;
    const close = () => {
      this.setState({ isSuccess: false, isWarning: false });
      if (isSuccess) this.toLogin();
    };
    return (
      <ModalCard onClose={close} style={styles.card}>
        <Icon name={isSuccess ? 'success' : 'warning'} size={56} colour={isSuccess ? colours.success : colours.danger} />
        <AppText kind="title">{isSuccess ? 'Success' : 'Alert'}</AppText>
        <AppText centred colour={colours.inkSoft}>
          {isSuccess ? strSuccess : strWarning}
        </AppText>
        <Button title={isSuccess ? 'OK' : 'Try Again'} onPress={close} style={styles.wide} />
      </ModalCard>
    );
  }

  render() {
    const { blnPurchaser, bln_Loading } = this.state;
    const lumo = isLumo();
    return (
      <Page
        scroll
        title="Forgot Username"
        left="close"
        onLeft={this.back}
        loading={lumo && bln_Loading}
        loadingMessage="Loading"
        layers={this.displayCard()}
        footer={<Button title="Retrieve" onPress={this.clickNext} disabled={lumo && !this.entry} />}
      >
        {lumo ? (
          <Card style={styles.band}>
            <AppText style={styles.question}>Are you a Cendana Homeowner?</AppText>
            <Switch
              accessibilityLabel="Are you a Cendana Homeowner?"
              value={blnPurchaser}
              onValueChange={this.toggleSwitch}
              trackColor={{ true: brandColours().bar }}
            />
          </Card>
        ) : null}
        {this.displayContent()}
      </Page>
    );
  }
}

function usernameSent(account: FoundAccount): string {
  const { first } = destinationsOf(account);
  return `Username have been sent to ${first ? masked(first) : ''}.`;
}

const styles = StyleSheet.create({
  band: { flexDirection: 'row', alignItems: 'center' },
  question: { flex: 1 },
  step: { gap: space.s },
  card: { alignItems: 'center' },
  wide: { alignSelf: 'stretch' },
});
