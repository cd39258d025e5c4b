import { StyleSheet, View } from 'react-native';
import { AppText, Card, colours, Icon, Page, RecordList, Touchable } from '@/kit';
import type { Screen } from '@/core/Screen';

export interface MedicalDocumentItem {
  id: number;
  /** "REC-204718" */
  name: string;
  /** "1 May 2023" */
  date: string;
}

interface Props {
  screen: Screen;
  title: string;
  documents: MedicalDocumentItem[];
}

/** The list of records and that of bills. Both are samples that never change. */
export const MedicalDocumentList = ({ screen, title, documents }: Props) => (
  <Page title={title} left="back" onLeft={screen.back}>
    <RecordList
      records={documents}
      renderItem={(item) => (
        <Touchable hasText onPress={() => screen.open('MedicalDocumentDetailsScreen', { item })}>
          <Card style={styles.row}>
            <View style={styles.texts}>
              <AppText bold>{item.name}</AppText>
              <AppText kind="small" colour={colours.inkSoft}>{`Issued on ${item.date}`}</AppText>
            </View>
            <Icon name="right" colour="#F07C22" />
          </Card>
        </Touchable>
      )}
    />
  </Page>
);

const styles = StyleSheet.create({ row: { flexDirection: 'row', alignItems: 'center' }, texts: { flex: 1 } });
