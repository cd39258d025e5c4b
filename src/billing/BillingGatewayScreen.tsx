import React from 'react';
import { askYesNo } from '@/core/dialogs/alerts';
import { LoadingOverlay, Page } from '@/core/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { WebPage } from '@/platform/WebPage';
import { getLanguage } from '@/strings/getLanguage';
import { ReturnSoon } from './ReturnSoon';

interface Params {
  /** The payment's page at the gateway. */
  address: string;
  /** "Inbox" when the road began there. */
  prev_title?: string;
}

interface State extends ScreenState {
  pageLoads: boolean;
  /** The gateway has handed back, whatever became of the payment. */
  isOver: boolean;
}

/** The gateway's page. Once it hands back, the owner returns to where the payment began; how it ended shows there. */
export class BillingGatewayScreen extends Screen<Params, State> {
  protected pageName = 'Payment Details';
  state: State = { pageLoads: false, isOver: false };

  private handleNavigationStateChange = ({ address, loading }: { address: string; loading: boolean }): void =>
    this.setState(({ isOver }) => ({ pageLoads: loading, isOver: isOver || address.includes('callback') }));

  private openBills = (): void => {
    if (this.params.prev_title) this.open('InboxScreen');
    else this.open('BillingManagementScreen', { refreshing: true });
  };

  protected override onBack(): Promise<void> {
    return this.oneAtATime(async () => {
      if (this.state.isOver || (await askYesNo({ message: 'Cancel payment session?' }))) this.openBills();
    });
  }

  render() {
    return (
      <Page
        title="Payment Gateway"
        left="back"
        onLeft={this.back}
        // The way back stays free while a page takes long.
        cover={<LoadingOverlay isLoading={this.state.pageLoads} Message={getLanguage('PLEASE_WAIT')} />}
      >
        <WebPage address={this.params.address ?? ''} onVisit={this.handleNavigationStateChange} />
        {this.state.isOver ? <ReturnSoon onReturn={this.openBills} /> : null}
      </Page>
    );
  }
}
