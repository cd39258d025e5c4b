import React from 'react';
import { ActivityIndicator, View } from 'react-native';
import { isWebAddress } from '@/core/helpers/webAddress';
import { brandColours, colours, covering } from './theme';
import type { WebPageProps } from './WebPage';

export type { WebPageProps };

interface Inside extends Window {
  eval: (script: string) => void;
  ReactNativeWebView?: { postMessage(text: string): void };
}

/**
 * In the browser a page of the web stands in a frame. Only one from the app's own host, as a test has it, shows its
 * address, takes scripts and sends messages: browsers keep the others to themselves.
 */
export class WebPage extends React.Component<WebPageProps, { isThere: boolean }> {
  state = { isThere: false };
  private frame = React.createRef<HTMLIFrameElement>();
  /** How many pages lie behind the one that shows, and before it. */
  private behind = -1;
  private ahead = 0;
  private step = 0;

  goBack = (): void => this.go(-1, this.behind);
  goForward = (): void => this.go(1, this.ahead);

  private go(step: number, pages: number) {
    if (pages < 1) return;
    this.step = step;
    // The frame's pages count among those of the whole window.
    window.history.go(step);
  }

  componentDidMount(): void {
    const { address, onVisit } = this.props;
    if (isWebAddress(address)) onVisit?.({ address, loading: true });
  }

  inject = (script: string): void => {
    try {
      this.inside()?.eval(script);
    } catch (error) {
      console.warn('The page takes no script', error);
    }
  };

  private inside = () => this.frame.current?.contentWindow as Inside | null | undefined;

  private loaded = () => {
    this.setState({ isThere: true });
    this.behind += this.step || 1;
    this.ahead = this.step ? this.ahead - this.step : 0;
    this.step = 0;
    try {
      const page = this.inside();
      if (!page) return;
      const address = page.location.href;
      page.addEventListener('pagehide', () => this.setState({ isThere: false }));
      page.ReactNativeWebView = { postMessage: (text) => this.props.onMessage?.(text) };
      this.props.onVisit?.({ address, loading: false });
    } catch {
      // The browser tells nothing of a page of another host but that one is there.
      this.props.onVisit?.({ address: '', loading: false });
    }
  };

  render() {
    const { address } = this.props;
    if (!isWebAddress(address)) return null;
    const { isThere } = this.state;
    return (
      <>
        {isThere ? null : (
          <View style={{ ...covering, justifyContent: 'center', backgroundColor: colours.white }}>
            <ActivityIndicator accessibilityLabel="Loading" size="large" color={brandColours().accent} />
          </View>
        )}
        <iframe
          ref={this.frame}
          title="Web page"
          src={address.trim()}
          onLoad={this.loaded}
          // It may do what a page does, but not take the place of the app.
          sandbox="allow-forms allow-modals allow-popups allow-same-origin allow-scripts"
          // What has come of the page can be used before all of it has.
          style={{ position: 'relative', flex: 1, width: '100%', border: 0, background: isThere ? 'white' : 'none' }}
        />
      </>
    );
  }
}
