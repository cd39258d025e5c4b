import React from 'react';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, Field, Page, PdpaConsent, Select } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { ownDetails } from '@/core/session/ownDetails';
import { getLanguage } from '@/core/getLanguage';

interface State extends ScreenState {
  strName: string;
  strEmail: string;
  strPhone: string;
  strEnquiryType: string;
  strRemarks: string;
  blnTick: boolean;
}

const enquiryTypes = ['Customer Care', 'Sales and Marketing'].map((type) => ({ value: type, label: type }));
const noType = ' - Please select- ';

/** An enquiry to the developer. Guests can send one, too. */
export class ContactUsScreen extends Screen<object, State> {
  private own = ownDetails();
  state: State = {
    strName: this.own.name,
    strEmail: this.own.email,
    strPhone: this.own.contact,
    strEnquiryType: '',
    strRemarks: '',
    blnTick: false,
  };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private chooseType = async (): Promise<void> => {
    const strEnquiryType = await this.pickFrom('Enquiry Type', noType, enquiryTypes, this.state.strEnquiryType);
    if (strEnquiryType !== undefined) this.setState({ strEnquiryType });
  };

  /** What still has to be entered, in the order of the form. */
  private findMissing(): string | undefined {
    const { strName, strEmail, strPhone, strEnquiryType, strRemarks, blnTick } = this.state;
    const entered: [what: string, value: unknown][] = [
      ['full name', strName],
      ['email', strEmail || isLumo()],
      ['phone no.', strPhone || isLumo()],
      ['enquiry type', strEnquiryType],
      ['remarks', strRemarks],
      ['check box', blnTick],
    ];
    return entered.find(([, value]) => !value)?.[0];
  }

  private submit = () =>
    this.oneAtATime(async () => {
      const missing = this.findMissing();
      if (missing) return this.tell('Alert', `Please do not leave the ${missing} empty.`);
      if (!(await this.requestAddFeedback())) return;
      await this.tell('Success', 'You have successfully submitted an enquiry.', getLanguage('OK'));
      this.goBack();
    });

  private async requestAddFeedback(): Promise<boolean> {
    const { strName, strEmail, strPhone, strEnquiryType, strRemarks } = this.state;
    const outcome = await this.call({
      path: Global.FEEDBACK,
      token: false,
      endsSession: true,
      os: false,
      fields: {
        name: strName,
        email: strEmail,
        contact: strPhone,
        enquiry_type: strEnquiryType,
        remarks: strRemarks,
        terms_and_condition: 1,
        client_id: Global.CLIENT_ID,
        project_id: Global.PROJECT_ID,
      },
      rules: { versions: 'always', refusal: 'alert and log' },
      report: 'fields',
      overlay: 'show',
    });
    return outcome.ok;
  }

  render() {
    const { strName, strEmail, strPhone, strEnquiryType, strRemarks, blnTick, bln_Loading } = this.state;
    return (
      <Page
        title="Contact Us"
        left="back"
        onLeft={() => this.open('HomeScreen')}
        scroll
        loading={bln_Loading}
        footer={<Button title="Submit" kind={this.findMissing() ? 'muted' : 'primary'} onPress={this.submit} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* below and select “Submit” button to confirm submission.
        </AppText>
        <Field
          kind="name"
          label="Full Name"
          required
          placeholder="Full Name"
          value={strName}
          onChangeText={(text) => this.setState({ strName: text })}
        />
        <Field
          kind="email"
          label="Email"
          placeholder="Email Address "
          value={strEmail}
          onChangeText={(text) => this.setState({ strEmail: text })}
        />
        <Field
          kind="phone"
          label="Phone No."
          placeholder="Phone No. "
          value={strPhone}
          onChangeText={(text) => this.setState({ strPhone: text })}
        />
        <Select label="Enquiry Type" required placeholder={noType} text={strEnquiryType} onPress={() => void this.chooseType()} />
        <Field
          label="Remarks"
          required
          multiline
          placeholder="Please fill in your remark(s) in English or Bahasa Malaysia"
          value={strRemarks}
          onChangeText={(text) => this.setState({ strRemarks: text })}
        />
        <PdpaConsent ticked={blnTick} onToggle={() => this.setState({ blnTick: !blnTick })} />
      </Page>
    );
  }
}
