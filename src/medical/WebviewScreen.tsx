import React from 'react';
import { Global } from '@/core/Global';
import { Page } from '@/kit';
import { Screen } from '@/core/Screen';
import { browseControls } from '@/kit/viewers/browseControls';
import { WebPage } from '@/kit/WebPage';

interface Params {
  /** It chooses the page. */
  title: string;
}

const pages: Record<string, () => string> = {
  Medical: () => Global.MEDICALLINK,
  'Medical SOS': () => Global.MEDICALALERTLINK,
};

/** A page of the partner hospital. */
export class WebviewScreen extends Screen<Params> {
  protected pageName = 'Webview ';

  private strLink = pages[this.params.title ?? '']?.() ?? '';
  private page = React.createRef<WebPage>();

  render() {
    return (
      <Page title={this.params.title} left="close" onLeft={this.back} right={browseControls(this.page)}>
        <WebPage ref={this.page} address={this.strLink} />
      </Page>
    );
  }
}
