import { activateKeepAwakeAsync, deactivateKeepAwake } from 'expo-keep-awake';
import { OTPublisher, OTSession, OTSubscriber } from 'opentok-react-native';
import React from 'react';
import { PermissionsAndroid, Platform } from 'react-native';

/** What it takes to join the audio of a call. */
export interface CallSessionGrant {
  api_key: string;
  session_id: string;
  token: string;
}

const options = {
  iceConfig: { transportPolicy: 'all', includeServers: 'all', customServers: [], filterOutLanCandidates: false },
};
const awake = 'call';
const view = { width: 100, height: 100 };

export interface CallAudioProps {
  grant: CallSessionGrant;
  /** The call wasn't joined, or the microphone may not be used. */
  onSilence: () => void;
}

/** The audio of a call: joined while this is shown, left when it goes. */
export class CallAudio extends React.Component<CallAudioProps> {
  state = { asked: Platform.OS !== 'android' };

  /** Android's publisher misses a session that opens while the user is still being asked, and stays silent. */
  async componentDidMount() {
    // Phones take the microphone from an app that they put to sleep.
    activateKeepAwakeAsync(awake).catch(() => undefined);
    if (this.state.asked) return;
    const answer = await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS.RECORD_AUDIO).catch(() => undefined);
    if (answer !== 'granted') this.props.onSilence();
    this.setState({ asked: true });
  }

  componentWillUnmount() {
    deactivateKeepAwake(awake).catch(() => undefined);
  }

  render() {
    const { grant, onSilence } = this.props;
    const { api_key, session_id, token } = grant;
    const handlers = { error: onSilence };
    if (!this.state.asked) return null;
    return (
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
    );
  }
}
