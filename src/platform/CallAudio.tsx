import { OTPublisher, OTSession, OTSubscriber } from 'opentok-react-native';
import React from 'react';
import { Platform } from 'react-native';
import { beginSound, endSound } from './callSound';
import { inFront } from './inFront';
import { keepRunning } from './keepRunning';
import { askForMicrophone } from './permissions';
import { StayAwake } from './StayAwake';

/** What it takes to join the audio of a call. */
export interface CallSessionGrant {
  api_key: string;
  session_id: string;
  token: string;
}

const options = {
  iceConfig: { transportPolicy: 'all', includeServers: 'all', customServers: [], filterOutLanCandidates: false },
};
const notice = { title: 'Intercom', text: 'You are in a call.' };
const view = { width: 100, height: 100 };

export interface CallAudioProps {
  grant: CallSessionGrant;
  /** It was answered on the phone's call screen, which then has the phone's sound. */
  isSystemCall: boolean;
  /** The call wasn't joined, or the microphone may not be used. */
  onSilence: () => void;
}

/** The audio of a call: joined while this is shown, left when it goes. */
export class CallAudio extends React.Component<CallAudioProps> {
  state = { isReady: false };
  private gone = false;

  async componentDidMount() {
    const asked = this.prepareToTalk();
    // Android's publisher misses a session that opens while the user is still being asked, and stays silent. A locked
    // iPhone asks later: until then the user hears the other side.
    if (Platform.OS === 'android') await asked;
    if (this.gone) return;
    try {
      beginSound(this.props.isSystemCall);
    } catch (error) {
      console.warn('The call has no sound', error);
      this.props.onSilence();
    }
    this.setState({ isReady: true });
  }

  private async prepareToTalk() {
    const mayTalk = await askForMicrophone().catch(() => false);
    if (this.gone) return;
    if (!mayTalk) this.props.onSilence();
    else if (Platform.OS === 'android') void inFront().then(() => !this.gone && keepRunning('call', notice));
  }

  componentWillUnmount() {
    this.gone = true;
    if (this.state.isReady) endSound(this.props.isSystemCall);
    keepRunning('call');
  }

  render() {
    const { grant, onSilence } = this.props;
    const { api_key, session_id, token } = grant;
    const handlers = { error: onSilence };
    return (
      <>
        {/* Phones take the microphone from an app that they put to sleep. */}
        <StayAwake />
        {this.state.isReady ? (
          <OTSession
            apiKey={api_key}
            sessionId={session_id}
            token={token}
            options={options}
            eventHandlers={handlers}
            style={{ flexDirection: 'row' }}
          >
            <OTPublisher eventHandlers={handlers} properties={{ videoTrack: false, publishVideo: false }} style={view} />
            <OTSubscriber properties={{ subscribeToVideo: false }} style={view} />
          </OTSession>
        ) : null}
      </>
    );
  }
}
