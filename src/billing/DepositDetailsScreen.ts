import { BillDetailsScreen } from './BillDetailsScreen';

export class DepositDetailsScreen extends BillDetailsScreen {
  protected readonly kind = 'deposits';
}
