import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import { trimText, words } from '@/core/helpers/text';
import {
  AppText,
  Button,
  Card,
  colours,
  filterLoaded,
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
import { asList, cameSince, idsOf, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { policies } from '@/core/server/policies';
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
  showAddModal: boolean;
}

/** The links that the user has given away, each to the issues of one unit. The default brand has them. */
export class ThirdPartyScreen extends Screen<Params, State> {
  protected pageName = 'Notification';
  state: State = { searchText: '', showAddModal: false };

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
    this.setState(({ arryThirdPartLink, searchText }) => ({
      arryThirdPartLink: listAfter(outcome, links, arryThirdPartLink),
      searchText: links ? '' : searchText,
    }));
  };

  private handleCreateThirdPartyLink = (title: string) =>
    this.oneAtATime(async () => {
      // The link belongs to the unit that was chosen at home.
      if (!Global.LOT_ID) return void this.tell('Alert', 'Invalid link data.');
      const send = () => this.requestCreateThirdPartyLink(title);
      const what = `create link for lot ${Global.LOT_ID}`;
      const known = () => {
        const { arryThirdPartLink } = this.state;
        return Array.isArray(arryThirdPartLink) ? idsOf(arryThirdPartLink) : undefined;
      };
      const link = { what, entry: title, known, changed: 'may follow' } as const;
      if (!(await this.sendOnce({ ...link, send, hasArrived: this.hasArrived }))) return;
      this.hasChanged();
      this.setState({ showAddModal: false });
      await this.tell('Success', '3rd party link has been successfully created.', 'OK', 'success');
    });

  /** Whether the server has made the link; nothing when that couldn't be asked, which was said. */
  private hasArrived = async (title: string, known: Id[]): Promise<boolean | undefined> => {
    const outcome = await requestLinks({ screen: this, overlay: 'show', rules: { refusal: 'empty' } });
    if (!outcome.ok) return undefined;
    const links = asList(outcome.data);
    this.setState({ arryThirdPartLink: links });
    return cameSince(known, links).some((link) => words(link.title) === words(title));
  };

  private async requestCreateThirdPartyLink(title: string) {
    const outcome = await this.call<ThirdPartyLink>({
      path: Global.CREATE_THIRD_PARTY_ACCESS,
      form: 'bare',
      os: false,
      information: false,
      fields: { title, unit_id: Global.LOT_ID, status: 1, created_by: Global.USER_ID },
      policy: policies.unlogged,
      // Without the link there is nothing to show.
      rules: { empty: 'alert' },
      overlay: 'show',
    });
    const link = outcome.ok && outcome.data;
    if (link) this.setState(({ arryThirdPartLink }) => ({ arryThirdPartLink: [link, ...asList(arryThirdPartLink)] }));
    return outcome;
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

  /** The links that match the search; all of them when none does. */
  private get shown(): Loaded<ThirdPartyLink> {
    const { arryThirdPartLink, searchText } = this.state;
    const has = searchFor(trimText(searchText));
    const found = filterLoaded(arryThirdPartLink, ({ title, drawing_plan_name, project_name }) =>
      has(title, drawing_plan_name, project_name),
    );
    return found?.length ? found : arryThirdPartLink;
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
              onSubmit={this.handleCreateThirdPartyLink}
              onClose={() => this.setState({ showAddModal: false })}
            />
          ) : null
        }
      >
        <ListHead>
          <SearchField
            placeholder="Search name or unit number..."
            value={searchText}
            onChange={(text) => this.setState({ searchText: text })}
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
