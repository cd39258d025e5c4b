import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, brandColours, colours, Icon, Page, radius, shadow, space, Touchable, type, type IconName } from '@/kit';
import { Screen } from '@/core/Screen';

const tiles = [
  { label: 'View Medical Record', icon: 'document', route: 'MedicalRecordsListScreen' },
  { label: 'View Medical Bill', icon: 'bill', route: 'MedicalBillsListScreen' },
  { label: 'View My Care Card', icon: 'identity', route: 'MedicalCareCardScreen' },
  { label: 'View Medical Check-Up', icon: 'medical', route: 'MedicalNomineeListScreen' },
] as const satisfies { label: string; icon: IconName; route: string }[];

/** What the partner hospital has of the user. */
export class MedicalMainScreen extends Screen {
  protected pageName = 'MedicalMainScreen';

  render() {
    const { accent, accentSoft } = brandColours();
    const project = { project_name: Global.PROJECT_NAME, project_id: Global.PROJECT_ID };
    return (
      <Page title="Medical" left="back" onLeft={this.back} scroll style={styles.grid}>
        {tiles.map(({ label, icon, route }) => (
          <Touchable key={label} hasText onPress={() => this.open(route, project)} style={styles.tile}>
            <View style={styles.label}>
              <AppText bold centred>
                {label}
              </AppText>
            </View>
            <View style={[styles.picture, { backgroundColor: accentSoft }]}>
              <Icon name={icon} size={64} strokeWidth={1.5} colour={accent} />
            </View>
          </Touchable>
        ))}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  tile: {
    flexGrow: 1,
    width: '45%',
    minHeight: 200,
    gap: space.m,
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colours.card,
    ...shadow,
  },
  // Room for two lines, so that the pictures of a row are of one height.
  label: { minHeight: 2 * type.body.lineHeight, justifyContent: 'center' },
  picture: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', borderRadius: radius.m },
});
