import React from 'react';
import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, colours, Field, FieldFrame, Icon, PhotoSlots, radius, Select, space, Touchable } from '@/kit';
import { untilLeft } from '@/core/dialogs';
import { keepInForm } from '@/core/keptForms';
import { expectFile } from '@/core/phone/comingFiles';
import { asList } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { CallingScreen } from '@/core/server/call';
import { pickPdf } from '@/platform/documentPicker';
import { onReachability } from '@/platform/reachability';
import type { ServiceCategory } from './records';
import { requestCategories } from './serviceCategories';
import { chosenCategory, type FormFile, type ServiceFields } from './serviceFields';

interface Props {
  /** The screen that it belongs to asks and opens what its fields need. */
  screen: Screen;
  form: ServiceFields;
  onChange: (changes: Partial<ServiceFields>) => void;
  /** Those to choose from; the form asks for them by itself. */
  categories: ServiceCategory[];
  onCategories: (categories: ServiceCategory[]) => void;
  /** For whom photos and the document are chosen, where the form outlives an app that the phone closes. */
  taker?: string;
  titleLabel: string;
  documentNotes: string;
}

/** The form of a service that somebody offers. */
export class ServiceForm extends React.Component<Props, { blnOther: boolean }> {
  /** The field for other kinds of services shows until a category is chosen that is no such. */
  state = { blnOther: true };

  componentDidMount(): void {
    const { screen } = this.props;
    void this.loadCategories(screen);
    const look = (online: boolean) => online && !this.props.categories.length && this.loadCategories(screen);
    screen.until(onReachability((online) => void screen.byItself(() => look(online))));
  }

  private async loadCategories(screen: CallingScreen): Promise<ServiceCategory[]> {
    const outcome = await requestCategories(screen);
    const received = asList(outcome.ok ? outcome.data : []);
    if (received.length) this.props.onCategories(received);
    return received;
  }

  private chooseCategory = async (): Promise<void> => {
    const { screen, categories, form, onChange } = this.props;
    const offered = categories.length ? categories : await screen.readFirst((press) => this.loadCategories(press));
    if (!offered.length) return;
    const items = offered.map(({ id, name = '' }) => ({ value: String(id), label: name }));
    const value = await screen.pickFrom('Category', '- Select Category -', items, String(form.selectedService ?? ''));
    if (value === undefined) return;
    const chosen = offered.find(({ id }) => String(id) === value);
    this.setState({ blnOther: chosen?.name === 'Others' });
    onChange({ selectedService: chosen?.id ?? '' });
  };

  /** Of the form as it is by then: several photos may be on their way. */
  private changeImages = (change: (images: FormFile[]) => FormFile[]) =>
    this.props.onChange({ images: change(this.props.form.images) });

  render() {
    const { screen, form, onChange, categories, taker, titleLabel, documentNotes } = this.props;
    const { cover, images, document } = form;
    return (
      <>
        <AppText colour={colours.inkSoft}>Fill in all mandatory fields before submitting new service request.</AppText>
        <Select
          label="Category"
          required
          text={chosenCategory(form, categories)?.name}
          placeholder="- Select Category -"
          onPress={() => untilLeft(this.chooseCategory)}
        />
        {this.state.blnOther ? (
          <Field
            placeholder="Specify if Other"
            maxLength={30}
            value={form.strOther}
            onChangeText={(text) => onChange({ strOther: text })}
          />
        ) : null}
        <Field
          label={titleLabel}
          required
          placeholder="Enter Title"
          value={form.strTitle}
          onChangeText={(text) => onChange({ strTitle: text })}
        />
        <Field
          label="Description"
          multiline
          placeholder="Enter service description..."
          value={form.strDescription}
          onChangeText={(text) => onChange({ strDescription: text })}
        />
        <FieldFrame label="Image gallery">
          <PhotoSlots
            label="Upload Cover Image"
            taker={taker && `cover of ${taker}`}
            most={1}
            photos={cover ? [cover.uri] : []}
            onAdd={(photo) => onChange({ cover: photo })}
            onRemove={() => onChange({ cover: undefined })}
          />
          <PhotoSlots
            label="Upload Service Images"
            taker={taker}
            icon="pictures"
            most={5}
            numbered
            photos={images.map(({ uri }) => uri)}
            onAdd={(photo) => this.changeImages((present) => [...present, photo])}
            onRemove={(slot) => this.changeImages((present) => present.filter((_, index) => index !== slot))}
          />
        </FieldFrame>
        <FieldFrame label="Document">
          <DocumentSlot
            screen={screen}
            isKept={!!taker}
            document={document}
            onChange={(chosen) => onChange({ document: chosen })}
          />
          <Note>{documentNotes}</Note>
        </FieldFrame>
        <View style={styles.keywords}>
          <Field
            label="Keyword(s)"
            placeholder="Enter Keyword"
            value={form.strKeywords}
            onChangeText={(text) => onChange({ strKeywords: text })}
          />
          <Note>* For multiple keywords, add comma to separate them (e.g Cleaner, Housekeeping)</Note>
        </View>
        <Field
          kind="phone"
          label="Contact No. - Mobile"
          required
          placeholder="Enter Mobile No."
          value={form.strContactNumber}
          onChangeText={(text) => onChange({ strContactNumber: text })}
        />
        <Field
          kind="email"
          label="Contact - Email"
          placeholder="Enter Email Address"
          value={form.strEmail}
          onChangeText={(text) => onChange({ strEmail: text })}
        />
      </>
    );
  }
}

const Note = ({ children }: { children: string }) => (
  <AppText kind="small" colour={colours.inkSoft}>
    {children}
  </AppText>
);

const largest = 15 * 1024 * 1024;

interface SlotProps {
  screen: Screen;
  isKept: boolean;
  document?: FormFile;
  onChange: (document?: FormFile) => void;
}

/** The brochure of the form, or the box that adds one. */
function DocumentSlot({ screen, isKept, document, onChange }: SlotProps) {
  const { accent, accentSoft } = brandColours();
  const choose = async () => {
    const picked = await pickPdf().catch((error: unknown) => console.warn('No document was chosen', error));
    if (!picked) return;
    const { size, ...file } = picked;
    if (size > largest) screen.alertDialog('', 'File size exceeds 15 MB. Please select a smaller file.');
    else onChange(isKept && !screen.gone ? await keepInForm(file) : file);
  };
  const pick = () => expectFile(choose());
  const open = async ({ uri }: FormFile) => {
    const choices = ['View Document', 'Replace Document', 'Remove Document', 'Cancel'];
    const choice = await screen.chooseFrom('Select Document', choices, 2);
    if (choice === 0) screen.open('ThirdServicesPDF', { pdfLink: uri });
    if (choice === 1) pick();
    if (choice === 2) onChange(undefined);
  };
  return (
    <Touchable
      hasText
      onPress={() => void (document ? open(document) : pick())}
      style={[styles.document, { backgroundColor: accentSoft, borderColor: accent }, document && styles.filled]}
    >
      <Icon name="document" size={24} colour={accent} />
      <AppText kind="label" colour={accent} numberOfLines={2} style={styles.name}>
        {document?.name ?? 'Upload Document'}
      </AppText>
    </Touchable>
  );
}

/** Before anything is sent: everybody's offer is looked at first. */
export const askToSend = ({ askYesNo }: Pick<Screen, 'askYesNo'>, question: string): Promise<boolean> =>
  askYesNo({
    title: 'Confirmation',
    message: `Please note that your service details will be reviewed before we publish them.\n\n${question}`,
    no: 'No',
    yes: 'Yes',
    mark: 'question',
  });

export const tellReview = ({ tell }: Pick<Screen, 'tell'>): Promise<void> =>
  tell(
    'Pending Review',
    'You have successfully submitted your service details.\n\nWe are currently reviewing them before listing it in Servigo.',
    'OK',
    'success',
  );

const styles = StyleSheet.create({
  keywords: { gap: 6 },
  document: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.m,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderRadius: radius.m,
  },
  filled: { borderStyle: 'solid', justifyContent: 'flex-start' },
  name: { flexShrink: 1 },
});
