import { StyleSheet, View } from 'react-native';
import { isLumo } from '@/core/Global';
import { trimText } from '@/core/helpers/text';
import {
  AppText,
  breakable,
  Button,
  colours,
  HtmlText,
  ModalCard,
  Page,
  Picture,
  plainText,
  radius,
  RedeemedBanner,
  shadow,
  space,
  Touchable,
} from '@/kit';
import type { NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { RegistrationRecord } from './eventRegistrations';

interface Params {
  eventDetails: Partial<NoticeRecord>;
  registerData: RegistrationRecord;
}

interface State extends ScreenState {
  blnFullScreen: boolean;
}

/** The user's code for an event, to be shown there for the reward. */
export class EventCodeScreen extends Screen<Params, State> {
  static sameFor = ({ registerData }: Partial<Params>) => registerData?.uuid;

  state: State = { blnFullScreen: false };
  private registration = this.params.registerData ?? {};

  private viewFullImage = () => this.setState({ blnFullScreen: true });
  private closeFullImage = () => this.setState({ blnFullScreen: false });

  private renderReward() {
    const { description_reward, vip_description_reward } = this.params.eventDetails ?? {};
    const strDesc = this.registration.user_type === 'VIP' ? vip_description_reward : description_reward;
    if (isLumo()) return <HtmlText html={strDesc} textStyle={{ textAlign: 'center' }} />;
    return (
      <AppText centred colour={colours.inkSoft}>
        {'Kindly present this code to the secretariat to claim your '}
        <AppText bold colour="#D93F1C">
          {plainText(strDesc) || 'reward'}
        </AppText>
        {' from us.'}
      </AppText>
    );
  }

  private renderCode(size: number | '100%') {
    const { qr_code } = this.registration;
    return (
      <View style={[styles.code, { width: size }, !!qr_code && styles.square]}>
        {qr_code ? (
          <Picture label="Event code" source={qr_code} fit="contain" placeholder="picture" style={styles.fill} />
        ) : (
          <AppText centred>The code didn’t reach this phone. Please show your name and phone number.</AppText>
        )}
      </View>
    );
  }

  render() {
    const { user_type, name, email, phone, claimed_at } = this.registration;
    const look = user_type === 'USER' ? cards.normal : cards.vip;
    const isRedeemed = claimed_at != null && trimText(claimed_at) !== '0000-00-00 00:00:00';
    return (
      <Page
        title={isLumo() ? 'Event Code' : 'Event Code 3'}
        left="back"
        onLeft={this.back}
        scroll
        footer={<Button title="OK" onPress={this.back} />}
        layers={
          this.state.blnFullScreen ? (
            <ModalCard label="Event code" onClose={this.closeFullImage}>
              {this.renderCode('100%')}
              <Button kind="secondary" title="Close" onPress={this.closeFullImage} />
            </ModalCard>
          ) : null
        }
      >
        <AppText kind="title" centred>
          Here Is Your Event Code !
        </AppText>
        {this.renderReward()}
        <View style={styles.card}>
          <View style={[styles.top, { backgroundColor: look.top }]}>
            <Touchable label="Show the code larger" onPress={this.viewFullImage}>
              {this.renderCode(168)}
            </Touchable>
            {isRedeemed && isLumo() && user_type === 'USER' ? <RedeemedBanner /> : null}
          </View>
          <View style={[styles.person, { backgroundColor: look.panel }]}>
            <AppText kind="heading" centred colour={look.ink}>
              {name}
            </AppText>
            <AppText centred colour={look.ink}>
              {breakable(email)}
            </AppText>
            <AppText centred colour={look.ink}>
              {phone}
            </AppText>
          </View>
        </View>
      </Page>
    );
  }
}

const cards = {
  normal: { top: '#F2A93B', panel: '#FFEAC5', ink: colours.ink },
  vip: { top: '#111418', panel: '#272727', ink: '#F3E3BF' },
};

const styles = StyleSheet.create({
  card: { borderRadius: radius.sheet, overflow: 'hidden', ...shadow },
  top: { alignItems: 'center', gap: space.l, padding: space.xl },
  square: { aspectRatio: 1 },
  code: { padding: space.m, borderRadius: radius.m, backgroundColor: colours.white },
  fill: { flex: 1 },
  person: { padding: space.l, gap: 2 },
});
