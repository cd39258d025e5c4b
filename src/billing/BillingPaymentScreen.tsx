import { StyleSheet } from 'react-native';
import { isWebAddress } from '@/core/helpers/webAddress';
import { AppText, Button, Card, colours, Icon, Page, space, SwitchRow } from '@/kit';
import type { ScreenState } from '@/core/Screen';
import { leftToPay, readAmount } from './amounts';
import { PaymentScreen } from './PaymentScreen';
import { ReturnSoon } from './ReturnSoon';

interface State extends ScreenState {
  /** The unit's account balance lowers what is left to pay. */
  bln_selectAccountBalance: boolean;
  /** The server settled the payment without the gateway. */
  blnModalThanks: boolean;
}

const thanks = 'Thank you. Your Payment is successful';

/** Says what will be paid online, and goes on to the gateway once the owner has confirmed. */
export class BillingPaymentScreen extends PaymentScreen<State> {
  state: State = { bln_selectAccountBalance: false, blnModalThanks: false };

  protected override onMount(): void {
    this.lookEarly();
  }

  /** Nothing is entered here, but a tapped message waits until the owner knows what became of a payment that is being sent. */
  override mayLeave = async (): Promise<boolean> => {
    if (this.state.blnModalThanks) await this.tell('Success', thanks);
    return true;
  };

  /** What is left to pay. */
  private get amount(): string {
    const { total_amount } = this.payment;
    return this.state.bln_selectAccountBalance ? leftToPay(total_amount, this.params.account_balance ?? 0) : total_amount;
  }

  private requestPayment = () =>
    this.oneAtATime(async () => {
      const payment = await this.makePayment('online', { account_balance: this.state.bln_selectAccountBalance });
      if (!payment) return;
      const { data } = payment;
      // One text is the gateway's address. A record, alone or in a list, is what was settled without it.
      const [only] = Array.isArray(data) && data.length === 1 ? (data as unknown[]) : [];
      const address = typeof only === 'string' ? only : undefined;
      const isSettled = address === undefined && typeof data === 'object' && data && Object.keys(data).length;
      if (isSettled) return new Promise<void>((drawn) => this.setState({ blnModalThanks: true }, drawn));
      if (!isWebAddress(address)) return this.alertDialog('Alert', 'Cannot connect with Billing', 'OK');
      const { bills, drawing_plan_id, prev_title } = this.params;
      this.open('BillingGatewayScreen', { address, amount: this.amount, bills, drawing_plan_id, prev_title });
    });

  private renderThanks() {
    return (
      // With a key of its own it is a new page, which is read out when it comes.
      <Page key="thanks" title="Payment Gateway" left="back" onLeft={this.back} style={styles.thanks}>
        <AppText kind="title">THANK YOU!</AppText>
        <Icon name="success" size={96} colour={colours.success} strokeWidth={1.5} />
        <AppText centred>{thanks}</AppText>
        <Button kind="plain" title="Next" onPress={this.openBills} />
        <ReturnSoon onReturn={this.openBills} />
      </Page>
    );
  }

  render() {
    const { account_balance, type } = this.params;
    const { bln_selectAccountBalance, blnModalThanks, bln_Loading } = this.state;
    if (blnModalThanks) return this.renderThanks();
    const { count } = this.payment;
    return (
      <Page
        title="Pay Bill"
        left="back"
        onLeft={this.back}
        loading={bln_Loading}
        scroll
        footer={<Button title="Confirm" onPress={this.requestPayment} />}
      >
        <Card style={styles.prompt}>
          <Icon name="bill" size={40} colour={colours.inkSoft} />
          <AppText kind="title" centred>{`Confirm to pay RM\u00a0${this.amount} for ${count} selected invoice(s)?`}</AppText>
          <AppText centred colour={colours.inkSoft}>
            {"You can view them in the 'Payment' tab after payment is successful."}
          </AppText>
        </Card>
        {account_balance == null || type === 'deposit' ? null : (
          <Card>
            <SwitchRow
              label="Use account balance"
              detail={`RM ${readAmount(account_balance).toFixed(2)}`}
              on={bln_selectAccountBalance}
              onChange={(on) => this.setState({ bln_selectAccountBalance: on })}
            />
          </Card>
        )}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  prompt: { alignItems: 'center', gap: space.m, paddingVertical: space.xl },
  thanks: { alignItems: 'center', justifyContent: 'center', gap: space.l, padding: space.l, backgroundColor: colours.card },
});
