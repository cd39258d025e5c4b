import React from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { colours, covering, IconButton, Page, type IconName } from '@/kit';
import { Screen, type ScreenState } from '@/core/Screen';
import { settings } from '@/core/settings';
import { readReachability } from '@/platform/reachability';
import { WebPage } from '@/kit/WebPage';
import { getLanguage } from '@/core/getLanguage';

interface Params {
  Mode: string;
}

interface State extends ScreenState {
  blnDisplayWebView: boolean;
  blnDisplayActivityIndicator: boolean;
  /** Another number begins at the start page, with nothing to go back to. */
  visit: number;
}

/** The pages of the online help. */
export class SupportScreen extends Screen<Params, State> {
  protected pageName = 'Help';
  state: State = { blnDisplayWebView: true, blnDisplayActivityIndicator: true, visit: 1 };

  private previousPage = '';
  private page = React.createRef<WebPage>();

  protected onMount(): void {
    void this.checkConnection();
  }

  protected onFocus(): void {
    if (Global.CURRENT_PAGE !== 'HELP') this.previousPage = Global.CURRENT_PAGE;
    Global.CURRENT_PAGE = 'HELP';
  }

  private async checkConnection(): Promise<void> {
    if (await readReachability()) return;
    await this.tell(getLanguage('ALERT'), getLanguage('NO_INTERNET'), getLanguage('OK'));
    this.onBack();
  }

  /** Back to the maintenance notice, which closes by itself when it is over: a form that it covers is still there. */
  protected onBack(): void {
    Global.CURRENT_PAGE = this.previousPage;
    this.goBack();
  }

  private reload = () =>
    this.setState(({ visit }) => ({ blnDisplayWebView: true, blnDisplayActivityIndicator: true, visit: visit + 1 }));

  private fail = (message: string) => {
    this.setState({ blnDisplayWebView: false, blnDisplayActivityIndicator: false });
    this.alertDialog('Alert', message);
  };

  render() {
    const { blnDisplayWebView, blnDisplayActivityIndicator, visit } = this.state;
    return (
      <Page
        title={getLanguage('HELP')}
        left="back"
        onLeft={this.back}
        footer={
          <View style={styles.bar}>
            <BarButton icon="left" label="Back in the help" onPress={() => this.page.current?.goBack()} />
            <BarButton icon="home" label="Start page" onPress={this.reload} />
            <BarButton icon="right" label="Forward in the help" onPress={() => this.page.current?.goForward()} />
          </View>
        }
      >
        {blnDisplayWebView ? (
          <WebPage
            key={visit}
            ref={this.page}
            address={`${settings.helpHost}/support/solutions`}
            onVisit={({ loading }) => !loading && this.setState({ blnDisplayActivityIndicator: false })}
            onError={this.fail}
          />
        ) : null}
        {blnDisplayActivityIndicator ? (
          <View style={styles.wait}>
            <ActivityIndicator size="large" color={colours.inkSoft} />
          </View>
        ) : null}
      </Page>
    );
  }
}

const BarButton = (props: { icon: IconName; label: string; onPress: () => void }) => (
  <View style={styles.place}>
    <IconButton {...props} colour={colours.inkSoft} />
  </View>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row' },
  place: { flex: 1, alignItems: 'center' },
  wait: { ...covering, alignItems: 'center', justifyContent: 'center', backgroundColor: colours.white },
});
