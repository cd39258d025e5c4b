import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Button, colours, LiveRegion, Page, space } from '@/kit';
import { closeScreen } from '@/core/navigation/openRoute';
import { isSameCall, leaveCall, watchEnds } from './incomingCalls';
import type { PushPayload } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import { maintenanceMode } from '@/core/server/failures';
import { makeWaySoon } from '@/core/server/request';
import { given } from '@/core/withoutNulls';
import { urgentRequest } from './urgentRequest';
import { CallAudio, type CallSessionGrant } from '@/platform/CallAudio';
import { CallPicture } from './CallPicture';

interface State extends ScreenState {
  /** With it the audio is joined, until the call ends. */
  grant?: CallSessionGrant;
  /** The other side can't be heard, or doesn't hear. */
  isSilent?: boolean;
  /** The server has been told that it is over, and hasn't answered yet. */
  isEnding?: boolean;
}

/**
 * An intercom call while it goes on. However it ends, its audio is left at once, and the other side and the
 * phone's call screen hear of it. What happens at its begin is up to the two kinds of calls.
 */
export abstract class CallScreen<Params extends object> extends Screen<Params, State> {
  protected pageName = 'Intercom Call';
  state: State = {};

  protected abstract readonly title: string;
  /** Whom the call is with, and how the server and the phone name it. */
  protected abstract details: PushPayload;
  /** It came by the phone's own call screen. */
  protected readonly isSystemCall: boolean = false;
  protected ended = false;

  protected onMount(): void {
    this.until(
      watchEnds((call, by) => {
        if (call !== 'any' && !isSameCall(call, this.details)) return false;
        if (by === 'phone') void this.requestCancel();
        this.close();
        return true;
      }),
    );
  }

  protected onFocus(): void {
    Global.CURRENT_PAGE = 'INTERCOMCALL';
  }

  /** Another screen was opened in its place, or the session is over. */
  protected onUnmount(): void {
    void this.requestCancel();
  }

  protected onBack(): Promise<void> {
    return this.clickEndCall();
  }

  /** It can't be joined: the screen goes once the server's words are read. */
  protected giveUp(): void {
    this.ended = true;
    leaveCall(this.details);
    this.goBack();
  }

  protected close(): void {
    this.ended = true;
    this.setState({ grant: undefined });
    closeScreen(this.props.route.key);
  }

  /** If the server doesn't confirm the end, the next press closes the screen all the same. */
  private clickEndCall = async (): Promise<void> => {
    if (this.ended || (await this.requestCancel())) this.close();
  };

  private async requestCancel(): Promise<boolean> {
    if (this.ended) return false;
    this.ended = true;
    this.setState({ grant: undefined, isEnding: true });
    leaveCall(this.details);
    const { project_id = '', session_id = '' } = this.details;
    const outcome = await this.call<object>(urgentRequest(Global.INTERCOM_CANCELCALL, { project_id, session_id }));
    this.setState({ isEnding: false });
    return outcome.ok ? !!given(outcome.data) : outcome.why === 'maintenance';
  }

  /** Sends what brings the two sides together. In maintenance nothing does: its notice takes the place of this screen. */
  protected async connect<T>(call: Omit<ServerCall, 'screen'>): Promise<Outcome<T>> {
    const outcome = await makeWaySoon(call.path, this.call<T>(call));
    if (!outcome.ok && outcome.why === 'maintenance' && !this.ended) {
      void this.requestCancel();
      this.close();
      maintenanceMode();
    }
    return outcome;
  }

  render() {
    const { grant, isEnding } = this.state;
    const { api_key, session_id, token } = grant ?? {};
    const isWhole = !!api_key && !!session_id && !!token;
    const isSilent = this.state.isSilent || !isWhole;
    return (
      <Page
        title={this.title}
        scroll
        style={styles.page}
        // It pales while the server confirms the end, and can be pressed all the same.
        footer={<Button title="End Call" kind={this.ended ? 'muted' : 'danger'} icon="hangUp" onPress={this.clickEndCall} />}
      >
        <CallPicture call={this.details} />
        {/* The service wants a place for pictures; a call has none. */}
        {isWhole ? (
          <View style={styles.media} aria-hidden>
            <CallAudio
              grant={{ api_key: String(api_key), session_id: String(session_id), token: String(token) }}
              isSystemCall={this.isSystemCall}
              onSilence={() => this.setState({ isSilent: true })}
            />
          </View>
        ) : null}
        <View style={styles.texts}>
          <AppText kind="title" centred>
            {this.details.caller_name}
          </AppText>
          <AppText centred colour={colours.inkSoft}>
            {isEnding ? 'Ending call....' : this.ended ? 'Call ended' : 'Calling....'}
          </AppText>
          <LiveRegion>
            {grant && isSilent ? (
              <AppText bold centred colour={colours.dangerText}>
                You may not hear each other. Please check that this app may use the microphone.
              </AppText>
            ) : null}
          </LiveRegion>
        </View>
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center', gap: space.xl, padding: space.l, backgroundColor: colours.white },
  media: { position: 'absolute', top: 0, opacity: 0, pointerEvents: 'none' },
  texts: { gap: space.xs },
});
