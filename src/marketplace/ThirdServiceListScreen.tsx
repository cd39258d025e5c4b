import { Global } from '@/core/Global';
import { filterLoaded, listAfter, ListHead, Page, RecordList, SearchField, type Loaded } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { storeRecord } from '@/core/storage/store';
import { browse } from './browse';
import type { ServiceCategory, ServiceListing } from './records';
import { ServiceCard } from './ServiceCard';
import { offers } from './serviceSearch';

interface Params {
  data: ServiceCategory;
}

interface State extends ScreenState {
  /** Those of all categories, as the server sends them. */
  services?: Loaded<ServiceListing>;
  search: string;
}

/** The services of one category. */
export class ThirdServiceListScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data?.id;

  protected pageName = '3RD PARTY SERVICES DETAILS SCREEN';
  state: State = { search: '' };

  protected onMount(): void {
    void this.requestServiceList();
  }

  private requestServiceList = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await browse<ServiceListing[]>(this, Global.SERVICE);
    const received = outcome.ok ? outcome.data : undefined;
    if (received && !isNews()) return;
    if (received?.length) storeRecord('THIRDSERVICES', received);
    this.setState(({ services }) => ({ services: listAfter(outcome, received, services) }));
  };

  private handleSearch = (text: string) => this.setState({ search: text });

  render() {
    const { services, search } = this.state;
    const name = this.params.data?.name;
    const isFound = offers(search);
    return (
      <Page title={name} left="back" onLeft={this.back}>
        <ListHead>
          <SearchField placeholder="Search for service.." value={search} onChange={this.handleSearch} />
        </ListHead>
        <RecordList
          records={filterLoaded(services, (service) => service.category === name && isFound(service))}
          renderItem={(service) => (
            <ServiceCard service={service} onPress={() => this.open('ThirdServiceDetailsScreen', { data: service })} />
          )}
          empty={'There is no third party service\nat this moment.'}
          emptyIcon="services"
          onRefresh={this.requestServiceList}
        />
      </Page>
    );
  }
}
