import React from 'react';
import { Platform, StyleSheet, View, type Role } from 'react-native';
import { askForSignature } from '@/kit/dialogs/askForSignature';
import { pickDate, pickDateAndTime } from '@/kit/dialogs/pickDate';
import { Global } from '@/core/Global';
import { formatDate, readDate } from '@/core/helpers/dates';
import { AppText, ChoiceRow, colours, Field, FieldFrame, HtmlText, PhotoSlots, Select } from '@/kit';
import { takePhoto } from '@/core/phone/takePhoto';
import { picturePart } from '@/core/server/request';
import type { FilePart } from '@/platform/http';
import { fieldChoices, convertToFileName, isRequired, isResidents, type Answer, type Picture } from './fieldDefinition';
import type { EformField } from './records';

/** Every kind of field that a form can have: how it is drawn, what it holds and whether it can be asked for. */

export interface FieldProps {
  field: EformField;
  answer: Answer;
  onChange: (answer: Answer) => void;
  editable: boolean;
  /** The form was handed in before. */
  amending: boolean;
  /** What is wrong with the answer. */
  error?: string;
  /** For whom a photo is taken, should the phone close the app meanwhile. */
  taker: string;
}

interface Kind {
  View?: React.ComponentType<FieldProps>;
  /** It fills itself in, and shows once the form was handed in. */
  isFilled?: true;
  /** Whether the resident is able to answer it. Only such a field can keep a form from being sent. */
  asks?: (field: EformField) => boolean;
  /** What it holds before it is answered; an empty text when not given. */
  empty?: (amending: boolean) => Answer;
  /** Makes an answer of what the server has saved; as it is when not given. */
  read?: (saved: unknown, field: EformField) => Answer;
}

const always = () => true;
const hasChoices = (field: EformField) => fieldChoices(field).length > 0;

const textOf = (value: unknown): string => (typeof value === 'string' || typeof value === 'number' ? String(value) : '');

const nameOfPicture = ({ question }: EformField): string => `${convertToFileName(question ?? '')}.jpg`;

function readPicture(address: unknown, field: EformField): Answer {
  const uri = textOf(address);
  return uri && picturePart(uri, nameOfPicture(field));
}

/** Servers tell by its look which screen an empty picture comes from. */
const noPicture = (amending: boolean): Picture => (amending ? { uri: '', type: '', name: '' } : {});

const kinds: Record<string, Kind> = {
  text: { View: TextBox, asks: always, read: textOf },
  textarea: { View: TextBox, asks: always, read: textOf },
  label: { View: ({ field }) => <HtmlText html={field.question} /> },
  checkbox: {
    View: Choices,
    asks: hasChoices,
    empty: () => [],
    read: (saved) => [saved ?? []].flat().map(textOf).filter(Boolean),
  },
  radio: { View: Choices, asks: hasChoices, read: textOf },
  date: { View: DateBox, asks: always, read: textOf },
  datetime: { View: DateBox, asks: always, read: textOf },
  file: { View: PictureBox, asks: always, empty: noPicture, read: readPicture },
  digital_signature: {
    View: PictureBox,
    asks: always,
    empty: noPicture,
    read: (saved, field) => readPicture((saved as { img?: string } | undefined)?.img, field),
  },
  auto_user_name_resident: { View: FilledBox, isFilled: true, empty: () => Global.SIDEMENU_NAME, read: textOf },
  auto_resident_id_no: { View: FilledBox, isFilled: true, read: textOf },
};

/** A kind that the app doesn't know isn't drawn, and what was saved of it goes back as it came. */
export const kindOf = ({ type }: EformField): Kind => kinds[type ?? ''] ?? {};

interface FormFieldProps extends Omit<FieldProps, 'onChange'> {
  onChange: (id: string, answer: Answer) => void;
}

/** One field of a form. Typing into one doesn't draw the others again. */
export const FormField = React.memo(function FormField({ onChange, ...props }: FormFieldProps) {
  const { field, editable, amending } = props;
  const { View: Content, asks, isFilled } = kindOf(field);
  const id = String(field.id);
  if (!Content || (isFilled && !amending)) return null;
  return (
    <View style={styles.field}>
      <Content {...props} editable={editable && isResidents(field)} onChange={(answer) => onChange(id, answer)} />
      {asks && !isResidents(field) ? (
        <AppText kind="small" colour={colours.inkSoft}>
          * For admin user only
        </AppText>
      ) : null}
    </View>
  );
});

/** What all fields have in common. */
const frame = ({ field, error }: FieldProps) => ({ label: field.question ?? '', required: isRequired(field), error });

/** In a browser the question names what belongs to it. Android would read it there a second time. */
const groupOf = ({ question }: EformField, role: Role = 'group') =>
  Platform.OS === 'web' && { role, 'aria-label': question ?? '' };

function TextBox(props: FieldProps) {
  const { field, answer, onChange, editable } = props;
  return (
    <Field
      {...frame(props)}
      placeholder={field.question ?? ''}
      multiline={field.type === 'textarea'}
      editable={editable}
      value={textOf(answer)}
      onChangeText={onChange}
    />
  );
}

function FilledBox(props: FieldProps) {
  const { field, answer } = props;
  const placeholder = field.type === 'auto_user_name_resident' ? Global.SIDEMENU_NAME : (field.question ?? '');
  return <Field {...frame(props)} placeholder={placeholder} editable={false} value={textOf(answer)} />;
}

/** Several choices can be ticked, in the order in which they are sent, or one of them chosen. */
function Choices(props: FieldProps) {
  const { field, answer, onChange, editable } = props;
  const several = field.type === 'checkbox';
  const chosen = Array.isArray(answer) ? answer : [textOf(answer)];
  const handleCheckboxChange = (choice: string) =>
    onChange(chosen.includes(choice) ? chosen.filter((each) => each !== choice) : [...chosen, choice]);
  return (
    <FieldFrame {...frame(props)}>
      <View {...groupOf(field, several ? 'group' : 'radiogroup')}>
        {fieldChoices(field).map((choice, index) => (
          <ChoiceRow
            key={index}
            text={choice}
            several={several}
            chosen={chosen.includes(choice)}
            disabled={!editable}
            onPress={() => (several ? handleCheckboxChange(choice) : onChange(choice))}
          />
        ))}
      </View>
    </FieldFrame>
  );
}

function DateBox(props: FieldProps) {
  const { field, answer, onChange, editable } = props;
  const [ask, form] = field.type === 'date' ? [pickDate, 'YYYY-MM-DD'] : [pickDateAndTime, 'YYYY-MM-DD h:mm A'];
  const showDatePicker = async () => {
    const picked = await ask({ title: field.question ?? '', chosen: readDate(textOf(answer), form) });
    if (picked) onChange(formatDate(picked, form));
  };
  return (
    <Select
      {...frame(props)}
      text={textOf(answer)}
      placeholder="- Please Select -"
      disabled={!editable}
      onPress={() => void showDatePicker()}
    />
  );
}

const menuTitle = 'Select an action';

const pictureBoxes = {
  file: {
    label: 'Attach File',
    icon: 'upload',
    menu: { title: menuTitle, view: 'View Image', remove: 'Remove Image' },
    take: (taker?: string) => takePhoto({ question: menuTitle, taker }),
  },
  digital_signature: {
    label: 'Sign here',
    icon: 'signature',
    photoName: 'Signature',
    menu: { title: menuTitle, view: 'View Signature', remove: 'Remove Signature' },
    take: async (): Promise<FilePart | undefined> => {
      const signature = await askForSignature('keeps');
      return typeof signature === 'object' ? picturePart(signature.uri, '') : undefined;
    },
  },
} as const;

function PictureBox(props: FieldProps) {
  const { field, answer, onChange, editable, amending, taker } = props;
  const { uri } = answer as Picture;
  const kind = field.type as keyof typeof pictureBoxes;
  return (
    <FieldFrame {...frame(props)}>
      <View {...groupOf(field)}>
        <PhotoSlots
          {...pictureBoxes[kind]}
          most={1}
          photos={uri ? [uri] : []}
          locked={!editable}
          taker={taker}
          onAdd={(photo) => onChange({ ...photo, name: nameOfPicture(field) })}
          onRemove={() => onChange(kind === 'file' && !amending ? noPicture(amending) : '')}
        />
      </View>
    </FieldFrame>
  );
}

const styles = StyleSheet.create({ field: { gap: 6 } });
