import { BillingGatewayScreen } from './BillingGatewayScreen';
import { BillingManagementScreen } from './BillingManagementScreen';
import { BillingPaymentScreen } from './BillingPaymentScreen';
import { DepositDetailsScreen } from './DepositDetailsScreen';
import { InvoiceDetailsScreen } from './InvoiceDetailsScreen';
import { ManualPaymentScreen } from './ManualPaymentScreen';
import { PaymentDetailsScreen } from './PaymentDetailsScreen';
import { ViewInvoiceScreen } from './ViewInvoiceScreen';
import { ViewStatementScreen } from './ViewStatementScreen';

export const routes = {
  BillingManagementScreen: () => BillingManagementScreen,
  InvoiceDetailsScreen: () => InvoiceDetailsScreen,
  PaymentDetailsScreen: () => PaymentDetailsScreen,
  ViewInvoiceScreen: () => ViewInvoiceScreen,
  BillingGatewayScreen: () => BillingGatewayScreen,
  BillingPaymentScreen: () => BillingPaymentScreen,
  ViewStatementScreen: () => ViewStatementScreen,
  DepositDetailsScreen: () => DepositDetailsScreen,
  ManualPaymentScreen: () => ManualPaymentScreen,
};
