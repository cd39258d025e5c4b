import React from 'react';
import { Page } from '@/core/kit';
import type { RewardRecord } from '@/core/records';
import { Screen } from '@/core/Screen';
import { settings } from '@/core/settings';
import { WebPage } from '@/platform/WebPage';
import { isSurveyThanks } from './survey';

interface Params {
  rewards: RewardRecord;
  url: string;
}

/** The terms of a challenge. A survey that they lead to ends in a registration. */
export class RewardsTNCScreen extends Screen<Params> {
  private strUrl = this.params.url ?? '';
  private page = React.createRef<WebPage>();

  private onNavigationStateChange = ({ address }: { address: string }) => {
    if (isSurveyThanks(address, settings.surveyThanksPage))
      this.open('RewardsRegisterScreen', { rewardsDetails: this.params.rewards });
  };

  private webGoBack = () => this.page.current?.goBack();
  private webGoForward = () => this.page.current?.goForward();

  render() {
    return (
      <Page
        title="Terms & Conditions"
        left="close"
        onLeft={this.back}
        right={[
          { icon: 'left', label: 'Previous page', onPress: this.webGoBack },
          { icon: 'right', label: 'Next page', onPress: this.webGoForward },
        ]}
      >
        <WebPage ref={this.page} address={this.strUrl} onVisit={this.onNavigationStateChange} onError={this.webGoBack} />
      </Page>
    );
  }
}
