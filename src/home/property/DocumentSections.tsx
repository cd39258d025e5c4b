import { StyleSheet, View } from 'react-native';
import { AppText, brandColours, Card, CollapsibleSection, colours, Icon, space, Touchable } from '@/kit';
import { asList, type UnitDocument, type UnitInfo } from '@/core/records';

const sections = { General: 'owner_document_project', Layout: 'owner_document_phase', Unit: 'owner_document_unit' } as const;

/** Whether there is any document for the owner of the unit. */
export const hasDocuments = (info: UnitInfo): boolean => Object.values(sections).some((list) => asList(info[list]).length);

/** The documents for the owner: those of the project, of the phase and of the unit, each list that holds any. */
export function DocumentSections({ info, onOpen }: { info: UnitInfo; onOpen: (file?: string) => void }) {
  return Object.entries(sections).map(([title, list]) => {
    const documents = asList(info[list]);
    if (!documents.length) return null;
    return (
      <Card key={title}>
        <CollapsibleSection title={title}>
          {documents.map((document, index) => (
            <DocumentRow key={index} document={document} onOpen={onOpen} />
          ))}
        </CollapsibleSection>
      </Card>
    );
  });
}

function DocumentRow({
  document: { name, file, datetime },
  onOpen,
}: {
  document: UnitDocument;
  onOpen: (file?: string) => void;
}) {
  const { accent } = brandColours();
  return (
    <Touchable hasText onPress={() => onOpen(file)} style={styles.row}>
      <Icon name="document" size={22} colour={accent} />
      <View style={styles.texts}>
        <AppText bold colour={accent}>
          {name}
        </AppText>
        <AppText kind="small" colour={colours.inkSoft}>
          {datetime}
        </AppText>
      </View>
      <Icon name="right" size={18} colour={colours.inkFaint} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, minHeight: 56, paddingVertical: space.xs },
  texts: { flex: 1, gap: 2 },
});
