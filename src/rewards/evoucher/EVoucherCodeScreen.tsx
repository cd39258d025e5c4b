import { View } from 'react-native';
import { AppText, Button, Card, colours, LabelValue, Page } from '@/kit';
import { Screen } from '@/core/Screen';
import { checkBandwidth } from '@/core/server/connectivity';
import { GiftPicture } from '@/images/Illustrations';

/** The voucher, to be shown to the merchant. */
export class EVoucherCodeScreen extends Screen {
  protected onFocus(): void {
    void checkBandwidth(this);
  }

  private close = () => this.open('EVoucherDetailsScreen');

  render() {
    return (
      <Page title="Voucher Code" scroll footer={<Button title="OK" onPress={this.close} />}>
        <AppText kind="title" centred accessibilityRole="header">
          Here Is Your Voucher Code
        </AppText>
        <AppText centred colour={colours.inkSoft}>
          Please issue the voucher code to merchant to apply discount.
        </AppText>
        <Card>
          <View style={{ alignItems: 'center' }}>
            <GiftPicture width={160} />
          </View>
          <LabelValue label="Merchant" value="Merchant" />
          <LabelValue label="Claim Date" value="Claim Date" />
        </Card>
      </Page>
    );
  }
}
