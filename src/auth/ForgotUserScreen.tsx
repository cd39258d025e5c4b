import { Keyboard } from 'react-native';
import { isValidEmail } from '@/core/helpers/text';
import { Button, ButtonRow, Field, Page, PhoneField, Select } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';
import { askForOtherWay, requestForgotUsername, type Known } from './requestForgotUsername';
import { IdentityNumberStep } from './IdentityNumberStep';
import { StepHeading } from './StepHeading';

interface State extends ScreenState {
  STEP_FORGOT: 'KEYIN_ID' | 'KEYIN_EMAIL&CONTACT';
  strID: string;
  /** Whether the account is looked for by e-mail address ("1") or by phone number ("2"). */
  strType: string;
  strEmailContact: string;
  strCountryCode: string;
}

const arrayType = [
  { label: 'Email', value: '1' },
  { label: 'Contact Number', value: '2' },
];

/** Has the server send a forgotten username: first by identity number, then by e-mail address or phone number. */
export class ForgotUserScreen extends Screen<object, State> {
  protected pageName = 'ForgotUsername';

  state: State = { STEP_FORGOT: 'KEYIN_ID', strID: '', strType: '1', strEmailContact: '', strCountryCode: '+60' };

  mayLeave = () => this.askYesNo({ message: 'Cancel forgot username?' });

  private clickNext = () =>
    this.oneAtATime(async () => {
      Keyboard.dismiss();
      const { strID } = this.state;
      if (!strID) return this.alertDialog('Alert', getLanguage('FIELD_EMPTY'));
      await this.retrieve({ ic_passport: strID });
    });

  private clickRetrieveButton = () =>
    this.oneAtATime(async () => {
      Keyboard.dismiss();
      const { strType, strCountryCode } = this.state;
      const typed = this.state.strEmailContact.trim();
      if (!typed) return this.alertDialog('Alert', getLanguage('FIELD_EMPTY'));
      if (strType === '1') {
        if (!isValidEmail(typed)) return this.alertDialog('Alert', getLanguage('EMAIL_NOT_VALID'));
        return this.retrieve({ email: typed });
      }
      if (typed.length < 6) return this.alertDialog('Alert', 'Phone number is invalid.');
      await this.retrieve({ contact: typed.replace(/^0/, ''), dial_code: strCountryCode });
    });

  private async retrieve(by: Known) {
    const { sent, unknownNumber, refused } = await requestForgotUsername(this, by);
    if (refused) this.alertDialog('Alert', refused);
    if (unknownNumber) {
      if (await askForOtherWay(this)) this.setState({ STEP_FORGOT: 'KEYIN_EMAIL&CONTACT' });
      else this.setState({ strID: '' });
    }
    if (!sent) return;
    await this.tell(getLanguage('ALERT'), sent);
    this.goBack();
  }

  private chooseType = async () => {
    const strType = await this.pickFrom('Please select an option', undefined, arrayType, this.state.strType);
    if (strType) this.setState({ strType, strEmailContact: '' });
  };

  private type = (strEmailContact: string) => this.setState({ strEmailContact });

  private displayNumberStep() {
    return (
      <IdentityNumberStep
        value={this.state.strID}
        onChange={(strID) => this.setState({ strID })}
        text="Please enter required details to retrieve username."
        placeholder="Ex. 9001011456"
        onSubmit={this.clickNext}
      />
    );
  }

  private displayOtherStep() {
    const { strType, strEmailContact, strCountryCode } = this.state;
    return (
      <>
        <StepHeading title="Enter Email / Contact Number" text="Please select an option to retrieve username." />
        <Select
          placeholder="Please select an option"
          text={arrayType.find(({ value }) => value === strType)?.label}
          onPress={() => void this.chooseType()}
        />
        {strType === '1' ? (
          <Field
            kind="email"
            placeholder="Email Addreess"
            value={strEmailContact}
            onChangeText={this.type}
            onEnter={this.clickRetrieveButton}
          />
        ) : (
          <PhoneField
            placeholder="Contact No."
            code={strCountryCode}
            onCode={(code) => this.setState({ strCountryCode: code })}
            number={strEmailContact}
            onNumber={this.type}
            onEnter={this.clickRetrieveButton}
          />
        )}
      </>
    );
  }

  render() {
    const { STEP_FORGOT, bln_Loading } = this.state;
    const first = STEP_FORGOT === 'KEYIN_ID';
    return (
      <Page
        key={STEP_FORGOT}
        scroll
        title="Forgot Username"
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        loadingMessage="Please Wait"
        footer={
          first ? (
            <Button title="Retrieve" onPress={this.clickNext} />
          ) : (
            <ButtonRow>
              <Button
                kind="plain"
                title="< Back"
                onPress={() => this.setState({ STEP_FORGOT: 'KEYIN_ID', strID: '', strEmailContact: '' })}
              />
              <Button title="Retrieve" onPress={this.clickRetrieveButton} />
            </ButtonRow>
          )
        }
      >
        {first ? this.displayNumberStep() : this.displayOtherStep()}
      </Page>
    );
  }
}
