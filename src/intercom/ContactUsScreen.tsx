import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, Field, FieldFrame, Page, PdpaConsent, Select, tellWrong, type WrongField } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { ownDetails } from '@/core/session/ownDetails';
import { getLanguage } from '@/core/getLanguage';

interface Enquiry {
  strName: string;
  strEmail: string;
  strPhone: string;
  strEnquiryType: string;
  strRemarks: string;
  blnTick: boolean;
}

interface State extends ScreenState, Enquiry {
  wrong?: WrongField;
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
  /** Something was entered that hasn't been sent. */
  private isEntered = false;

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  /** A tapped message or link asks. The way back leaves at once. */
  override async mayLeave(): Promise<boolean> {
    return !this.isEntered || this.askYesNo({ message: getLanguage('DISCARD_CHANGES') });
  }

  protected override onBack(): void {
    this.goBack();
  }

  private change = (change: Partial<Enquiry>): void => {
    this.isEntered = true;
    this.setState((state) => ({ ...state, ...change, wrong: undefined }));
  };

  private chooseType = async (): Promise<void> => {
    const strEnquiryType = await this.pickFrom('Enquiry Type', noType, enquiryTypes, this.state.strEnquiryType);
    if (strEnquiryType !== undefined) this.change({ strEnquiryType });
  };

  /** What still has to be entered, in the order of the form. */
  private findMissing(): WrongField | undefined {
    const isOptional = (field: keyof Enquiry) => isLumo() && ['strEmail', 'strPhone'].includes(field);
    const required: [field: keyof Enquiry, what: string][] = [
      ['strName', 'full name'],
      ['strEmail', 'email'],
      ['strPhone', 'phone no.'],
      ['strEnquiryType', 'enquiry type'],
      ['strRemarks', 'remarks'],
      ['blnTick', 'check box'],
    ];
    const missing = required.find(([field]) => !this.state[field] && !isOptional(field));
    return missing && { field: missing[0], message: `Please do not leave the ${missing[1]} empty.` };
  }

  private submit = () =>
    this.oneAtATime(async () => {
      const wrong = this.findMissing();
      if (wrong) return tellWrong(this, wrong);
      if (!(await this.requestAddFeedback())) return;
      this.isEntered = false;
      await this.tell('Success', 'You have successfully submitted an enquiry.', getLanguage('OK'));
      this.goBack();
    });

  private requestAddFeedback(): Promise<boolean> {
    const { strName, strEmail, strPhone, strEnquiryType, strRemarks } = this.state;
    const fields = {
      name: strName,
      email: strEmail,
      contact: strPhone,
      enquiry_type: strEnquiryType,
      remarks: strRemarks,
      terms_and_condition: 1,
      client_id: Global.CLIENT_ID,
      project_id: Global.PROJECT_ID,
    };
    const send = () =>
      this.call({
        path: Global.FEEDBACK,
        token: false,
        endsSession: true,
        os: false,
        fields,
        rules: { versions: 'always', refusal: 'alert and log' },
        report: 'fields',
        overlay: 'show',
      });
    return this.sendEntry({ entry: fields, send });
  }

  private errorOf(field: keyof Enquiry): string | undefined {
    const { wrong } = this.state;
    return wrong?.field === field ? wrong.message : undefined;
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
        footerYields
        footer={<Button title="Submit" kind={this.findMissing() ? 'muted' : 'primary'} onPress={this.submit} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* below and select “Submit” button to confirm submission.
        </AppText>
        <Field
          kind="name"
          label="Full Name"
          required
          error={this.errorOf('strName')}
          placeholder="Full Name"
          value={strName}
          onChangeText={(text) => this.change({ strName: text })}
        />
        <Field
          kind="email"
          label="Email"
          error={this.errorOf('strEmail')}
          placeholder="Email Address "
          value={strEmail}
          onChangeText={(text) => this.change({ strEmail: text })}
        />
        <Field
          kind="phone"
          label="Phone No."
          error={this.errorOf('strPhone')}
          placeholder="Phone No. "
          value={strPhone}
          onChangeText={(text) => this.change({ strPhone: text })}
        />
        <Select
          label="Enquiry Type"
          required
          error={this.errorOf('strEnquiryType')}
          placeholder={noType}
          text={strEnquiryType}
          onPress={() => void this.chooseType()}
        />
        <Field
          label="Remarks"
          required
          error={this.errorOf('strRemarks')}
          multiline
          placeholder="Please fill in your remark(s) in English or Bahasa Malaysia"
          value={strRemarks}
          onChangeText={(text) => this.change({ strRemarks: text })}
        />
        <FieldFrame error={this.errorOf('blnTick')}>
          <PdpaConsent ticked={blnTick} onToggle={() => this.change({ blnTick: !blnTick })} />
        </FieldFrame>
      </Page>
    );
  }
}
