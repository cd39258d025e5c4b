import React from 'react';
import { View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Button, ButtonRow, colours, ModalCard, Page } from '@/kit';
import { GiftPicture } from '@/images/Illustrations';
import { PhoneCodeScreen, type CodeState } from '../PhoneCodeScreen';

interface Params {
  name: string;
  contact_no: string;
}

interface State extends CodeState {
  blnSuccess: boolean;
  /** Somebody else got the last voucher. */
  blnFailed: boolean;
}

/** Confirms the phone number of who wants a voucher. */
export class EVoucherOTPScreen extends PhoneCodeScreen<Params, State> {
  protected pageName = 'EVOUCHEROTP';
  state: State = { strOTPCode: '', sentAt: Date.now(), blnSuccess: false, blnFailed: false };
  protected phone = this.params.contact_no ?? '';
  protected length = 4;

  protected onMount(): void {
    if (this.phone) void this.requestCode();
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'EVOUCHEROTP';
  }

  protected close = (): void => this.open('EVoucherDetailsScreen');

  protected onConfirmed(result: void | 'sold out'): void {
    this.setState({ blnSuccess: !result, blnFailed: !!result });
  }

  private closeNotice = () => this.setState({ blnSuccess: false, blnFailed: false });
  private openVoucher = () => this.open('EVoucherCodeScreen');

  render() {
    const { blnSuccess, blnFailed, bln_Loading } = this.state;
    return (
      <Page
        title="Register"
        left="close"
        onLeft={this.close}
        loading={bln_Loading}
        scroll
        footer={<Button kind={this.isComplete ? 'primary' : 'muted'} title="Submit" onPress={this.clickCheckOTPCode} />}
        layers={blnSuccess ? this.successAlert() : blnFailed ? this.failedAlert() : null}
      >
        {this.renderCode()}
      </Page>
    );
  }

  private successAlert() {
    return (
      <Notice title="Success" onBack={this.closeNotice}>
        <AppText centred colour={colours.inkSoft}>
          You are now registered and eligible to claim the voucher at Sentrova.
        </AppText>
        <AppText centred bold>
          Claim now?
        </AppText>
        <ButtonRow>
          <Button kind="secondary" title="No" onPress={this.close} />
          <Button title="Yes" onPress={this.openVoucher} />
        </ButtonRow>
      </Notice>
    );
  }

  private failedAlert() {
    return (
      <Notice title="Alert" onBack={this.closeNotice}>
        <AppText centred colour={colours.inkSoft}>
          Sorry, all vouchers has been claimed.
        </AppText>
        <Button title="OK" onPress={this.close} />
      </Notice>
    );
  }
}

function Notice({ title, onBack, children }: { title: string; onBack: () => void; children: React.ReactNode }) {
  return (
    <ModalCard label={title} onBack={onBack}>
      <View style={{ alignItems: 'center' }}>
        <GiftPicture />
      </View>
      <AppText kind="title" centred accessibilityRole="header">
        {title}
      </AppText>
      {children}
    </ModalCard>
  );
}
