import { StyleSheet } from 'react-native';
import { Field } from '@/kit';
import { StepHeading } from './StepHeading';

interface Props {
  value: string;
  onChange: (value: string) => void;
  /** Enter was pressed. */
  onSubmit: () => unknown;
  text?: string;
  placeholder?: string;
  multiline?: boolean;
}

/** Asks for the number by which the developer knows an owner. */
export function IdentityNumberStep({
  value,
  onChange,
  onSubmit,
  text = 'Please enter required details to continue.',
  placeholder = 'e.g. 900101145678',
  multiline,
}: Props) {
  return (
    <>
      <StepHeading title="Enter NRIC / Passport / Company Registration Number" text={text} />
      <Field
        placeholder={placeholder}
        value={value}
        onChangeText={onChange}
        multiline={multiline}
        onEnter={onSubmit}
        autoCapitalize="characters"
        autoCorrect={false}
        style={multiline && styles.low}
      />
    </>
  );
}

const styles = StyleSheet.create({ low: { minHeight: 52 } });
