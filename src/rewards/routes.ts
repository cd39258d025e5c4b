import { isLumo } from '@/core/Global';
import { EVoucherCodeScreen } from './evoucher/EVoucherCodeScreen';
import { EVoucherDetailsScreen } from './evoucher/EVoucherDetailsScreen';
import { EVoucherOTPScreen } from './evoucher/EVoucherOTPScreen';
import { EVoucherRegisterScreen } from './evoucher/EVoucherRegisterScreen';
import { GamePlayScreen } from './game/GamePlayScreen';
import { GameScreen } from './game/GameScreen';
import { QrCodeScannerScreen } from './QrCodeScannerScreen';
import { RewardClaimScreen } from './RewardClaimScreen';
import { RewardsListScreen } from './RewardsListScreen';
import { RewardsMainScreen } from './RewardsMainScreen';
import { RewardsOTPScreen } from './RewardsOTPScreen';
import { RewardsRegisterScreen } from './RewardsRegisterScreen';
import { RewardsTNCScreen } from './RewardsTNCScreen';
import { RewardsWebviewScreen } from './RewardsWebviewScreen';

const Nothing = () => null;
/** Only the second brand has challenges: under the other one their routes show nothing. */
const ofLumo =
  <Component>(getComponent: () => Component) =>
  () =>
    isLumo() ? getComponent() : (Nothing as Component);

export const routes = {
  RewardsMainScreen: ofLumo(() => RewardsMainScreen),
  RewardsRegisterScreen: ofLumo(() => RewardsRegisterScreen),
  RewardsOTPScreen: ofLumo(() => RewardsOTPScreen),
  RewardsWebviewScreen: ofLumo(() => RewardsWebviewScreen),
  RewardsTNCScreen: ofLumo(() => RewardsTNCScreen),
  RewardsListScreen: ofLumo(() => RewardsListScreen),
  RewardClaimScreen: ofLumo(() => RewardClaimScreen),
  QrCodeScannerScreen: ofLumo(() => QrCodeScannerScreen),
  GameScreen: ofLumo(() => GameScreen),
  GamePlayScreen: ofLumo(() => GamePlayScreen),
  EVoucherDetailsScreen: () => EVoucherDetailsScreen,
  EVoucherRegisterScreen: () => EVoucherRegisterScreen,
  EVoucherOTPScreen: () => EVoucherOTPScreen,
  EVoucherCodeScreen: () => EVoucherCodeScreen,
};
