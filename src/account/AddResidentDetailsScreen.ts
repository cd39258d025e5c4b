import { AddUserScreen } from './AddUserScreen';

export class AddResidentDetailsScreen extends AddUserScreen {
  protected readonly role = 'Resident';
}
