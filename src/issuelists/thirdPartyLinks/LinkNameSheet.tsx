import React from 'react';
import { StyleSheet, View } from 'react-native';
import { dialogsHere } from '@/core/dialogs';
import { trimText } from '@/core/helpers/text';
import { BottomSheet, Button, ButtonRow, Field, space } from '@/kit';

interface Props {
  title: string;
  /** The name so far. */
  name?: string;
  submit: string;
  onSubmit: (name: string) => void;
  onCancel: () => void;
  /** The back button gets what was typed. */
  onBack: (name: string) => void;
}

/** Asks for the name of a link. It stays open until its screen closes it, so that a failed request costs no typing. */
export function LinkNameSheet({ title, name = '', submit, onSubmit, onCancel, onBack }: Props) {
  const [typed, setTyped] = React.useState(name);
  const send = () => (trimText(typed) ? onSubmit(typed) : dialogsHere().alertDialog('Alert', 'Please enter a link name.'));
  return (
    <BottomSheet
      title={title}
      subtitle="Enter name to allow temporary access via weblink to handle ongoing defects."
      onBack={() => onBack(typed)}
    >
      <View style={styles.content}>
        <Field placeholder="Enter Link Name" value={typed} onChangeText={setTyped} onEnter={send} />
        <ButtonRow>
          <Button kind="secondary" title="Cancel" onPress={onCancel} />
          <Button title={submit} disabled={!typed} onPress={send} />
        </ButtonRow>
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ content: { gap: space.l } });
