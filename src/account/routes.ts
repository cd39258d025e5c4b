import { Placeholder } from '@/core/Placeholder';

export const routes = {
  ProfileScreen: () => Placeholder,
  ChangePasswordScreen: () => Placeholder,
  EusersMainScreen: () => Placeholder,
  AddTenantDetailsScreen: () => Placeholder,
  AddResidentDetailsScreen: () => Placeholder,
  EditUserDetailsScreen: () => Placeholder,
  CheckIdScreen: () => Placeholder,
  SupportScreen: () => Placeholder,
};
