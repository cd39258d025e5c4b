import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, brandColours, Card, colours, Icon, listAfter, Page, RecordList, space, Touchable, type Loaded } from '@/kit';
import { asList } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { EformTemplate } from './records';
import { loading } from './requestRules';

interface State extends ScreenState {
  arrayEForm?: Loaded<EformTemplate>;
}

/** The forms that the project offers. */
export class EformSelectForm extends Screen<object, State> {
  protected pageName = 'eForm Select Form';
  state: State = {};

  protected onFocus(): void {
    void this.requestForm();
  }

  private requestForm = async (): Promise<void> => {
    const fields = { project_id: Global.PROJECT_ID };
    const outcome = await this.call<{ eforms?: EformTemplate[] }>({
      path: Global.EFORM_LIST,
      fields,
      lists: ['eforms'],
      ...loading,
    });
    const forms = outcome.ok ? asList(outcome.data?.eforms) : [];
    // An empty list takes none away.
    const found = forms.length ? forms : undefined;
    this.setState(({ arrayEForm }) => ({ arrayEForm: listAfter(outcome, found, arrayEForm) }));
  };

  private renderItem = ({ id, eform_config_id, name, description }: EformTemplate) => (
    <Touchable hasText onPress={() => this.open('EformDetails', { form_id: id, eform_config_id })}>
      <Card style={styles.row}>
        <Icon name="form" colour={brandColours().accent} />
        <View style={styles.texts}>
          <AppText bold>{name || 'No Title'}</AppText>
          {description ? (
            <AppText kind="small" colour={colours.inkSoft} numberOfLines={2}>
              {description}
            </AppText>
          ) : null}
        </View>
        <Icon name="right" size={18} colour={colours.inkFaint} />
      </Card>
    </Touchable>
  );

  render() {
    return (
      <Page title="Select Form" left="back" onLeft={this.back}>
        <RecordList
          records={this.state.arrayEForm}
          renderItem={this.renderItem}
          empty={'There is no Submitted eForm\nat this moment.'}
          emptyIcon="form"
          closing="never"
          onRefresh={this.requestForm}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  texts: { flex: 1, gap: 2 },
});
