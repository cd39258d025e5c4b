import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import { trimText } from '@/core/helpers/text';
import {
  AppText,
  Button,
  Card,
  colours,
  Icon,
  listAfter,
  ListHead,
  Page,
  RecordList,
  SearchField,
  space,
  Touchable,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { whyRefused } from '@/core/server/failures';
import { policies } from '@/core/server/policies';
import { forgetLastTry } from '@/core/server/sendEntry';
import { readData } from '@/core/storage/store';
import { LinkNameSheet } from './LinkNameSheet';
import { isOpenLink, requestLinks, type ThirdPartyLink } from './requestLinks';

interface Params {
  /** One was changed or deleted: what shows is out of date. */
  changed: boolean;
}

interface State extends ScreenState {
  arryThirdPartLink?: Loaded<ThirdPartyLink>;
  searchText: string;
  /** Made since the search was typed: they show, whatever they are called. */
  made: ThirdPartyLink[];
  showAddModal: boolean;
}

/** The links that the user has given away, each to the issues of one unit. The default brand has them. */
export class ThirdPartyScreen extends Screen<Params, State> {
  protected pageName = 'Notification';
  state: State = { searchText: '', made: [], showAddModal: false };

  /** What was typed in the sheet when the back button closed it. */
  private newLinkName = '';

  /** The list comes while the user reads what it is good for. */
  private isExplained = isLumo() || readData('HAS_SEEN_3RD_PARTY_TUTORIAL') === '1';

  protected onMount(): void {
    if (!this.isExplained) this.open('ThirdPartyTutorialScreen');
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = '3rd Party Link';
    if (!this.isExplained && Array.isArray(this.state.arryThirdPartLink)) {
      this.isExplained = true;
      return;
    }
    const isOld = this.takeParam('changed');
    if (isOld) this.hasChanged();
    this.setState(({ arryThirdPartLink }) => ({ arryThirdPartLink: isOld ? undefined : unlessEmpty(arryThirdPartLink) }));
    if (!isLumo()) void this.requestGetThirdPartyList('while reading');
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  private requestGetThirdPartyList = async (overlay?: 'while reading'): Promise<void> => {
    const isNews = this.asks();
    const outcome = await requestLinks({ screen: this, overlay });
    if (!isNews()) return;
    const links = outcome.ok ? outcome.data : undefined;
    this.setState(({ arryThirdPartLink }) => ({ arryThirdPartLink: listAfter(outcome, links, arryThirdPartLink) }));
  };

  private closeAddModal = (typed = ''): void => {
    this.newLinkName = typed;
    forgetLastTry(this.formKey);
    this.setState({ showAddModal: false });
  };

  private handleCreateThirdPartyLink = (title: string) =>
    this.oneAtATime(async () => {
      // The link belongs to the unit that was chosen at home.
      if (!Global.LOT_ID) return void this.tell('Alert', 'Invalid link data.');
      const send = () => this.requestCreateThirdPartyLink(title);
      if (!(await this.sendEntry({ entry: title, send }))) return;
      this.closeAddModal();
      await this.tell('Success', '3rd party link has been successfully created.', 'OK', 'success');
    });

  private async requestCreateThirdPartyLink(title: string) {
    const outcome = await this.call<ThirdPartyLink>({
      path: Global.CREATE_THIRD_PARTY_ACCESS,
      form: 'bare',
      os: false,
      information: false,
      fields: { title, unit_id: Global.LOT_ID, status: 1, created_by: Global.USER_ID },
      policy: policies.unlogged,
      // Without the link there is nothing to show.
      rules: { empty: 'as refusal' },
      refusalText: whyRefused,
      overlay: 'show',
    });
    const link = outcome.ok && outcome.data;
    if (link) this.addLink(link);
    return outcome;
  }

  /** The newest is the first. Beside others that aren't known it would look like the only one. */
  private addLink(link: ThirdPartyLink): void {
    const { arryThirdPartLink, made } = this.state;
    this.hasChanged();
    if (Array.isArray(arryThirdPartLink))
      this.setState({ arryThirdPartLink: [link, ...arryThirdPartLink], made: [link, ...made] });
    else void this.requestGetThirdPartyList();
  }

  private renderItemThirdPartList = (item: ThirdPartyLink) => {
    const colour = isOpenLink(item) ? colours.success : colours.dangerText;
    return (
      <Touchable hasText onPress={() => this.open('ThirdPartyDetailsScreen', { item })}>
        <Card style={styles.row}>
          <Icon name="link" colour={colour} />
          <View style={styles.texts}>
            <AppText bold numberOfLines={2}>
              {item.title}
            </AppText>
            <AppText kind="small" colour={colour}>
              {isOpenLink(item) ? 'Active' : 'Blocked'}
            </AppText>
          </View>
          <Icon name="right" size={18} colour={colours.inkFaint} />
        </Card>
      </Touchable>
    );
  };

  /** The links that match the search, and those made since; all of them when none matches. */
  private get shown(): Loaded<ThirdPartyLink> {
    const { arryThirdPartLink, searchText, made } = this.state;
    const has = searchFor(trimText(searchText));
    const matches = ({ title, drawing_plan_name, project_name }: ThirdPartyLink) => has(title, drawing_plan_name, project_name);
    if (!Array.isArray(arryThirdPartLink) || !arryThirdPartLink.some(matches)) return arryThirdPartLink;
    return arryThirdPartLink.filter((link) => made.includes(link) || matches(link));
  }

  render() {
    const { searchText, showAddModal, bln_Loading } = this.state;
    if (isLumo()) return <Page title="3rd Party Link" left="back" onLeft={this.back} />;
    return (
      <Page
        title="3rd Party Link"
        left="back"
        onLeft={this.back}
        right={{ icon: 'help', label: 'Help', onPress: () => this.open('ThirdPartyTutorialScreen') }}
        loading={bln_Loading}
        footer={<Button icon="add" title="Add" onPress={() => this.setState({ showAddModal: true })} />}
        layers={
          showAddModal ? (
            <LinkNameSheet
              title="Add 3rd Party Link"
              submit="Create"
              name={this.newLinkName}
              onSubmit={this.handleCreateThirdPartyLink}
              onCancel={() => this.closeAddModal()}
              onBack={this.closeAddModal}
            />
          ) : null
        }
      >
        <ListHead>
          <SearchField
            placeholder="Search name or unit number..."
            value={searchText}
            onChange={(text) => this.setState({ searchText: text, made: [] })}
          />
        </ListHead>
        <RecordList
          records={this.shown}
          keyOf={({ id = '' }) => id}
          renderItem={this.renderItemThirdPartList}
          empty={'There is no inbox\nat this moment.'}
          emptyIcon="link"
          onRefresh={() => this.requestGetThirdPartyList()}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  texts: { flex: 1, gap: 2 },
});
