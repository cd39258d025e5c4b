import { StyleSheet, View } from 'react-native';
import { AppText, Button, colours, EmptyState, Page, space } from '@/kit';
import { checkPermissionsForCamera } from '@/core/phone/askPermissions';
import { asText } from '@/core/helpers/text';
import type { Id, RewardTask } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { CodeScanner } from '@/platform/CodeScanner';
import { passStep } from './challengeProgress';

interface Params {
  rewardsDetails: RewardTask;
  reward_id: Id;
  current_step: Id;
}

interface State extends ScreenState {
  /** Whether the camera may be used, once the user has said so. */
  allowed?: boolean;
}

/** A step of a challenge that a code somewhere on site passes. */
export class QrCodeScannerScreen extends Screen<Params, State> {
  state: State = {};

  protected onMount(): void {
    void this.askForCamera();
  }

  private askForCamera = async () => this.setState({ allowed: await checkPermissionsForCamera() });

  private handleBackPressAlert = () =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message: 'Cancel action?' })) this.open('RewardsMainScreen');
    });

  /** The camera reads on while the user is told of one code: the next counts after that. */
  private onBarCodeRead = (text: string) =>
    void this.oneAtATime(async () => {
      const { rewardsDetails, reward_id = '', current_step = 1 } = this.params;
      if (text !== asText(rewardsDetails?.task_url)) return this.tell('Invalid QR Code!');
      await this.tell('Task Complete!', 'You have successfully completed the task.');
      if (passStep(reward_id, current_step)) this.open('RewardsMainScreen');
    });

  render() {
    const { allowed } = this.state;
    return (
      <Page title={this.params.rewardsDetails?.task_name} left="close" onLeft={this.handleBackPressAlert}>
        {allowed === false ? (
          <View style={styles.refused}>
            <EmptyState icon="camera" text="The camera is needed to scan the code." />
            <Button title="Allow the camera" onPress={this.askForCamera} />
          </View>
        ) : (
          <View style={styles.camera}>
            {allowed ? <CodeScanner onBarCodeRead={this.onBarCodeRead} /> : null}
            <View style={styles.frame} />
            <View style={styles.band}>
              <AppText bold centred colour={colours.white}>
                Align the QR code within the frame
              </AppText>
            </View>
          </View>
        )}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  refused: { padding: space.l, gap: space.xl },
  camera: { flex: 1, alignItems: 'stretch', justifyContent: 'center', backgroundColor: '#26313B' },
  band: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    minHeight: 50,
    padding: space.s,
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  frame: {
    position: 'absolute',
    alignSelf: 'center',
    width: 240,
    height: 240,
    borderWidth: 3,
    borderRadius: 24,
    borderColor: 'rgba(255, 255, 255, 0.85)',
    pointerEvents: 'none',
  },
});
