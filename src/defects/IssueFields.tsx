import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import {
  AppText,
  brandColours,
  colours,
  Field,
  FieldFrame,
  Icon,
  PhotoSlots,
  radius,
  Select,
  space,
  Touchable,
  touchSize,
} from '@/kit';
import type { MatrixCategory } from '@/core/records';
import type { FilePart } from '@/platform/http';
import { getLanguage } from '@/core/getLanguage';
import { categoryItems, levels } from './categoryChoices';
import type { EnteredIssue } from '@/outbox/draftStore';
import { mostPhotos } from '@/outbox/issuePhotos';

interface Props {
  entered: EnteredIssue;
  CategoryData: MatrixCategory[];
  blnIssueEmpty: boolean;
  onReselect: () => void;
  /** A list is to be opened: 0 category, 1 type, 2 issue. */
  onPick: (level: number) => void;
  onComment: (text: string) => void;
  takePhoto: () => Promise<FilePart | undefined>;
  onPhoto: (photo: FilePart) => void;
  onRemovePhoto: (slot: number) => void;
}

/** The fields of the issue form, in the order in which they are filled. */
export function IssueFields(props: Props) {
  const { entered, CategoryData, blnIssueEmpty, onReselect, onPick, onComment, takePhoto, onPhoto, onRemovePhoto } = props;
  const { accent } = brandColours();
  const [only, ...more] = categoryItems(CategoryData);
  /** There is nothing else to choose. */
  const settled = !isLumo() && !more.length && !!only && only.value === entered.strCategory;
  return (
    <>
      <AppText colour={colours.inkSoft}>Please complete all the compulsory fields* and select “Submit” to file a issue.</AppText>
      <FieldFrame label={getLanguage('LOCATION')} required>
        <View style={styles.location}>
          <AppText bold numberOfLines={2} style={styles.name}>
            {entered.spot?.location_name}
          </AppText>
          <Touchable hasText onPress={onReselect} style={styles.reselect}>
            <Icon name="pin" size={18} colour={accent} />
            <AppText bold colour={accent}>
              {getLanguage('RESELECT')}
            </AppText>
          </Touchable>
        </View>
      </FieldFrame>
      {levels.map(({ id, name, label, placeholder, empty }, level) => (
        <Select
          key={id}
          required
          label={label()}
          placeholder={placeholder}
          text={entered[name]}
          disabled={id === 'strCategory' && settled}
          error={id === 'strIssue' && blnIssueEmpty ? getLanguage(empty) : undefined}
          onPress={() => onPick(level)}
        />
      ))}
      <Field
        label="Remark(s)"
        placeholder="Please fill in your remark(s) in English or Bahasa Malaysia"
        multiline
        value={entered.strComment}
        onChangeText={onComment}
      />
      <FieldFrame label="Attachment" required>
        <PhotoSlots
          photos={entered.arrayImage.map(({ image }) => image)}
          most={mostPhotos}
          take={takePhoto}
          onAdd={onPhoto}
          onRemove={onRemovePhoto}
        />
      </FieldFrame>
    </>
  );
}

const styles = StyleSheet.create({
  location: {
    minHeight: touchSize + 4,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingLeft: space.m,
    borderWidth: 1,
    borderColor: colours.line,
    borderRadius: radius.m,
    backgroundColor: colours.white,
  },
  name: { flex: 1 },
  reselect: { minHeight: touchSize, flexDirection: 'row', alignItems: 'center', gap: 6, paddingHorizontal: space.m },
});
