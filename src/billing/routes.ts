import { Placeholder } from '@/core/Placeholder';

export const routes = {
  BillingManagementScreen: () => Placeholder,
  InvoiceDetailsScreen: () => Placeholder,
  PaymentDetailsScreen: () => Placeholder,
  ViewInvoiceScreen: () => Placeholder,
  BillingGatewayScreen: () => Placeholder,
  BillingPaymentScreen: () => Placeholder,
  ViewStatementScreen: () => Placeholder,
  DepositDetailsScreen: () => Placeholder,
  ManualPaymentScreen: () => Placeholder,
};
