import React from 'react';
import { View, type ScrollView } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, Field, Page, PdpaConsent, Select, space } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import type { Outcome } from '@/core/server/call';
import { noInternet } from '@/core/server/failures';
import { ownDetails } from '@/core/session/ownDetails';
import { getLanguage } from '@/core/getLanguage';

interface State extends ScreenState {
  strName: string;
  strEmail: string;
  strPhone: string;
  strEnquiryType: string;
  strRemarks: string;
  blnTick: boolean;
  /** What was still empty when the user wanted to send it. */
  missing?: string;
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

  private page = React.createRef<ScrollView>();
  private places: Record<string, number> = {};

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  /** The ways back leave at once; a tapped message waits for the answer. */
  override async mayLeave(): Promise<boolean> {
    return !this.state.strRemarks || this.askYesNo({ message: 'Leave without sending your enquiry?' });
  }

  protected override onBack(): void {
    this.goBack();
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
      this.setState({ missing });
      if (missing) {
        await this.tell('Alert', `Please do not leave the ${missing} empty.`);
        return this.page.current?.scrollTo({ y: (this.places[missing] ?? 0) - space.l });
      }
      const { strEnquiryType, strRemarks } = this.state;
      const sent = await this.sendOnce({
        what: 'enquiry',
        entry: { strEnquiryType, strRemarks },
        changed: 'may follow',
        send: this.requestAddFeedback,
        // No list shows what was sent: the user decides.
        hasArrived: async () => {
          if (!Global.INTERNET) noInternet(this);
          return undefined;
        },
      });
      if (!sent) return;
      await this.tell('Success', 'You have successfully submitted an enquiry.', getLanguage('OK'));
      this.goBack();
    });

  private requestAddFeedback = (): Promise<Outcome<unknown>> => {
    const { strName, strEmail, strPhone, strEnquiryType, strRemarks } = this.state;
    return this.call({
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
  };

  /** One part of the form, which is marked and shown when it was left out. */
  private part = (what: string, draw: (error?: string) => React.ReactNode) => (
    <View onLayout={({ nativeEvent }) => void (this.places[what] = nativeEvent.layout.y)}>
      {draw(this.state.missing === what && this.findMissing() === what ? 'Please fill this in.' : undefined)}
    </View>
  );

  render() {
    const { strName, strEmail, strPhone, strEnquiryType, strRemarks, blnTick, bln_Loading } = this.state;
    return (
      <Page
        title="Contact Us"
        left="back"
        onLeft={() => this.open('HomeScreen')}
        scroll
        scrollRef={this.page}
        loading={bln_Loading}
        footer={<Button title="Submit" kind={this.findMissing() ? 'muted' : 'primary'} onPress={this.submit} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* below and select “Submit” button to confirm submission.
        </AppText>
        {this.part('full name', (error) => (
          <Field
            kind="name"
            label="Full Name"
            required
            placeholder="Full Name"
            value={strName}
            onChangeText={(text) => this.setState({ strName: text })}
            error={error}
          />
        ))}
        {this.part('email', (error) => (
          <Field
            kind="email"
            label="Email"
            placeholder="Email Address "
            value={strEmail}
            onChangeText={(text) => this.setState({ strEmail: text })}
            error={error}
          />
        ))}
        {this.part('phone no.', (error) => (
          <Field
            kind="phone"
            label="Phone No."
            placeholder="Phone No. "
            value={strPhone}
            onChangeText={(text) => this.setState({ strPhone: text })}
            error={error}
          />
        ))}
        {this.part('enquiry type', (error) => (
          <Select
            label="Enquiry Type"
            required
            placeholder={noType}
            text={strEnquiryType}
            onPress={() => void this.chooseType()}
            error={error}
          />
        ))}
        {this.part('remarks', (error) => (
          <Field
            label="Remarks"
            required
            multiline
            placeholder="Please fill in your remark(s) in English or Bahasa Malaysia"
            value={strRemarks}
            onChangeText={(text) => this.setState({ strRemarks: text })}
            error={error}
          />
        ))}
        {this.part('check box', () => (
          <PdpaConsent ticked={blnTick} onToggle={() => this.setState({ blnTick: !blnTick })} />
        ))}
      </Page>
    );
  }
}
