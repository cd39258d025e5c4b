import { StyleSheet, View } from 'react-native';
import { BottomSheet, Button, ButtonRow, Field, ModalCard, space } from '@/kit';

export interface Details {
  name: string;
  email: string;
  contact: string;
}

interface Props {
  /** As the profile has them. What hasn't been typed over follows it. */
  details: Details;
  typed: Partial<Details>;
  onType: (typed: Partial<Details>) => void;
  onUpdate: () => void;
  onClose: () => void;
}

/** The second brand's sheet, in which everything can be changed. The server judges what was typed. */
export function DetailsSheet({ details, typed, onType, onUpdate, onClose }: Props) {
  const field = (name: keyof Details) => ({
    placeholder: details[name],
    value: typed[name] ?? details[name],
    onChangeText: (text: string) => onType({ [name]: text }),
  });
  return (
    <BottomSheet title="Details" subtitle="Select “Update” to change profile details." onClose={onClose}>
      <View style={styles.fields}>
        <Field kind="name" label="Name" {...field('name')} />
        <Field kind="email" label="Email" {...field('email')} />
        <Field kind="phone" label="Contact No." {...field('contact')} />
        <Button title="Update" onPress={onUpdate} />
      </View>
    </BottomSheet>
  );
}

/** The default brand's card, which changes the name alone. */
export function NameCard({ details, typed, onType, onUpdate, onClose }: Props) {
  return (
    <ModalCard title="Edit Display Name" onClose={onClose}>
      <Field
        kind="name"
        accessibilityLabel="Display name"
        placeholder="Enter your name here..."
        value={typed.name ?? details.name}
        onChangeText={(name) => onType({ name })}
        onEnter={onUpdate}
      />
      <ButtonRow>
        <Button kind="secondary" title="Cancel" onPress={onClose} />
        <Button title="Update" onPress={onUpdate} />
      </ButtonRow>
    </ModalCard>
  );
}

const styles = StyleSheet.create({ fields: { gap: space.l } });
