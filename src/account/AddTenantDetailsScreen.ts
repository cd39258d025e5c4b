import { AddUserScreen } from './AddUserScreen';

export class AddTenantDetailsScreen extends AddUserScreen {
  protected readonly role = 'Tenant';
}
