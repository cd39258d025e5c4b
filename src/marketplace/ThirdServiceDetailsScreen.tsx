import { StyleSheet, View } from 'react-native';
import {
  AppText,
  Button,
  ButtonRow,
  Card,
  colours,
  covering,
  Heading,
  HtmlText,
  Page,
  Picture,
  SlideBars,
  Slides,
  space,
  Touchable,
} from '@/kit';
import { callPhone } from '@/core/phone/phone';
import { Screen, type ScreenState } from '@/core/Screen';
import { ContactLine } from './ContactLine';
import { openChat, writeMail } from './mailAndChat';
import type { ServiceListing } from './records';
import { asHtml } from './serviceDescription';
import { picturesOf } from './servicePictures';

interface Params {
  data: ServiceListing;
}

interface State extends ScreenState {
  /** The picture in front. */
  page: number;
}

/** A service in full, and the ways to whoever offers it. */
export class ThirdServiceDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data?.id;

  state: State = { page: 0 };

  private renderPictures() {
    const { name } = this.params.data ?? {};
    const pictures = picturesOf(this.params.data ?? {});
    if (!pictures.length) return <Picture decorative source="" placeholder="picture" style={styles.pictures} />;
    const openGallery = () => this.open('ImageGallery', { albums: pictures, titleName: name ?? '' });
    return (
      <View style={styles.pictures}>
        <Slides page={this.state.page} onPage={(page) => this.setState({ page })}>
          {pictures.map(({ cover_url }, index) => (
            <Touchable
              key={cover_url}
              label={`Picture ${index + 1} of ${pictures.length}`}
              onPress={openGallery}
              style={styles.slide}
            >
              <Picture decorative source={cover_url} placeholder="picture" style={covering} />
            </Touchable>
          ))}
        </Slides>
        {pictures.length > 1 ? (
          <View style={styles.bars} pointerEvents="none">
            <SlideBars page={this.state.page} count={pictures.length} />
          </View>
        ) : null}
      </View>
    );
  }

  private renderContact({ mobile_no, email }: Partial<ServiceListing>) {
    return (
      <Card>
        <Heading>Contact</Heading>
        <ContactLine icon="phone" text={mobile_no || '-'} onPress={mobile_no ? () => callPhone(mobile_no) : undefined} />
        <ButtonRow>
          <Button icon="phone" title="Call" disabled={!mobile_no} onPress={() => callPhone(mobile_no)} />
          <Button kind="secondary" icon="message" title="WhatApp" disabled={!mobile_no} onPress={() => openChat(mobile_no)} />
        </ButtonRow>
        <ContactLine icon="mail" text={email || '-'} onPress={email ? () => writeMail(email) : undefined} />
      </Card>
    );
  }

  render() {
    const service: Partial<ServiceListing> = this.params.data ?? {};
    const { name, category, description, document } = service;
    return (
      <Page
        title={name ?? ''}
        left="back"
        onLeft={this.back}
        scroll
        style={styles.page}
        footer={
          document ? (
            <Button
              kind="secondary"
              icon="document"
              title="View Brochure"
              onPress={() => this.open('ThirdServicesPDF', { pdfLink: document, type: 'public' })}
            />
          ) : null
        }
      >
        {this.renderPictures()}
        <View style={styles.head}>
          <AppText kind="title" numberOfLines={2}>
            {name}
          </AppText>
          <AppText colour={colours.inkSoft}>{category}</AppText>
        </View>
        <View style={styles.sections}>
          {this.renderContact(service)}
          <Card>
            <Heading>Description</Heading>
            {description ? <HtmlText html={asHtml(description)} selectable /> : <AppText>There are no description</AppText>}
          </Card>
        </View>
      </Page>
    );
  }
}

const height = 220;

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0 },
  pictures: { height },
  slide: { height },
  bars: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    padding: space.m,
    backgroundColor: colours.shade,
  },
  head: { padding: space.l, gap: 2, backgroundColor: colours.card },
  sections: { padding: space.l, gap: space.m },
});
