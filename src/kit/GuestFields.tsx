import { StyleSheet, View } from 'react-native';
import { dialogsHere } from '@/core/dialogs';
import { AppText } from './AppText';
import { Field, type FieldKind } from './Field';
import { FieldFrame } from './FieldFrame';
import { Select } from './Select';
import { colours, space } from './theme';
import { TickLine } from './TickLine';
import type { WrongField } from './wrongField';

/** What somebody tells of himself who registers for an event or a reward. */
export interface GuestDetails {
  strName: string;
  strEmail: string;
  strPhone: string;
  strRace: string;
  strOccupation: string;
  strAge: string;
}

interface GuestField {
  key: keyof GuestDetails;
  label: string;
  /** As in "Please do not leave the name empty." */
  what: string;
  placeholder: string;
  kind?: FieldKind;
  /** What can be chosen; the server knows some by another value than their label. */
  choices?: (string | [label: string, value: string])[];
}

const contact: GuestField[] = [
  { key: 'strName', label: 'Name', what: 'name', placeholder: 'Name', kind: 'name' },
  {
    key: 'strEmail',
    label: 'Email Address',
    what: 'email',
    placeholder: 'Email ',
    kind: 'email',
  },
  {
    key: 'strPhone',
    label: 'Phone No.',
    what: 'phone no.',
    placeholder: 'Phone No.',
    kind: 'phone',
  },
];

const person: GuestField[] = [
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

/** How to reach somebody, and with 'person' also who it is. */
export type GuestQuestions = 'contact' | 'person';
const fieldsOf = (ask: GuestQuestions) => (ask === 'person' ? [...contact, ...person] : contact);

/** The first field that is empty; nothing when all are filled. */
export function emptyGuestField(details: GuestDetails, ask: GuestQuestions): WrongField | undefined {
  const missing = fieldsOf(ask).find(({ key }) => !details[key]);
  return missing && { field: missing.key, message: `Please do not leave the ${missing.what} empty.` };
}

interface Props {
  ask: GuestQuestions;
  details: GuestDetails;
  onChange: (key: keyof GuestDetails, value: string) => void;
  wrong?: WrongField;
  phonePlaceholder?: string;
  /** Stands under the phone number. */
  phoneNote?: string;
}

const itemsOf = ({ choices = [] }: GuestField) =>
  choices.map((choice) =>
    typeof choice === 'string' ? { label: choice, value: choice } : { label: choice[0], value: choice[1] },
  );

export function GuestFields({ ask, details, onChange, wrong, phonePlaceholder, phoneNote }: Props) {
  const choose = async (field: GuestField) => {
    const value = await dialogsHere().pickFrom(field.label, field.placeholder, itemsOf(field), details[field.key]);
    if (value !== undefined) onChange(field.key, value);
  };
  return fieldsOf(ask).map((field) => {
    const { key, label, placeholder, kind, choices } = field;
    const value = details[key];
    const isPhone = key === 'strPhone';
    const frame = { label, required: true, error: wrong?.field === key ? wrong.message : undefined };
    return (
      <View key={key} style={styles.field}>
        {choices ? (
          <Select
            {...frame}
            placeholder={placeholder}
            text={itemsOf(field).find((item) => item.value === value)?.label}
            onPress={() => void choose(field)}
          />
        ) : (
          <Field
            {...frame}
            kind={kind}
            placeholder={(isPhone && phonePlaceholder) || placeholder}
            value={value}
            onChangeText={(text) => onChange(key, text)}
          />
        )}
        {isPhone && phoneNote ? (
          <AppText kind="small" colour={colours.inkSoft}>
            {phoneNote}
          </AppText>
        ) : null}
      </View>
    );
  });
}

const consent = (button: string): string =>
  `By pressing “${button}”, you agree that Cendana Berhad, its subsidiaries and related companies, and the parties that they ` +
  'authorise, such as bankers, advisers, agents, consultants and authorities, collect, keep, process and disclose your ' +
  'personal data. They use these data to perform their contract with you, for alliances with partners, for customer ' +
  'programmes and surveys, to tell you about their developments, events and exhibitions, for marketing and promotion, and ' +
  'for whatever else the law requires.';

export const missingConsent: WrongField = { field: 'consent', message: 'Please do not leave the check box empty.' };

interface ConsentProps extends Pick<Props, 'wrong'> {
  /** The button by which a guest agrees. */
  button: string;
  ticked: boolean;
  onToggle: () => void;
}

/** What a guest agrees to. */
export const GuestConsent = ({ button, ticked, onToggle, wrong }: ConsentProps) => {
  const error = wrong?.field === missingConsent.field ? wrong.message : undefined;
  return (
    <FieldFrame error={error}>
      <TickLine ticked={ticked} onToggle={onToggle} wrong={!!error} label="I agree">
        {consent(button)}
      </TickLine>
    </FieldFrame>
  );
};

const styles = StyleSheet.create({ field: { gap: space.xs } });
