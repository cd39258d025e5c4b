import { Keyboard } from 'react-native';
import { Global } from '@/core/Global';
import { isValidEmail } from '@/core/helpers/text';
import { AppText, Button, colours, Field, Page } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { getLanguage } from '@/core/getLanguage';

interface State extends ScreenState {
  strEmail: string;
}

/** Has the server send a link with which a password is reset. */
export class ForgotScreen extends Screen<object, State> {
  protected pageName = 'ForgotPassword';

  state: State = { strEmail: '' };

  protected onMount() {
    Global.CURRENT_PAGE = 'FORGOT';
  }

  private resetClick = () =>
    this.oneAtATime(async () => {
      const { strEmail } = this.state;
      Keyboard.dismiss();
      if (!strEmail) return this.alertDialog('Alert', getLanguage('EMAIL_EMPTY'));
      if (!isValidEmail(strEmail)) return this.alertDialog('Alert', getLanguage('EMAIL_NOT_VALID'));
      const outcome = await this.call({
        path: Global.FORGOTPASSWORD,
        token: false,
        fields: { email: strEmail },
        rules: { code503: 'failure', maintenance: false, versions: 'never', userNotFound: 'message' },
        overlay: 'show',
        report: { email: strEmail, os: Global.OS },
      });
      if (outcome.ok) this.alertDialog('Alert', getLanguage('CHECK_EMAIL'));
    });

  render() {
    const { strEmail, bln_Loading } = this.state;
    return (
      <Page
        scroll
        title={getLanguage('FORGOT_PASSWORD')}
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        footer={<Button title={getLanguage('RESET')} onPress={this.resetClick} />}
      >
        <AppText colour={colours.inkSoft}>{getLanguage('RESET_PASSWORD_LABEL')}</AppText>
        <Field
          kind="email"
          label={`${getLanguage('EMAIL')} :`}
          placeholder={getLanguage('EMAIL_ADDRESS')}
          value={strEmail}
          onChangeText={(text) => this.setState({ strEmail: text })}
          onEnter={this.resetClick}
        />
      </Page>
    );
  }
}
