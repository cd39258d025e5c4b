import { UnusedScreen } from '@/kit/UnusedScreen';
import { ClaimAccount } from './ClaimAccount';
import { ForgotScreen } from './ForgotScreen';
import { ForgotUserScreen } from './ForgotUserScreen';
import { ForgotUsernameScreen } from './ForgotUsernameScreen';
import { LoginOTPScreen } from './LoginOTPScreen';
import { LoginScreen } from './LoginScreen';
import { SignUpScreen } from './SignUpScreen';
import { UserQR } from './UserQR';

export const routes = {
  LoginScreen: () => LoginScreen,
  LoginOTPScreen: () => LoginOTPScreen,
  ForgotUsernameScreen: () => ForgotUsernameScreen,
  ForgotPasswordScreen: () => UnusedScreen,
  SignUpScreen: () => SignUpScreen,
  ClaimAccount: () => ClaimAccount,
  UserQR: () => UserQR,
  ForgotScreen: () => ForgotScreen,
  ForgotUserScreen: () => ForgotUserScreen,
};
