import { Placeholder } from '@/core/Placeholder';

export const routes = {
  LoginScreen: () => Placeholder,
  LoginOTPScreen: () => Placeholder,
  ForgotUsernameScreen: () => Placeholder,
  ForgotPasswordScreen: () => Placeholder,
  SignUpScreen: () => Placeholder,
  ClaimAccount: () => Placeholder,
  UserQR: () => Placeholder,
  ForgotScreen: () => Placeholder,
  ForgotUserScreen: () => Placeholder,
};
