import { BillDetailsScreen } from './BillDetailsScreen';

export class InvoiceDetailsScreen extends BillDetailsScreen {
  protected readonly kind = 'invoices';
}
