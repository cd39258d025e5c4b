import React from 'react';
import { AppText } from './AppText';
import { Button } from './Button';
import { ButtonRow } from './ButtonRow';
import { Field } from './Field';
import { ModalCard } from './ModalCard';
import { colours } from './theme';

interface Props {
  title: string;
  text: string;
  placeholder?: string;
  /** What was typed before it was closed. */
  typed?: string;
  /** What the button that sends it says. */
  submit?: string;
  /** Gets the reason as it was typed. The card stays open until its screen closes it. */
  onSubmit: (reason: string) => void;
  onClose: (reason: string) => void;
}

/** Asks why something is cancelled or refused. Only its buttons close it, and a failed request leaves the text in it. */
export function ReasonCard({ title, text, placeholder = 'Reason', typed = '', submit = 'OK', onSubmit, onClose }: Props) {
  const [reason, setReason] = React.useState(typed);
  const close = () => onClose(reason);
  return (
    <ModalCard title={title} onBack={close}>
      <AppText centred colour={colours.inkSoft}>
        {text}
      </AppText>
      <Field multiline placeholder={placeholder} value={reason} onChangeText={setReason} />
      <ButtonRow>
        <Button kind="secondary" title="Cancel" onPress={close} />
        <Button title={submit} onPress={() => onSubmit(reason)} />
      </ButtonRow>
    </ModalCard>
  );
}
