import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { groupBy } from '@/core/helpers/groups';
import {
  AppText,
  colours,
  filterLoaded,
  listAfter,
  ListHead,
  Page,
  Picture,
  radius,
  RecordList,
  SearchField,
  shadow,
  space,
  Touchable,
  type Loaded,
} from '@/kit';
import { textScale } from '@/kit/theme';
import { clickMenu } from '@/core/navigation/sideMenu';
import { Screen, type ScreenState } from '@/core/Screen';
import { browse } from './browse';
import type { ServiceCategory, ServiceListing } from './records';
import { ServiceCard } from './ServiceCard';
import { offers } from './serviceSearch';
import { requestCategories } from './serviceCategories';

interface State extends ScreenState {
  categories?: Loaded<ServiceCategory>;
  services?: Loaded<ServiceListing>;
  search: string;
}

const byCategory = (services: ServiceListing[]) => groupBy(services, ({ category }) => category ?? '');

/** The services that neighbours offer: by their categories, or those that a search finds in all of them. */
export class ThirdServicesScreen extends Screen<object, State> {
  state: State = { search: '' };

  protected onMount(): void {
    void this.load();
  }

  private load = () => Promise.all([this.requestService(), this.requestServiceList()]);

  private async requestService(): Promise<void> {
    const isNews = this.asks('categories');
    const outcome = await requestCategories(this);
    const received = outcome.ok ? outcome.data : undefined;
    if (received && !isNews()) return;
    this.setState(({ categories }) => ({ categories: listAfter(outcome, received, categories) }));
  }

  private async requestServiceList(): Promise<void> {
    const isNews = this.asks('services');
    const outcome = await browse<ServiceListing[]>(this, Global.SERVICE);
    const received = outcome.ok ? outcome.data : undefined;
    if (received && !isNews()) return;
    this.setState(({ services }) => ({ services: listAfter(outcome, received, services) }));
  }

  private renderCategories() {
    const { categories } = this.state;
    return (
      <RecordList
        key="categories"
        records={Array.isArray(categories) ? inRows(categories) : categories}
        keyOf={([first]) => first?.id ?? ''}
        renderItem={(row) => (
          <View style={styles.row}>
            {row.map((category) => (
              <CategoryTile
                key={category.id}
                category={category}
                onPress={() => this.open('ThirdServiceListScreen', { data: category })}
              />
            ))}
            {/* A last row that isn't full keeps the width of its tiles. */}
            {Array.from({ length: perRow - row.length }, (_, place) => (
              <View key={place} style={styles.place} />
            ))}
          </View>
        )}
        empty={'There is no third-party service\nat this moment.'}
        emptyIcon="services"
        closing="never"
        onRefresh={this.load}
      />
    );
  }

  private renderFound() {
    const { services, search } = this.state;
    return (
      <RecordList
        key="found"
        records={filterLoaded(services, offers(search))}
        groupsOf={byCategory}
        renderItem={(service) => (
          <ServiceCard service={service} onPress={() => this.open('ThirdServiceDetailsScreen', { data: service })} />
        )}
        empty="Result not found!"
        emptyIcon="search"
        onRefresh={this.load}
      />
    );
  }

  private handleSearch = (text: string) => this.setState({ search: text });

  render() {
    const { search } = this.state;
    return (
      <Page title="Servigo" right={{ icon: 'menu', label: 'Menu', onPress: clickMenu }} tabs>
        <ListHead>
          <SearchField placeholder="Search for service.." value={search} onChange={this.handleSearch} />
        </ListHead>
        {search ? this.renderFound() : this.renderCategories()}
      </Page>
    );
  }
}

const perRow = 3;

const inRows = (categories: ServiceCategory[]): ServiceCategory[][] =>
  categories.flatMap((_, index) => (index % perRow ? [] : [categories.slice(index, index + perRow)]));

/** "Conditioning" has no room to grow on a small phone. */
const longWord = /[^\s-]{12}/;

function CategoryTile({ category: { name, cover }, onPress }: { category: ServiceCategory; onPress: () => void }) {
  return (
    <Touchable hasText onPress={onPress} style={styles.tile}>
      <Picture decorative source={cover ?? ''} fit="contain" placeholder="picture" style={styles.icon} />
      <AppText kind={longWord.test(name ?? '') && textScale(true) > 1 ? 'tiny' : 'label'} snug bold centred numberOfLines={2}>
        {name}
      </AppText>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  place: { flex: 1 },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.l,
    paddingHorizontal: 2,
    borderRadius: radius.l,
    backgroundColor: colours.card,
    ...shadow,
  },
  icon: { width: 48, height: 48, borderRadius: radius.m },
});
