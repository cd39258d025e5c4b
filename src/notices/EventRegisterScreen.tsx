import React from 'react';
import type { TextInputProps } from 'react-native';
import { alertDialog, askYesNo, pickFrom } from '@/core/dialogs/alerts';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, colours, Field, Page, Select, TickLine } from '@/core/kit';
import { asList, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { ownDetails } from '@/core/session/ownDetails';
import { checkedNumber, completedNumber } from './phoneNumbers';
import { keepRegistration, type EventRegistration } from './registrations';

interface Params {
  eventDetails: Partial<NoticeRecord>;
}

interface Entered {
  strName: string;
  strEmail: string;
  strPhone: string;
  strRace: string;
  strOccupation: string;
  strAge: string;
}

interface State extends ScreenState, Entered {
  blnTick: boolean;
}

interface FormField {
  key: keyof Entered;
  label: string;
  /** As in "Please do not leave the name empty." */
  what: string;
  placeholder: string;
  input?: TextInputProps;
  /** What can be chosen; the server knows one by another value than its label. */
  choices?: (string | [label: string, value: string])[];
}

const texts: FormField[] = [
  { key: 'strName', label: 'Name', what: 'name', placeholder: 'Name', input: { autoComplete: 'name' } },
  {
    key: 'strEmail',
    label: 'Email Address',
    what: 'email',
    placeholder: 'Email ',
    input: { autoComplete: 'email', keyboardType: 'email-address', autoCapitalize: 'none' },
  },
  {
    key: 'strPhone',
    label: 'Phone No.',
    what: 'phone no.',
    placeholder: 'Phone No.',
    input: { autoComplete: 'tel', keyboardType: 'phone-pad' },
  },
];

/** The default brand asks for these too. */
const lists: FormField[] = [
  {
    key: 'strRace',
    label: 'Race',
    what: 'race',
    placeholder: ' - Select Race - ',
    choices: ['Malay', 'Chinese', 'Indian', 'Others'],
  },
  {
    key: 'strOccupation',
    label: 'Occupation',
    what: 'occupation',
    placeholder: ' - Select Occupation - ',
    choices: ['Public Sector', 'Private Sector', 'Others'],
  },
  {
    key: 'strAge',
    label: 'Age',
    what: 'age',
    placeholder: ' - Select Age Group - ',
    choices: ['Below 20', '20 - 30', ['31 - 40', '31- 40'], '41 - 50', '51 and above'],
  },
];

const itemsOf = ({ choices = [] }: FormField) =>
  choices.map((choice) =>
    typeof choice === 'string' ? { label: choice, value: choice } : { label: choice[0], value: choice[1] },
  );

/** The form that registers for an event. */
export class EventRegisterScreen extends Screen<Params, State> {
  private own = ownDetails();
  private event = this.params.eventDetails ?? {};
  state: State = {
    strName: this.own.name,
    strEmail: this.own.email,
    strPhone: this.own.contact,
    strRace: '',
    strOccupation: '',
    strAge: '',
    blnTick: false,
  };

  protected onFocus(): void {
    void checkBandwidth(this);
  }

  protected async onBack(): Promise<void> {
    if (await askYesNo({ message: 'Cancel register?' })) this.goBack();
  }

  private get fields(): FormField[] {
    return isLumo() ? texts : [...texts, ...lists];
  }

  private set = (key: keyof Entered, value: string) => this.setState((state) => ({ ...state, [key]: value }));

  private choose = async (field: FormField): Promise<void> => {
    const value = await pickFrom(field.label, field.placeholder, itemsOf(field), this.state[field.key]);
    if (value !== undefined) this.set(field.key, value);
  };

  private returnTickImage = () => this.setState(({ blnTick }) => ({ blnTick: !blnTick }));

  private submit = () =>
    this.oneAtATime(async () => {
      const { strPhone, blnTick } = this.state;
      const missing = this.fields.find(({ key }) => !this.state[key]);
      const phone = isLumo() ? checkedNumber(strPhone) : completedNumber(strPhone);
      if (missing) alertDialog('Alert', `Please do not leave the ${missing.what} empty.`);
      else if (!phone) alertDialog('Alert', 'Please enter a valid phone number.');
      else if (!blnTick) alertDialog('Alert', 'Please do not leave the check box empty.');
      else await this.requestEventRegister(phone);
    });

  private async requestEventRegister(phone: string): Promise<void> {
    const { strName, strEmail, strRace, strOccupation, strAge } = this.state;
    const event_id = this.event.id ?? '';
    const outcome = await this.call<EventRegistration>({
      path: Global.EVENTREGISTER,
      // Guests can register too.
      token: Global.LOGINDETECTED ? undefined : false,
      fields: {
        user_id: this.own.id,
        event_id,
        name: strName,
        email: strEmail,
        phone,
        race: strRace,
        occupation: strOccupation,
        age_group: strAge,
      },
      os: false,
      information: false,
      rules: { versions: 'always', refusal: 'alert and log' },
      report: 'fields',
      overlay: 'show',
    });
    if (!outcome.ok) return;
    const [record] = asList(outcome.data?.data);
    if (record) keepRegistration(event_id, record);
    this.open('EventDetailsScreen', { status: 'Success', data: this.event as NoticeRecord });
  }

  private renderField = (field: FormField) => {
    const { key, label, placeholder, input, choices } = field;
    const value = this.state[key];
    if (!choices)
      return (
        <Field
          key={key}
          required
          label={label}
          placeholder={placeholder}
          value={value}
          onChangeText={(text) => this.set(key, text)}
          {...input}
        />
      );
    const chosen = itemsOf(field).find((item) => item.value === value);
    return (
      <Select
        key={key}
        required
        label={label}
        placeholder={placeholder}
        text={chosen?.label}
        onPress={() => void this.choose(field)}
      />
    );
  };

  render() {
    const { blnTick, bln_Loading } = this.state;
    const isComplete = blnTick && this.fields.every(({ key }) => this.state[key]);
    return (
      <Page
        title="Register"
        left="close"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={<Button kind={isComplete ? 'primary' : 'muted'} title="Submit" onPress={this.submit} />}
      >
        <AppText colour={colours.inkSoft}>
          Please complete all the compulsory fields* and select “Next” button to register for the event.
        </AppText>
        {this.fields.map(this.renderField)}
        <TickLine ticked={blnTick} onToggle={this.returnTickImage} label="I agree">
          {consent}
        </TickLine>
      </Page>
    );
  }
}

const consent =
  'By pressing “Submit”, you agree that Cendana Berhad, its subsidiaries and related companies, and the parties that they ' +
  'authorise, such as bankers, advisers, agents, consultants and authorities, collect, keep, process and disclose your ' +
  'personal data. They use these data to perform their contract with you, for alliances with partners, for customer ' +
  'programmes and surveys, to tell you about their developments, events and exhibitions, for marketing and promotion, and ' +
  'for whatever else the law requires.';
