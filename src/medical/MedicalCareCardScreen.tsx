import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Button, colours, Icon, Page, radius, space } from '@/kit';
import type { Id } from '@/core/records';
import { Screen } from '@/core/Screen';

interface Params {
  project_name: string;
  project_id: Id;
}

/** The place of the user's care card, which the hospital doesn't give out yet. */
export class MedicalCareCardScreen extends Screen<Params> {
  protected pageName = 'MedicalCareCard';

  private viewBenefits = (): void =>
    this.open('MedicalBenefitsScreen', { project_name: Global.PROJECT_NAME, project_id: Global.PROJECT_ID });

  render() {
    return (
      <Page
        title="My Care Card"
        left="back"
        onLeft={this.back}
        scroll
        footer={<Button title="View Benefits" onPress={this.viewBenefits} />}
      >
        <View style={styles.card}>
          <Icon name="identity" size={40} colour={colours.inkSoft} />
          <AppText colour={colours.inkSoft}>Your card isn&apos;t available yet.</AppText>
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  card: {
    aspectRatio: 343 / 188,
    borderRadius: radius.l,
    gap: space.m,
    backgroundColor: colours.line,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
