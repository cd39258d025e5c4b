import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import {
  AppText,
  brandColours,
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
  tellsList,
  Touchable,
  unlessEmpty,
  type Loaded,
} from '@/kit';
import { searchFor } from '@/core/helpers/search';
import { sameId, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { chosenUnit, factsOf } from '@/core/unit/chosen';
import { requestFavourites } from './visitorLists';
import type { FavouriteVisitorRecord } from './records';
import { viaTransport } from './transport';

interface Params {
  /** "add": a favourite is picked for a visit. Otherwise the favourites are managed. */
  action: string;
  refreshing: boolean;
  /** One was added or changed: what shows is out of date. */
  changed: true;
  /** One that the server has no more. The others stay. */
  removed: Id | null;
  unit_id: Id;
  unit_name: string;
  project_id: Id;
  project_name: string;
}

interface State extends ScreenState {
  arrFavourite?: Loaded<FavouriteVisitorRecord>;
  searchQuery: string;
}

/** The visitors whom the user keeps: to pick one for a visit, or to change them. */
export class FavouriteVisitorListScreen extends Screen<Params, State> {
  protected pageName = 'Favourite Visitor';
  state: State = { searchQuery: '' };

  private get picks(): boolean {
    return this.params.action === 'add';
  }

  protected onFocus(): void {
    // An answer from before doesn't know who was added since.
    this.hasChanged();
    const isOld = this.takeParam('changed');
    const removed = this.takeParam('removed');
    const isThere = ({ id }: FavouriteVisitorRecord) => !sameId(id, removed);
    this.setState(({ arrFavourite }) => ({
      arrFavourite: isOld ? undefined : unlessEmpty(filterLoaded(arrFavourite, isThere)),
    }));
    void this.requestFavListVisitor();
  }

  private requestFavListVisitor = async (): Promise<void> => {
    const isNews = this.asks();
    const { outcome, records } = await requestFavourites(this);
    if (tellsList(outcome) && !isNews()) return;
    this.setState(({ arrFavourite }) => ({ arrFavourite: listAfter(outcome, records, arrFavourite) }));
  };

  protected override onBack(): void {
    this.open('VisitorManagementScreen', { refreshing: true });
  }

  private get filteredData(): Loaded<FavouriteVisitorRecord> {
    const { arrFavourite, searchQuery } = this.state;
    if (!this.picks) return arrFavourite;
    const matches = searchFor(searchQuery);
    return filterLoaded(arrFavourite, ({ name, plate_number, transport }) => matches(name, plate_number, transport));
  }

  private clickFavourite = (item: FavouriteVisitorRecord): void =>
    this.open(this.picks ? 'RegisterFromFavouriteScreen' : 'EditFavouriteVisitorScreen', {
      refreshing: true,
      ...chosenUnit(factsOf(this.params.unit_id)),
      item,
    });

  private get title(): string {
    if (isLumo()) return 'Favourite Visitor';
    return this.picks ? 'Select Favourite Visitor' : 'Manage Favourite Visitor';
  }

  render() {
    const { searchQuery } = this.state;
    return (
      <Page
        title={this.title}
        left="back"
        onLeft={() => this.open('VisitorManagementScreen')}
        footer={
          this.picks ? null : <Button icon="add" title="Add New Visitor" onPress={() => this.open('AddFavouriteVisitorScreen')} />
        }
      >
        {this.picks ? (
          <ListHead>
            <SearchField
              placeholder="Search visitor..."
              value={searchQuery}
              onChange={(text) => this.setState({ searchQuery: text })}
            />
          </ListHead>
        ) : null}
        <RecordList
          records={this.filteredData}
          renderItem={(favourite) => (
            <Touchable hasText onPress={() => this.clickFavourite(favourite)}>
              <Card style={styles.card}>
                <Icon name="user" colour={brandColours().accent} />
                <View style={styles.texts}>
                  <AppText bold>{favourite.name}</AppText>
                  <AppText kind="small" colour={colours.inkSoft}>
                    {viaTransport(favourite)}
                  </AppText>
                </View>
                <Icon name="right" size={18} colour={colours.inkFaint} />
              </Card>
            </Touchable>
          )}
          empty={searchQuery ? 'No visitor found' : 'There is no favourite visitor at this moment'}
          emptyIcon="users"
          closing={isLumo() ? 'never' : 'always'}
          onRefresh={this.requestFavListVisitor}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.m },
  texts: { flex: 1, gap: 2 },
});
