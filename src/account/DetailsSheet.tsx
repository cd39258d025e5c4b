import React from 'react';
import { StyleSheet, View } from 'react-native';
import { BottomSheet, Button, ButtonRow, Field, ModalCard, space } from '@/kit';

export interface Details {
  name: string;
  email: string;
  contact: string;
}

interface Props {
  details: Details;
  onUpdate: (details: Details) => void;
  onClose: () => void;
}

/** The second brand's sheet, in which everything can be changed. The server judges what was typed. */
export function DetailsSheet({ details, onUpdate, onClose }: Props) {
  const [name, setName] = React.useState(details.name);
  const [email, setEmail] = React.useState(details.email);
  const [contact, setContact] = React.useState(details.contact);
  return (
    <BottomSheet title="Details" subtitle="Select “Update” to change profile details." onClose={onClose}>
      <View style={styles.fields}>
        <Field kind="name" label="Name" placeholder={details.name} value={name} onChangeText={setName} />
        <Field kind="email" label="Email" placeholder={details.email} value={email} onChangeText={setEmail} />
        <Field kind="phone" label="Contact No." placeholder={details.contact} value={contact} onChangeText={setContact} />
        <Button title="Update" onPress={() => onUpdate({ name, email, contact })} />
      </View>
    </BottomSheet>
  );
}

/** The default brand's card, which changes the name alone. */
export function NameCard({ details, onUpdate, onClose }: Props) {
  const [name, setName] = React.useState(details.name);
  return (
    <ModalCard title="Edit Display Name" onClose={onClose}>
      <Field
        kind="name"
        accessibilityLabel="Display name"
        placeholder="Enter your name here..."
        value={name}
        onChangeText={setName}
      />
      <ButtonRow>
        <Button kind="secondary" title="Cancel" onPress={onClose} />
        <Button title="Update" onPress={() => onUpdate({ ...details, name })} />
      </ButtonRow>
    </ModalCard>
  );
}

const styles = StyleSheet.create({ fields: { gap: space.l } });
