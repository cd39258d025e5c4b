import React from 'react';
import { ActivityIndicator, Platform, StyleSheet, View } from 'react-native';
import { WebView } from 'react-native-webview';
import { isWebAddress, openIfServed, readLink } from '@/core/helpers/webAddress';
import { inFront } from '@/platform/inFront';
import { NotLoaded } from './NotLoaded';
import { brandColours, colours, covering } from './theme';

export interface WebPageProps {
  /** The page that shows first. What is no web address leaves it blank. */
  address: string;
  /** Each page that the user comes to: when it begins to load, and when it is there or has failed. */
  onVisit?: (visit: { address: string; loading: boolean }) => void;
  /** A text that the page hands to `window.ReactNativeWebView.postMessage`. */
  onMessage?: (text: string) => void;
  /** A page could not be loaded. */
  onError?: (message: string) => void;
  /** One failed, came as an error of its server, or was ended by the phone: nobody knows how far its user got. */
  onTrouble?: () => void;
  /** What the user reads then; without it the page can be tried again. */
  failure?: React.ReactElement;
}

/** What lies on the phone itself or runs in the app is nothing for a page to open. */
const isOfPhone = /^(about|blob|content|data|file|javascript):/i;

/** A page of the web inside a screen. Whatever it links to opens in its place. */
export class WebPage extends React.Component<WebPageProps, { hasFailed: boolean; generation: number }> {
  state = { hasFailed: false, generation: 1 };
  private view = React.createRef<WebView>();

  /** One page back or forward; nothing happens where there is none. */
  goBack = (): void => this.view.current?.goBack();
  goForward = (): void => this.view.current?.goForward();

  /** Runs a script in the page that shows. */
  inject = (script: string): void => this.view.current?.injectJavaScript(`${script}\n;true;`);

  /**
   * Whether a link of the page loads in its place. Those to the dialler, a mail or another app open there. The web view
   * would ask first whether the phone has one, which newer Androids don't tell.
   */
  private loadsInside = (link: string): boolean => {
    if (isWebAddress(link) || /^about:/i.test(link)) return true;
    const { address, otherwise } = readLink(link);
    const goOn = () =>
      isWebAddress(otherwise)
        ? this.inject(`location.assign(${JSON.stringify(otherwise)})`)
        : otherwise && openIfServed(otherwise);
    if (!isOfPhone.test(address)) openIfServed(address, goOn);
    return false;
  };

  private reload = (): void => this.view.current?.reload();

  /**
   * Phones end what runs a page when they need room, as while its user is in the bank's app. Its view stays white: a new one
   * begins with the first page.
   */
  private beginAnew = (): void => {
    this.props.onTrouble?.();
    void inFront().then(() => this.setState(({ generation }) => ({ generation: generation + 1, hasFailed: false })));
  };

  private visit = (address: string, loading: boolean) => {
    if (loading) this.setState({ hasFailed: false });
    this.props.onVisit?.({ address, loading });
  };

  render() {
    const { address, onMessage, onError, onTrouble, failure } = this.props;
    const isPage = isWebAddress(address);
    return (
      <>
        <WebView
          key={this.state.generation}
          ref={this.view}
          testID="web page"
          source={isPage ? { uri: address.trim() } : undefined}
          // iOS tells of a page before it counts as loading; Android also tells of a new address within a page that is there.
          onLoadStart={({ nativeEvent: { url, loading } }) => this.visit(url, loading || Platform.OS === 'ios')}
          onLoadEnd={({ nativeEvent: { url } }) => this.visit(url, false)}
          onMessage={({ nativeEvent: { data } }) => onMessage?.(data)}
          onError={({ nativeEvent: { url, description } }) => {
            console.warn(`${url} did not load`, description);
            this.setState({ hasFailed: true });
            onError?.(description);
            onTrouble?.();
          }}
          onHttpError={onTrouble}
          onContentProcessDidTerminate={this.beginAnew}
          onRenderProcessGone={this.beginAnew}
          renderError={() => <></>}
          startInLoadingState={isPage}
          renderLoading={() => <ActivityIndicator size="large" color={brandColours().accent} style={styles.cover} />}
          originWhitelist={['*']}
          onShouldStartLoadWithRequest={({ url }) => this.loadsInside(url)}
          // A page has no use for the app's camera and microphone. Android's side has it from our patch.
          mediaCapturePermissionGrantType="deny"
          // New windows would open outside the app.
          setSupportMultipleWindows={false}
          sharedCookiesEnabled
        />
        {this.state.hasFailed ? (
          <View style={styles.cover}>{failure ?? <NotLoaded text="This page couldn't be loaded." onRetry={this.reload} />}</View>
        ) : null}
      </>
    );
  }
}

const styles = StyleSheet.create({ cover: { ...covering, backgroundColor: colours.white } });
