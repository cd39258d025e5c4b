import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { Dialogs } from '@/core/dialogs';
import { AppText, breakable, Button, ButtonRow, ChoiceRow, colours, Heading, ModalCard, space } from '@/kit';
import type { Id } from '@/core/records';

/** The contact details of one of two accounts that become one. */
export interface ClaimContactRecord {
  id?: Id;
  email?: string;
  /** Without the country's code. */
  contact?: string;
  dial_code?: string;
}

/** What the merged account keeps. */
export interface ChosenContacts {
  selectedEmail: string;
  selectedPhone: string;
  selectedDail_code: string;
}

interface Answer {
  chosen: ChosenContacts;
  /** false: the user wants to give the whole thing up. */
  go: boolean;
}

/** Has the user say which e-mail address and which phone number to keep. Closing the card gives no answer. */
export function chooseContacts(
  { askBy }: Pick<Dialogs, 'askBy'>,
  records: ClaimContactRecord[],
  before: ChosenContacts,
): Promise<Answer | undefined> {
  return askBy('Contact details', (answer) => (
    <ClaimContactChooser records={records} before={stillOffered(before, records)} onAnswer={answer} />
  ));
}

/** What was chosen before, as far as the present accounts have it. */
function stillOffered(chosen: ChosenContacts, records: ClaimContactRecord[]): ChosenContacts {
  const { selectedEmail, selectedPhone, selectedDail_code } = chosen;
  const hasPhone = records.some((record) => record.contact && isChosenPhone(record, chosen));
  return {
    selectedEmail: records.some(({ email }) => email === selectedEmail) ? selectedEmail : '',
    selectedPhone: hasPhone ? selectedPhone : '',
    selectedDail_code: hasPhone ? selectedDail_code : '',
  };
}

/** Two countries may have the same number. */
const isChosenPhone = ({ contact, dial_code = '' }: ClaimContactRecord, chosen: ChosenContacts): boolean =>
  contact === chosen.selectedPhone && dial_code === chosen.selectedDail_code;

interface Props {
  records: ClaimContactRecord[];
  before: ChosenContacts;
  onAnswer: (answer?: Answer) => void;
}

function ClaimContactChooser({ records, before, onAnswer }: Props) {
  const [chosen, setChosen] = React.useState(before);
  const choose = (choice: Partial<ChosenContacts>) => setChosen({ ...chosen, ...choice });
  const { selectedEmail, selectedPhone } = chosen;
  return (
    <ModalCard label="Contact details" scroll={false} onClose={() => onAnswer()}>
      <ScrollView style={styles.list} contentContainerStyle={styles.content}>
        <Heading>This purchaser account is associated with different contact details</Heading>
        <AppText colour={colours.inkSoft}>
          Please select your preferred contact details to finalize your account registration
        </AppText>
        <Options heading="Email Address">
          {records
            .flatMap(({ email }) => email || [])
            .map((email, index) => (
              <ChoiceRow
                key={index}
                text={`Email ${index + 1}\n${breakable(email)}`}
                chosen={email === selectedEmail}
                onPress={() => choose({ selectedEmail: email })}
              />
            ))}
        </Options>
        <Options heading="Contact No.">
          {records
            .flatMap(({ contact, dial_code }) => (contact ? { contact, dial_code: dial_code ?? '' } : []))
            .map(({ contact, dial_code }, index) => (
              <ChoiceRow
                key={index}
                text={`Contact No. ${index + 1}\n${dial_code}${contact}`}
                chosen={isChosenPhone({ contact, dial_code }, chosen)}
                onPress={() => choose({ selectedPhone: contact, selectedDail_code: dial_code })}
              />
            ))}
        </Options>
      </ScrollView>
      <ButtonRow>
        <Button kind="secondary" title="Cancel" onPress={() => onAnswer({ chosen, go: false })} />
        <Button title="Continue" disabled={!selectedEmail || !selectedPhone} onPress={() => onAnswer({ chosen, go: true })} />
      </ButtonRow>
    </ModalCard>
  );
}

function Options({ heading, children }: { heading: string; children: React.ReactNode }) {
  return (
    <View accessibilityRole="radiogroup" aria-label={heading} style={styles.options}>
      <AppText kind="label">{heading}</AppText>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  content: { gap: space.m },
  options: { gap: space.xs },
});
