import React from 'react';
import { StyleSheet, View } from 'react-native';
import type { Dialogs } from '@/core/dialogs';
import { getLanguage } from '@/core/getLanguage';
import { Global } from '@/core/Global';
import { Button, Field, FieldFrame, PhotoSlots, space } from '@/kit';
import { takePhoto } from '@/core/phone/takePhoto';
import { asList, type Id, type UnitRepresentative } from '@/core/records';
import { factsOf } from '@/core/unit/chosen';
import { picturePart } from '@/core/server/request';
import type { FilePart } from '@/platform/http';
import { stampPhoto } from '@/platform/stampPhoto';

/** Who attends an appointment in the owner's place: somebody the unit knows, or a new one with all details. */
export interface Attendee {
  /** Empty for a new one. */
  strRepresentativeID: Id;
  strName: string;
  strNRIC: string;
  strEmail: string;
  strContact: string;
  /** Addresses of the pictures, empty until they are there. */
  strICPassportImage: string;
  strLetterImage: string;
}

const nobody: Attendee = {
  strRepresentativeID: '',
  strName: '',
  strNRIC: '',
  strEmail: '',
  strContact: '',
  strICPassportImage: '',
  strLetterImage: '',
};

export const isNewcomer = ({ strRepresentativeID }: Attendee): boolean => !strRepresentativeID;

/** Lets the owner choose who attends; nothing when the list is closed. "Other" is somebody new. */
export async function chooseAttendee(
  { pickFrom }: Pick<Dialogs, 'pickFrom'>,
  known: UnitRepresentative[],
): Promise<Attendee | undefined> {
  // Without an id the server wouldn't know who is meant.
  const people = asList(known).filter(({ id }) => id);
  const items = [...people.map(({ name }) => name ?? ''), 'Other'].map((label, index) => ({ value: String(index), label }));
  const subtitle = 'Please select one to proceed.';
  const chosen = await pickFrom('Select Representative', undefined, items, undefined, { subtitle });
  if (chosen === undefined) return undefined;
  const person = people[Number(chosen)];
  return person ? attendeeOf(person) : nobody;
}

const attendeeOf = ({ id, name, email, phone, ic_passport, ic_photo, letter }: UnitRepresentative): Attendee => ({
  strRepresentativeID: id ?? '',
  strName: name ?? '',
  strNRIC: ic_passport ?? '',
  strEmail: email ?? '',
  strContact: phone ?? '',
  strICPassportImage: ic_photo ?? '',
  strLetterImage: letter ?? '',
});

/** The text that says what a new representative lacks. Of a known one the server has everything. */
export function missingOf(attendee: Attendee) {
  if (!isNewcomer(attendee)) return undefined;
  if (!attendee.strICPassportImage || !attendee.strLetterImage) return 'IMAGE_EMPTY';
  if (!attendee.strName) return 'NAME_EMPTY';
  if (!attendee.strNRIC) return 'NRIC_EMPTY';
  return attendee.strContact ? undefined : 'CONTACT_EMPTY';
}

/** What the booking sends of a representative. */
export function attendeeFields(attendee: Attendee) {
  if (attendee.strRepresentativeID) return { representative_id: attendee.strRepresentativeID };
  return {
    representative_name: attendee.strName,
    representative_email: attendee.strEmail,
    representative_ic_passport: attendee.strNRIC,
    representative_contact: attendee.strContact,
    ic_photo: picturePart(attendee.strICPassportImage, 'ic_passport.jpg'),
    representative_letter: picturePart(attendee.strLetterImage, 'auth_letter.jpg'),
  };
}

/**
 * Stamps the identity photo with the unit and its watermark, so that it can't be used for anything else. It joins the
 * form once both stamps are on it; if they fail, it joins as it was taken.
 */
async function stampIdentity(
  photo: FilePart,
  { unit, unitName, dialogs }: Pick<Props, 'unit' | 'unitName' | 'dialogs'>,
): Promise<FilePart> {
  try {
    const { WATERTEXT, PROJECT_NAME } = factsOf(unit);
    const topLeft = WATERTEXT || unitName || PROJECT_NAME;
    return { ...photo, uri: await stampPhoto(photo.uri, Global.UPLOADIMAGE_SIZE, { bottomRight: unitName, topLeft }) };
  } catch (error) {
    dialogs.alertDialog('Alert', error instanceof Error ? error.message : String(error), 'OK');
    return photo;
  }
}

interface Props {
  attendee: Attendee;
  /** The unit that the appointment is for. */
  unit?: Id;
  unitName: string;
  missing?: ReturnType<typeof missingOf>;
  /** Those of its screen. */
  dialogs: Pick<Dialogs, 'alertDialog'>;
  onChange: (changes: Partial<Attendee>) => void;
  onReselect: () => void;
}

export function RepresentativeFields({ attendee, missing, onChange, onReselect, ...booking }: Props) {
  const known = !isNewcomer(attendee);
  const errorIf = (lacks: typeof missing) => (missing === lacks && lacks ? getLanguage(lacks) : undefined);
  const field = (name: 'strName' | 'strNRIC' | 'strEmail' | 'strContact', label: string, lacks?: typeof missing) => ({
    label,
    placeholder: label,
    required: !!lacks,
    error: errorIf(lacks),
    editable: !known,
    value: attendee[name],
    onChangeText: (text: string) => onChange({ [name]: text }),
  });
  return (
    <>
      <FieldFrame label={known ? undefined : 'Pictures'} required error={errorIf('IMAGE_EMPTY')}>
        <View style={styles.pictures}>
          <AttendeePicture
            label="Attach NRIC / Passport"
            name="NRIC / Passport"
            photoName="Photo 1, identity"
            uri={attendee.strICPassportImage}
            locked={known}
            taker={`identity for ${booking.unit}`}
            take={(taker) => takePhoto({ from: 'camera', taker })}
            finish={(photo) => stampIdentity(photo, booking)}
            onChange={(strICPassportImage) => onChange({ strICPassportImage })}
          />
          <AttendeePicture
            label="Attach Authorization Letter"
            name="Authorization Letter"
            photoName="Photo 1, letter"
            taker={`letter for ${booking.unit}`}
            uri={attendee.strLetterImage}
            locked={known}
            onChange={(strLetterImage) => onChange({ strLetterImage })}
          />
        </View>
      </FieldFrame>
      <View>
        <Button kind="plain" title="Reselect" style={styles.reselect} onPress={onReselect} />
        <Field kind="name" autoComplete="off" {...field('strName', 'Name', 'NAME_EMPTY')} />
      </View>
      <Field autoCorrect={false} {...field('strNRIC', 'NRIC / Passport', 'NRIC_EMPTY')} />
      <Field kind="email" autoComplete="off" {...field('strEmail', 'Email')} placeholder={known ? undefined : 'Email'} />
      <Field kind="phone" autoComplete="off" {...field('strContact', 'Contact No', 'CONTACT_EMPTY')} />
    </>
  );
}

interface PictureProps extends Omit<React.ComponentProps<typeof PhotoSlots>, 'photos' | 'most' | 'menu' | 'onAdd' | 'onRemove'> {
  /** What the picture shows. */
  name: string;
  uri: string;
  onChange: (uri: string) => void;
}

function AttendeePicture({ name, uri, onChange, ...slot }: PictureProps) {
  // What the unit has nothing of can't be added here.
  if (slot.locked && !uri) return null;
  return (
    <View style={styles.half}>
      <PhotoSlots
        most={1}
        photos={uri ? [uri] : []}
        menu={{ title: name, view: 'View', remove: 'Delete' }}
        onAdd={(photo) => onChange(photo.uri)}
        onRemove={() => onChange('')}
        {...slot}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  pictures: { flexDirection: 'row', gap: space.m },
  half: { flex: 1 },
  reselect: { position: 'absolute', right: 0, top: -space.m, zIndex: 1 },
});
