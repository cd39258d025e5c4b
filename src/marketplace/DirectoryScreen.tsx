import { FlatList, StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { Button, Card, colours, EmptyState, Heading, Page, Picture, PictureCard, space } from '@/kit';
import { callPhone, viewImage } from '@/core/phone/phone';
import { asList, sameId, type RetailOutlet } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { ContactLine } from './ContactLine';
import { writeMail } from './mailAndChat';
import type { RetailLocation } from './records';
import { keptOutlets, promotionDays, requestLocation, requestRetail } from './retailOutlets';
import { locate } from './chooseNavigationApp';

interface Params {
  data: RetailOutlet;
  /** Where it lies, as far as the opener knows. */
  location?: RetailLocation;
}

interface State extends ScreenState {
  /** All outlets, as they were loaded last. */
  outlets?: RetailOutlet[];
  location?: RetailLocation;
}

/** One shop: where it lies, how to reach it, and what it offers just now. */
export class DirectoryScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data?.id;

  protected pageName = 'Retail Details';
  state: State = { location: this.params.location };

  protected onFocus(): void {
    if (Global.INTERNET) void this.init();
    else this.setState(({ outlets = keptOutlets() }) => ({ outlets }));
  }

  protected onConnection(online: boolean): void {
    if (online) void this.init();
  }

  private init = () => Promise.all([this.requestRetail(), this.requestLocation()]);

  private async requestRetail(): Promise<void> {
    const isNews = this.asks();
    const outcome = await requestRetail(this);
    if (outcome.ok && outcome.data?.length && isNews()) this.setState({ outlets: outcome.data });
  }

  private async requestLocation(): Promise<void> {
    const location = await requestLocation(this);
    if (location) this.setState({ location });
  }

  /** One that isn't listed any more stays as it was opened. */
  private get outlet(): Partial<RetailOutlet> {
    const { data } = this.params;
    return (
      asList(this.state.outlets)
        .filter(({ id }) => sameId(id, data?.id))
        .pop() ??
      data ??
      {}
    );
  }

  private renderPromotions() {
    const promotions = asList(this.outlet.promotion_details);
    if (!promotions.length) return <EmptyState icon="ticket" text={'There is no promotion \nat this moment.'} />;
    return (
      <FlatList
        horizontal
        data={promotions}
        keyExtractor={({ id }) => String(id)}
        showsHorizontalScrollIndicator={false}
        style={styles.strip}
        contentContainerStyle={styles.promotions}
        renderItem={({ item }) => (
          <PictureCard
            picture={item.promo_image}
            title={item.promo_title}
            note={`From ${promotionDays(item)}`}
            onPress={() => this.open('PromotionsScreen', { data: item })}
            style={styles.promotion}
          />
        )}
      />
    );
  }

  render() {
    const { outlet } = this;
    const { name, logo, map, contact, email } = outlet;
    const { location = {} } = this.state;
    const { location_name, location_address, location_latitude, location_longitude } = location;
    return (
      <Page title={name} left="back" onLeft={this.back} scroll style={styles.page} onRefresh={this.init}>
        <Picture decorative source={logo ?? ''} placeholder="picture" fit="contain" style={styles.picture} />
        <View style={styles.sections}>
          <Card>
            <Heading>Located In</Heading>
            <ContactLine
              icon="building"
              title={location_name}
              text={location_address}
              button="Locate"
              onPress={() => void locate(location_latitude, location_longitude)}
            />
          </Card>
          <Card>
            <Heading>Outlet Details</Heading>
            <ContactLine icon="store" title={`${name ?? ''} ${location_name ?? ''}`} text={outlet.address} />
            {map ? <Button kind="secondary" icon="pin" title="View Map" onPress={() => viewImage(map)} /> : null}
            {contact ? <ContactLine icon="phone" text={contact} button="Call" onPress={() => callPhone(contact)} /> : null}
            <ContactLine icon="clock" text={`${outlet.start ?? ''} - ${outlet.end ?? ''} (Opens Daily)`} />
            {email ? <ContactLine icon="mail" text={email} button="Message" onPress={() => writeMail(email)} /> : null}
          </Card>
          <Heading>Available Promotions From This Outlet</Heading>
          {this.renderPromotions()}
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0 },
  picture: { height: 200, backgroundColor: colours.card },
  sections: { padding: space.l, gap: space.m },
  // It runs to the edges of the screen.
  strip: { marginHorizontal: -space.l },
  promotions: { gap: space.m, paddingHorizontal: space.l, paddingBottom: space.m },
  promotion: { width: 300 },
});
