import { AddResidentDetailsScreen } from './AddResidentDetailsScreen';
import { AddTenantDetailsScreen } from './AddTenantDetailsScreen';
import { ChangePasswordScreen } from './ChangePasswordScreen';
import { CheckIdScreen } from './CheckIdScreen';
import { EditUserDetailsScreen } from './EditUserDetailsScreen';
import { EusersMainScreen } from './EusersMainScreen';
import { ProfileScreen } from './ProfileScreen';
import { SupportScreen } from './SupportScreen';

export const routes = {
  ProfileScreen: () => ProfileScreen,
  ChangePasswordScreen: () => ChangePasswordScreen,
  EusersMainScreen: () => EusersMainScreen,
  AddTenantDetailsScreen: () => AddTenantDetailsScreen,
  AddResidentDetailsScreen: () => AddResidentDetailsScreen,
  EditUserDetailsScreen: () => EditUserDetailsScreen,
  CheckIdScreen: () => CheckIdScreen,
  SupportScreen: () => SupportScreen,
};
