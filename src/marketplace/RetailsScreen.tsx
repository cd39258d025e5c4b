import { StyleSheet, View } from 'react-native';
import { searchFor } from '@/core/helpers/search';
import {
  AppText,
  Card,
  colours,
  filterLoaded,
  listAfter,
  ListHead,
  Page,
  Picture,
  PictureCard,
  radius,
  RecordList,
  SearchField,
  space,
  Tabs,
  tellsList,
  Touchable,
  type Loaded,
} from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import type { RetailOutlet, RetailPromotion } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeRecord } from '@/core/storage/store';
import type { RetailLocation } from './records';
import { keptOutlets, newestPromotions, promotionDays, requestLocation, requestRetail } from './retailOutlets';

interface Params {
  /** "Promotion" opens the tab of the promotions. */
  title: string;
  /** Promotions that the opener knows: they show until the list is there. */
  data: RetailPromotion[];
}

interface State extends ScreenState {
  arrretail: Loaded<RetailOutlet>;
  arrPromo: Loaded<RetailPromotion>;
  /** Where the outlets lie. */
  location?: RetailLocation;
  selectedIndex: number;
  strSearch: string;
}

/** The shops of the client's arcade, and what they offer just now. */
export class RetailsScreen extends Screen<Params, State> {
  private kept = keptOutlets();
  /** What shows is the phone's copy, until the server has spoken. */
  private isKept = true;
  state: State = {
    arrretail: this.kept,
    arrPromo: this.kept ? newestPromotions(this.kept) : this.params.data,
    selectedIndex: 0,
    strSearch: '',
  };

  protected onMount(): void {
    void this.init();
  }

  protected onFocus(): void {
    if (this.takeParam('title') === 'Promotion') this.setState({ selectedIndex: 1 });
  }

  /** A list that couldn't be loaded at all asks anew by itself. */
  protected onConnection(online: boolean): void {
    if (online && this.isKept && this.state.arrretail !== 'failed') void this.init();
  }

  private init = () => Promise.all([this.requestRetail(), this.requestLocation()]);

  private async requestRetail(): Promise<void> {
    const isNews = this.asks();
    const outcome = await requestRetail(this, { network: 'speed' });
    const outlets = outcome.ok ? outcome.data : undefined;
    if (tellsList(outcome) && !isNews()) return;
    if (outlets?.length) storeRecord('RETAIL', outlets);
    // A list without outlets takes no promotion away.
    const promotions = outlets?.length ? newestPromotions(outlets) : undefined;
    // A refusal takes the phone's copy off the page, and what the server has sent before stays.
    const goes = this.isKept && !outcome.ok && outcome.why === 'refused';
    if (outlets || goes) this.isKept = false;
    this.setState(({ arrretail, arrPromo }) => ({
      arrretail: listAfter(outcome, outlets, goes ? undefined : arrretail),
      arrPromo: listAfter(outcome, promotions, goes ? undefined : arrPromo),
    }));
  }

  private async requestLocation(): Promise<void> {
    const location = await requestLocation(this);
    if (location) this.setState({ location });
  }

  private renderDirectory() {
    const { arrretail, strSearch, location } = this.state;
    const found = searchFor(strSearch);
    return (
      <RecordList
        key="directory"
        records={filterLoaded(arrretail, ({ name }) => found(name))}
        renderItem={(outlet) => (
          <OutletCard
            outlet={outlet}
            place={location?.location_name}
            onPress={() => this.open('DirectoryScreen', { data: outlet, location })}
          />
        )}
        empty={'There is no tenant\n at this moment.'}
        emptyIcon="store"
        onRefresh={this.init}
      />
    );
  }

  private renderPromotions() {
    return (
      <RecordList
        key="promotions"
        records={this.state.arrPromo}
        keyOf={({ id, retail_id }) => `${retail_id} ${id}`}
        renderItem={(promotion) => (
          <PictureCard
            picture={promotion.promo_image}
            title={promotion.promo_title}
            note={`From ${promotionDays(promotion, 'D MMM YYYY')}`}
            onPress={() => this.open('PromotionsScreen', { data: promotion })}
          />
        )}
        empty={'There is no promotion \n at this moment.'}
        emptyIcon="ticket"
        onRefresh={this.init}
      />
    );
  }

  private handleSearch = (text: string) => this.setState({ strSearch: text });

  render() {
    const { selectedIndex, strSearch } = this.state;
    return (
      <Page title="Marketora" right={{ icon: 'menu', label: 'Menu', onPress: clickMenu }} tabs>
        <ListHead>
          <Tabs
            tabs={['Directory', 'Promotions']}
            chosen={selectedIndex}
            onChoose={(index) => this.setState({ selectedIndex: index })}
          />
          {selectedIndex ? null : (
            <SearchField placeholder="Search for tenant name.." value={strSearch} onChange={this.handleSearch} />
          )}
        </ListHead>
        {selectedIndex ? this.renderPromotions() : this.renderDirectory()}
      </Page>
    );
  }
}

interface CardProps {
  outlet: RetailOutlet;
  place?: string;
  onPress: () => void;
}

function OutletCard({ outlet: { logo, name }, place, onPress }: CardProps) {
  return (
    <Touchable hasText onPress={onPress}>
      <Card style={styles.outlet}>
        <Picture decorative source={logo ?? ''} placeholder="picture" style={styles.logo} />
        <View style={styles.texts}>
          <AppText bold numberOfLines={2}>
            {name}
          </AppText>
          {/* Its line is kept until the place is known. */}
          <AppText kind="small" colour={colours.inkSoft} numberOfLines={1}>
            {place || '\u00A0'}
          </AppText>
        </View>
      </Card>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  outlet: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.m },
  logo: { width: 76, height: 76, borderRadius: radius.m },
  texts: { flex: 1, gap: 2 },
});
