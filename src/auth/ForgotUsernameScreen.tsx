import { Keyboard } from 'react-native';
import { isLumo } from '@/core/Global';
import { Button, Field, Page } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';
import { askForOtherWay, requestForgotUsername } from './requestForgotUsername';
import { HomeownerSwitch } from './HomeownerSwitch';
import { IdentityNumberStep } from './IdentityNumberStep';
import { StepHeading } from './StepHeading';

interface State extends ScreenState {
  strID: string;
  strEmail: string;
  /** The second brand's homeowners are found by their identity number, everybody else by e-mail. */
  blnPurchaser: boolean;
}

/** Has the server send a forgotten username to the address or number on record. */
export class ForgotUsernameScreen extends Screen<object, State> {
  protected pageName = 'FORGOT USERNAME SCREEN';

  state: State = { strID: '', strEmail: '', blnPurchaser: false };

  private get byNumber() {
    return !isLumo() || this.state.blnPurchaser;
  }

  private get entry() {
    return this.byNumber ? this.state.strID : this.state.strEmail;
  }

  mayLeave = () => this.askYesNo({ message: 'Cancel forgot username?' });

  protected async onBack() {
    if (await this.mayBeLeft()) this.open('LoginScreen');
  }

  private clickNext = () =>
    this.oneAtATime(async () => {
      Keyboard.dismiss();
      if (!this.entry) return this.alertDialog('Alert', getLanguage('FIELD_EMPTY'));
      const by = this.byNumber ? { ic_passport: this.entry } : { email: this.entry.trim() };
      const { sent, unknownNumber, refused } = await requestForgotUsername(this, by);
      if (sent) {
        await (isLumo() ? this.tell('Success', sent, 'OK', 'success') : this.tell(getLanguage('ALERT'), sent));
        this.open('LoginScreen');
      } else if (unknownNumber) {
        // The second brand has an e-mail entry behind its switch.
        if (await askForOtherWay(this)) this.setState({ blnPurchaser: false });
        else this.setState({ strID: '' });
      } else if (refused) {
        await (isLumo() ? this.tell('Alert', refused, 'Try Again', 'warning') : this.tell('Alert', refused));
      }
    });

  private toggleSwitch = () => this.setState(({ blnPurchaser }) => ({ blnPurchaser: !blnPurchaser }));

  render() {
    const { strID, strEmail, blnPurchaser, bln_Loading } = this.state;
    const lumo = isLumo();
    return (
      <Page
        scroll
        title="Forgot Username"
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        loadingMessage="Loading"
        footer={<Button title="Retrieve" onPress={this.clickNext} disabled={lumo && !this.entry} />}
      >
        {lumo ? <HomeownerSwitch on={blnPurchaser} onToggle={this.toggleSwitch} /> : null}
        {this.byNumber ? (
          <IdentityNumberStep
            value={strID}
            onChange={(text) => this.setState({ strID: text })}
            onSubmit={this.clickNext}
            multiline={!lumo}
          />
        ) : (
          <>
            <StepHeading title="Enter your email address" text="Please enter email to retrieve username." />
            <Field
              kind="email"
              placeholder="Enter Email Address"
              value={strEmail}
              onChangeText={(text) => this.setState({ strEmail: text })}
              onEnter={this.clickNext}
            />
          </>
        )}
      </Page>
    );
  }
}
