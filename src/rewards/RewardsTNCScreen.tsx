import React from 'react';
import { Page } from '@/kit';
import type { RewardRecord } from '@/core/records';
import { Screen } from '@/core/Screen';
import { settings } from '@/core/settings';
import { browseControls } from '@/kit/viewers/browseControls';
import { WebPage } from '@/kit/WebPage';
import { isSurveyThanks } from './surveyPage';

interface Params {
  rewards: RewardRecord;
  url: string;
}

/** The terms of a challenge. A survey that they lead to ends in a registration. */
export class RewardsTNCScreen extends Screen<Params> {
  private page = React.createRef<WebPage>();

  private onNavigationStateChange = ({ address }: { address: string }) => {
    if (isSurveyThanks(address, settings.surveyThanksPage))
      this.open('RewardsRegisterScreen', { rewardsDetails: this.params.rewards });
  };

  render() {
    return (
      <Page title="Terms & Conditions" left="close" onLeft={this.back} right={browseControls(this.page)}>
        <WebPage
          ref={this.page}
          address={this.params.url ?? ''}
          onVisit={this.onNavigationStateChange}
          onError={() => this.page.current?.goBack()}
        />
      </Page>
    );
  }
}
