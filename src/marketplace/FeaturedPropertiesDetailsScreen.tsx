import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import { openWebAddress } from '@/core/helpers/webAddress';
import {
  AppText,
  Button,
  ButtonRow,
  Card,
  CollapsibleSection,
  colours,
  HtmlText,
  Icon,
  Page,
  Picture,
  radius,
  space,
  StatusPill,
} from '@/kit';
import { callPhone } from '@/core/phone/phone';
import { asList } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { PropertyAlbum } from './PropertyAlbum';
import { browse } from './browse';
import { ContactLine } from './ContactLine';
import { openChatAddress, writeMail } from './mailAndChat';
import { propertyColour } from './propertyFilter';
import type { FeaturedProperty, SalesExecutive } from './records';
import { locate } from './chooseNavigationApp';

interface Params {
  data: FeaturedProperty;
}

interface State extends ScreenState {
  contactAgents: SalesExecutive[];
  /** The sales executives stay behind a button until somebody wants them. */
  blnshowcontact: boolean;
}

/** One development in full, and the ways to whoever sells it. */
export class FeaturedPropertiesDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data?.id;

  state: State = { contactAgents: [], blnshowcontact: true };

  protected onMount(): void {
    void this.requestAgent();
  }

  protected onConnection(online: boolean): void {
    if (online && !this.state.contactAgents.length) void this.requestAgent();
  }

  private get property(): Partial<FeaturedProperty> {
    return this.params.data ?? {};
  }

  private async requestAgent(): Promise<void> {
    const { id: marketing_id } = this.property;
    if (!marketing_id) return;
    const outcome = await browse<SalesExecutive[]>(this, Global.EXECUTIVE, {
      fields: { marketing_id },
      rules: { offline: 'send', refusal: 'silent' },
    });
    if (outcome.ok) this.setState({ contactAgents: asList(outcome.data) });
  }

  private openAlbum = () =>
    this.open('ImageGallery', { albums: asList(this.property.images), titleName: this.property.property_name ?? '' });

  private renderContact() {
    const { property } = this;
    const { gallery_latitude, gallery_longitude, gallery_contact, gallery_email } = property;
    return (
      <CollapsibleSection title="Contact Us">
        <ContactLine
          icon="pin"
          title={`Sales Gallery ${property.property_location ?? ''}`}
          text={property.gallery_address}
          button="Locate"
          onPress={() => void locate(gallery_latitude, gallery_longitude)}
        />
        <ContactLine icon="phone" text={gallery_contact} button="Call" onPress={() => callPhone(gallery_contact)} />
        <ContactLine icon="clock" text={`${property.gallery_start ?? ''} - ${property.gallery_end ?? ''} (Opens Daily)`} />
        <ContactLine icon="mail" text={gallery_email} button="Message" onPress={() => writeMail(gallery_email)} />
      </CollapsibleSection>
    );
  }

  private showContact() {
    const { contactAgents, blnshowcontact } = this.state;
    if (blnshowcontact)
      return (
        <View style={styles.curtain}>
          <Button title="Show Contacts" onPress={() => this.setState({ blnshowcontact: false })} />
        </View>
      );
    return contactAgents.map(({ id, name, contact_no, whatsapp_no }) => (
      <View key={id} style={styles.agent}>
        <View style={styles.name}>
          <Icon name="user" size={20} />
          <AppText bold>{name}</AppText>
        </View>
        <ButtonRow>
          <Button kind="secondary" icon="phone" title="Call" onPress={() => callPhone(contact_no)} />
          <Button kind="secondary" icon="message" title="WhatApp" onPress={() => openChatAddress(whatsapp_no)} />
        </ButtonRow>
      </View>
    ));
  }

  private renderButton() {
    const { pdf_link, gallery_link, property_name } = this.property;
    const url = trimText(pdf_link);
    if (!url && !trimText(gallery_link)) return null;
    return (
      <ButtonRow>
        {url ? (
          <Button
            title="View Brochure"
            onPress={() => this.open('PDF_Reader', { name: property_name ?? '', url })}
            style={styles.way}
          />
        ) : null}
        {trimText(gallery_link) ? (
          <Button title="Visit Virtual Gallery" onPress={() => openWebAddress(gallery_link)} style={styles.way} />
        ) : null}
      </ButtonRow>
    );
  }

  render() {
    const { property_image, property_name, property_location, property_status, property_description, images } = this.property;
    return (
      <Page title="Property Details" left="back" onLeft={this.back} scroll style={styles.page} footer={this.renderButton()}>
        <Picture decorative source={property_image ?? ''} placeholder="picture" style={styles.picture} />
        <View style={styles.head}>
          <View style={styles.texts}>
            <AppText kind="title">{property_name}</AppText>
            <AppText colour={colours.inkSoft}>{property_location}</AppText>
          </View>
          {property_status ? (
            <StatusPill status={property_status} colour={propertyColour(property_status) ?? colours.inkSoft} />
          ) : null}
        </View>
        <View style={styles.sections}>
          <Card>
            <CollapsibleSection title="Description">
              <HtmlText html={property_description} selectable />
            </CollapsibleSection>
          </Card>
          {asList(images).length ? (
            <Card>
              <CollapsibleSection title="Album">
                <PropertyAlbum pictures={asList(images)} onPress={this.openAlbum} />
              </CollapsibleSection>
            </Card>
          ) : null}
          <Card>{this.renderContact()}</Card>
          {this.state.contactAgents.length ? (
            <Card>
              <CollapsibleSection title="Sales Executives">{this.showContact()}</CollapsibleSection>
            </Card>
          ) : null}
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0 },
  // Both are of one height where a title needs two lines.
  way: { minHeight: 58 },
  picture: { height: 250 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l, backgroundColor: colours.card },
  texts: { flex: 1, gap: 2 },
  sections: { padding: space.l, gap: space.m },
  curtain: { alignItems: 'center', padding: space.xl, borderRadius: radius.m, backgroundColor: '#FEF7EB' },
  agent: { gap: space.s, paddingVertical: space.m },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
