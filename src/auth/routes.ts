import { Placeholder } from '@/core/Placeholder';
import { ClaimAccount } from './ClaimAccount';
import { ForgotUsernameScreen } from './ForgotUsernameScreen';
import { LoginOTPScreen } from './LoginOTPScreen';
import { LoginScreen } from './LoginScreen';
import { SignUpScreen } from './SignUpScreen';

export const routes = {
  LoginScreen: () => LoginScreen,
  LoginOTPScreen: () => LoginOTPScreen,
  ForgotUsernameScreen: () => ForgotUsernameScreen,
  ForgotPasswordScreen: () => Placeholder,
  SignUpScreen: () => SignUpScreen,
  ClaimAccount: () => ClaimAccount,
  UserQR: () => Placeholder,
  ForgotScreen: () => Placeholder,
  ForgotUserScreen: () => Placeholder,
};
