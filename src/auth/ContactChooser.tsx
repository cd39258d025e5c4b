import React from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { AppText, Button, ButtonRow, ChoiceRow, colours, ModalCard, space } from '@/core/kit';
import type { Id } from '@/core/records';

/** The contact details of one of two accounts that become one. */
export interface ClaimContactRecord {
  id?: Id;
  email?: string | null;
  /** Without the country's code. */
  contact?: string | null;
  dial_code?: string | null;
}

/** What the merged account keeps. */
export interface ChosenContacts {
  selectedEmail: string;
  selectedPhone: string;
  selectedDail_code: string;
}

interface Props {
  records: ClaimContactRecord[];
  chosen: ChosenContacts;
  onChoose: (choice: Partial<ChosenContacts>) => void;
  onCancel: () => void;
  onContinue: () => void;
  onClose: () => void;
}

/** Lets the user say which e-mail address and which phone number the merged account keeps. */
export function ContactChooser({ records, chosen, onChoose, onCancel, onContinue, onClose }: Props) {
  const { selectedEmail, selectedPhone } = chosen;
  return (
    <ModalCard onClose={onClose}>
      <ScrollView style={styles.list} contentContainerStyle={styles.content}>
        <AppText kind="heading">This purchaser account is associated with different contact details</AppText>
        <AppText colour={colours.inkSoft}>
          Please select your preferred contact details to finalize your account registration
        </AppText>
        <Options heading="Email Address">
          {records
            .flatMap(({ email }) => email || [])
            .map((email, index) => (
              <ChoiceRow
                key={index}
                text={`Email ${index + 1}\n${email}`}
                chosen={email === selectedEmail}
                onPress={() => onChoose({ selectedEmail: email })}
              />
            ))}
        </Options>
        <Options heading="Contact No.">
          {records
            .flatMap(({ contact, dial_code }) => (contact ? { contact, dial_code: dial_code ?? '' } : []))
            .map(({ contact, dial_code }, index) => (
              <ChoiceRow
                key={index}
                text={`Contact No. ${index + 1}\n${dial_code + contact}`}
                chosen={contact === selectedPhone}
                onPress={() => onChoose({ selectedPhone: contact, selectedDail_code: dial_code })}
              />
            ))}
        </Options>
      </ScrollView>
      <ButtonRow>
        <Button kind="secondary" title="Cancel" onPress={onCancel} />
        <Button title="Continue" disabled={!selectedEmail || !selectedPhone} onPress={onContinue} />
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
