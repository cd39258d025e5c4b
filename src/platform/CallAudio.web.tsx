import type * as OT from '@opentok/client';
import React from 'react';
import { View } from 'react-native';
import type { CallAudioProps, CallSessionGrant } from './CallAudio';

export type { CallSessionGrant };

const iceConfig: OT.IceConfig = { transportPolicy: 'all', includeServers: 'all', customServers: [] };
const view = { insertMode: 'append', width: 100, height: 100, showControls: false } as const;

/** The package is large and seldom needed: it is fetched with the first call. A test puts its own in its place. */
export const mediaService = { load: () => import('@opentok/client/dist/js/opentok.min') };

/** The audio of a call: joined while this is shown, left when it goes. */
export class CallAudio extends React.Component<CallAudioProps> {
  private place = React.createRef<View>();
  private leave?: () => void;
  private gone = false;

  async componentDidMount() {
    const { grant, onSilence } = this.props;
    const client = await mediaService.load().catch(() => undefined);
    const place = this.place.current as unknown as HTMLElement | null;
    if (this.gone || !place) return;
    if (!client) return onSilence();
    const { api_key, session_id, token } = grant;
    const report = (error?: unknown) => (error ? onSilence() : undefined);
    const session = client.initSession(api_key, session_id, { iceConfig });
    const publisher = client.initPublisher(place, { ...view, videoSource: null, publishVideo: false }, report);
    session.on('streamCreated', ({ stream }) => void session.subscribe(stream, place, { ...view, subscribeToVideo: false }));
    session.connect(token, (error) => {
      if (error) onSilence();
      else session.publish(publisher);
    });
    this.leave = () => {
      publisher.destroy();
      void session.disconnect();
    };
  }

  componentWillUnmount() {
    this.gone = true;
    this.leave?.();
  }

  render() {
    return <View ref={this.place} style={{ flexDirection: 'row' }} />;
  }
}
