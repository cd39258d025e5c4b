import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours, covering, HtmlText, Page, Picture, space } from '@/kit';
import type { RetailPromotion } from '@/core/records';
import { Screen } from '@/core/Screen';
import { promotionDays } from '@/marketplace/retailOutlets';

interface Params {
  data: Partial<RetailPromotion>;
}

/** A campaign of a merchant's, whose vouchers can be registered for. */
export class EVoucherDetailsScreen extends Screen<Params> {
  protected pageName = 'Campaign Details';

  private clickRegister = () => this.open('EVoucherRegisterScreen');

  render() {
    const { promo_image, promo_title, promo_desc } = this.params.data ?? {};
    const source = promo_image ?? '';
    return (
      <Page
        title="Campaign Details"
        left="back"
        onLeft={this.back}
        scroll
        style={styles.page}
        footer={<Button title="Register Here" onPress={this.clickRegister} />}
      >
        <View style={styles.picture}>
          <Picture decorative blurred source={source} placeholder="picture" style={covering} />
          <Picture decorative source={source} fit="contain" style={covering} />
        </View>
        <View style={styles.texts}>
          <AppText kind="title" accessibilityRole="header">
            {promo_title}
          </AppText>
          <AppText kind="small" colour={colours.inkSoft}>
            {`From ${promotionDays(this.params.data ?? {})}`}
          </AppText>
        </View>
        <HtmlText html={promo_desc} style={styles.texts} />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { padding: 0, backgroundColor: colours.white },
  picture: { height: 240, overflow: 'hidden' },
  texts: { paddingHorizontal: space.l, gap: space.xs },
});
