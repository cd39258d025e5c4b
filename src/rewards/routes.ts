import { Placeholder } from '@/core/Placeholder';

export const routes = {
  RewardsMainScreen: () => Placeholder,
  RewardsRegisterScreen: () => Placeholder,
  RewardsOTPScreen: () => Placeholder,
  RewardsWebviewScreen: () => Placeholder,
  RewardsTNCScreen: () => Placeholder,
  RewardsListScreen: () => Placeholder,
  RewardClaimScreen: () => Placeholder,
  QrCodeScannerScreen: () => Placeholder,
  GameScreen: () => Placeholder,
  GamePlayScreen: () => Placeholder,
  EVoucherDetailsScreen: () => Placeholder,
  EVoucherRegisterScreen: () => Placeholder,
  EVoucherOTPScreen: () => Placeholder,
  EVoucherCodeScreen: () => Placeholder,
};
