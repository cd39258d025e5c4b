import { LoadingOverlay, NotLoaded, Page } from '@/kit';
import type { Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { WebPage } from '@/kit/WebPage';
import { decoded } from '@/core/helpers/webAddress';
import { getLanguage } from '@/core/getLanguage';
import { leaveBill } from './leaveBill';
import { openPaymentName, type OpenPayment } from './resumePayment';
import { ReturnSoon } from './ReturnSoon';

interface Params extends OpenPayment {
  /** The unit. */
  drawing_plan_id: Id;
  /** "Inbox" when the road began there. */
  prev_title?: string;
}

interface State extends ScreenState {
  pageLoads: boolean;
  /** The payment is over, whatever became of it. */
  hasHandedBack: boolean;
}

/** The gateway's page. Once it hands back, the owner returns to where the payment began; how it ended shows there. */
export class BillingGatewayScreen extends Screen<Params, State> {
  static override sameFor = ({ address }: Partial<Params>) => address;
  protected pageName = 'Payment Details';
  state: State = { pageLoads: false, hasHandedBack: false };

  /** The owner approves the payment in the bank's app, and the phone may close this one meanwhile. */
  protected override keptAs?: string = openPaymentName(this.params.drawing_plan_id, this.params.bills);
  protected override toKeep() {
    const { address, amount, bills } = this.params;
    return { address, amount, bills };
  }

  private handleNavigationStateChange = ({ address, loading }: { address: string; loading: boolean }): void =>
    this.setState(({ hasHandedBack }) => ({
      pageLoads: loading,
      hasHandedBack: hasHandedBack || isReturn(address, this.params.address),
    }));

  /** It may be paid without the server knowing so: "Payment" then asks before it begins another one. */
  private stayKept = (): void => {
    this.keptAs = undefined;
  };

  private leavePayment = (): void => {
    // At once: the bills can be pressed while this page still slides away.
    this.forgetEntered();
    leaveBill(this, this.params.prev_title, true);
  };

  override async mayLeave(): Promise<boolean> {
    if (!this.state.hasHandedBack && !(await this.askYesNo({ message: 'Cancel payment session?' }))) return false;
    if (this.state.pageLoads) this.stayKept();
    return true;
  }

  protected override onBack(): Promise<void> {
    return this.oneAtATime(async () => {
      if (await this.mayBeLeft()) this.leavePayment();
    });
  }

  render() {
    const { pageLoads, hasHandedBack } = this.state;
    return (
      <Page
        title="Payment Gateway"
        left="back"
        onLeft={this.back}
        // The way back stays free while a page takes long.
        cover={<LoadingOverlay isLoading={pageLoads} Message={getLanguage('PLEASE_WAIT')} />}
      >
        <WebPage
          address={this.params.address ?? ''}
          onVisit={this.handleNavigationStateChange}
          onTrouble={this.stayKept}
          failure={<NotLoaded text="This page couldn't be loaded. Go back and look at your bills before you pay again." />}
        />
        {/* Through its last page the gateway tells the server, so that one has to arrive. */}
        {hasHandedBack && !pageLoads ? <ReturnSoon onReturn={this.leavePayment} /> : null}
      </Page>
    );
  }
}

/** Whether the gateway hands back with a page. The first one may name in its query where that will be. */
export function isReturn(address: string, first = ''): boolean {
  return address.includes('callback') && plain(address) !== plain(first);
}

/** An address as the server wrote it, however the web view tells it. */
const plain = (address: string): string => decoded(address.trim().split('#')[0]).replace(/\/$/, '');
