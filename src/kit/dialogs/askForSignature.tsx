import React from 'react';
import { StyleSheet } from 'react-native';
import { getLanguage } from '@/core/getLanguage';
import { capitalizeFirstLetter, toLowerCase } from '@/core/helpers/text';
import { Button } from '../Button';
import { ButtonRow } from '../ButtonRow';
import { ModalCard } from '../ModalCard';
import { SignaturePad, type Signature } from '../SignaturePad';
import { showToast } from './Toast';
import { space } from '../theme';
import { dialogsHere } from '@/core/dialogs';

type Answer = Signature | 'cancelled';

/**
 * Lets the user sign on an empty field over the screen. Nothing comes back when it was closed without
 * a stroke, or when the signature couldn't be written, which is said. In a form whose other fields keep
 * what was entered, "Cancel" keeps the signature too.
 */
export const askForSignature = (cancel: 'drops' | 'keeps' = 'drops'): Promise<Answer | undefined> =>
  dialogsHere().askBy<Answer>(getLanguage('SIGNATURE'), (answer) => (
    <SignatureLayer keeps={cancel === 'keeps'} onAnswer={answer} />
  ));

function SignatureLayer({ keeps, onAnswer }: { keeps: boolean; onAnswer: (answer?: Answer) => void }) {
  const pad = React.useRef<SignaturePad>(null);
  const [busy, setBusy] = React.useState(false);
  const close = async () => {
    if (busy) return;
    setBusy(true);
    onAnswer(await pad.current?.read());
  };
  const confirm = () => {
    if (pad.current?.isEmpty) showToast('Nothing was signed.');
    void close();
  };
  const cancel = keeps ? close : () => onAnswer('cancelled');
  return (
    <ModalCard label="Please sign" scroll={false} onBack={cancel} style={styles.card}>
      {/* Under the field a resting hand would press them. */}
      <ButtonRow>
        <Button kind="secondary" title={getLanguage('CANCEL')} onPress={cancel} />
        <Button title={capitalizeFirstLetter(toLowerCase(getLanguage('CONFIRM')))} busy={busy} onPress={confirm} />
      </ButtonRow>
      <SignaturePad ref={pad} />
    </ModalCard>
  );
}

const styles = StyleSheet.create({ card: { padding: space.l } });
