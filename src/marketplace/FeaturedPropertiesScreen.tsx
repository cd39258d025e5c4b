import { Global } from '@/core/Global';
import { filterLoaded, listAfter, ListHead, Page, PictureCard, RecordList, SearchField, Tabs, type Loaded } from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeRecord } from '@/core/storage/store';
import { browse } from './browse';
import { PropertyLocationSheet } from './PropertyLocationSheet';
import { isFound, propertyLocation, locationsOf, statuses } from './propertyFilter';
import type { FeaturedProperty } from './records';

interface State extends ScreenState {
  properties?: Loaded<FeaturedProperty>;
  selectedIndex: number;
  strSearch: string;
  /** The ticked places, and those that were applied last. A search takes the place of these. */
  arrLocationSelected: string[];
  applied?: string[];
  bln_Filter: boolean;
}

/** What narrows the list; each tab begins without. */
const nothingSought = { strSearch: '', arrLocationSelected: [], applied: undefined };

/** The developments that the client sells, by how far they are. */
export class FeaturedPropertiesScreen extends Screen<object, State> {
  state: State = { selectedIndex: 0, bln_Filter: false, ...nothingSought };

  protected onMount(): void {
    void this.requestProperty();
  }

  private requestProperty = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await browse<FeaturedProperty[]>(this, Global.MARKETING);
    // An empty reply changes nothing that shows.
    const received = outcome.ok && outcome.data?.length ? outcome.data : undefined;
    if (received && !isNews()) return;
    if (received) storeRecord('FEAUTUREDPROPERTIES', received);
    this.setState(({ properties }) => ({ properties: listAfter(outcome, received, properties) }));
  };

  private handleSearch = (text: string) => this.setState({ strSearch: text, applied: undefined });

  private filterLocation = () =>
    this.setState(({ arrLocationSelected }) => ({ applied: arrLocationSelected, bln_Filter: false }));

  private renderFilter() {
    const { properties, arrLocationSelected, bln_Filter } = this.state;
    if (!bln_Filter || !Array.isArray(properties)) return null;
    return (
      <PropertyLocationSheet
        locations={locationsOf(properties)}
        chosen={arrLocationSelected}
        onChange={(chosen) => this.setState({ arrLocationSelected: chosen })}
        onApply={this.filterLocation}
        onClose={() => this.setState({ bln_Filter: false })}
      />
    );
  }

  render() {
    const { properties, selectedIndex, strSearch, applied } = this.state;
    const status = statuses[selectedIndex] ?? statuses[0];
    const ofTab = filterLoaded(properties, ({ property_status }) => property_status === status.name);
    // The search has its place from the start, so that nothing moves when the list comes.
    const canSearch = ofTab !== 'failed' && ofTab?.length !== 0;
    return (
      <Page
        title="Property Listing"
        right={{ icon: 'menu', label: 'Menu', onPress: clickMenu }}
        tabs
        layers={this.renderFilter()}
      >
        <ListHead>
          <Tabs
            tabs={statuses.map(({ name }) => name)}
            chosen={selectedIndex}
            onChoose={(index) => this.setState({ selectedIndex: index, ...nothingSought })}
          />
          {canSearch ? (
            <SearchField
              placeholder="Search project or location..."
              value={strSearch}
              onChange={this.handleSearch}
              onFilter={properties && (() => this.setState({ bln_Filter: true }))}
              isFiltered={!!applied}
            />
          ) : null}
        </ListHead>
        <RecordList
          key={status.name}
          records={filterLoaded(ofTab, isFound(strSearch, applied))}
          renderItem={(property) => (
            <PictureCard
              picture={property.property_image}
              title={property.property_name}
              note={propertyLocation(property)}
              tag={{ text: status.name, colour: status.colour }}
              onPress={() => this.open('FeaturedPropertiesDetailsScreen', { data: property })}
            />
          )}
          empty={'There is no property\nat this moment.'}
          emptyIcon="building"
          onRefresh={this.requestProperty}
        />
      </Page>
    );
  }
}
