import React from 'react';
import { Page } from '@/kit';
import type { Id, RewardTask } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { isOwnEntry, ownDetails } from '@/core/session/ownDetails';
import { settings } from '@/core/settings';
import { readRecord, storeRecord } from '@/core/storage/store';
import { asText } from '@/core/helpers/text';
import { WebPage } from '@/kit/WebPage';
import { keepCapture, passStep } from './challengeProgress';
import { readMessage, scriptFor, surveyAddress, type Contact } from './surveyPage';
import { gameResult } from './webGameResult';

interface Params {
  rewardsDetails: RewardTask;
  reward_id: Id;
  current_step: Id;
}

interface State extends ScreenState {
  /** Another number loads the page afresh. */
  generation: number;
}

/** A survey or a web game as a step of a challenge. */
export class RewardsWebviewScreen extends Screen<Params, State> {
  state: State = { generation: 0 };
  private task = this.params.rewardsDetails;
  private user = ownDetails().id;
  private page = React.createRef<WebPage>();
  /** The round of a game is over; its last page reports more than once. */
  private ended = false;

  private get address(): string {
    if (!this.task) return settings.surveyPage;
    const task_url = asText(this.task.task_url);
    return this.task.reward_type === 'survey_url' ? surveyAddress(task_url, this.user) : task_url;
  }

  /** The phone's own button goes back within the page; the cross leaves it. */
  protected onBack(): void {
    this.page.current?.goBack();
  }

  private handleBackPressAlert = () =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message: 'Cancel action?' })) this.open('RewardsMainScreen');
    });

  private onVisit = ({ address, loading }: { address: string; loading: boolean }) => {
    if (this.task?.reward_type === 'web_game') void this.endGame(address);
    const script = this.task?.reward_type === 'survey_url' && !loading && scriptFor(address);
    if (script) this.page.current?.inject(script);
  };

  private async endGame(address: string): Promise<void> {
    const result = gameResult(address, this.task ?? { id: '' });
    if (!result || this.ended) return;
    this.ended = true;
    if (result === 'passed') {
      this.pass();
      await this.tell('Task Complete!', 'You have successfully completed the task.');
      return this.open('RewardsMainScreen');
    }
    const again = await this.askYesNo({
      title: 'Game Over',
      message: `Unfortunately, you didn’t meet the minimum score of ${this.task?.task_score ?? 0}. Try again!`,
      no: 'Back',
      yes: 'Restart',
    });
    if (!again) return this.open('RewardsMainScreen');
    this.ended = false;
    this.setState(({ generation }) => ({ generation: generation + 1 }));
  }

  private pass = () => passStep(this.params.reward_id ?? '', this.params.current_step ?? 1);

  /** Only a survey talks to the app: a game is passed by its score. */
  private onMessage = (text: string) => {
    const message = this.task?.reward_type === 'survey_url' && readMessage(text);
    if (!message) return;
    if (message.type === 'Contact') return storeRecord('SURVEY_CONTACT', { ...message.formData, user_id: this.user });
    const { reward_id = '' } = this.params;
    const contact = message.formData ?? readRecord<Contact & { user_id?: Id }>('SURVEY_CONTACT') ?? {};
    const { 'Email Address': email, 'Phone Number': phone } = contact;
    // Somebody else may have answered before, and then signed out.
    const isOwn = !!message.formData || isOwnEntry({ ...contact, email, phone });
    if (isOwn && email && phone)
      keepCapture({
        survey_id: message.survey_id,
        user_id: this.user,
        reward_id,
        name: contact.Name,
        email,
        country_code: contact['Country Code'],
        phone,
      });
    this.pass();
    this.open('RewardsMainScreen');
  };

  render() {
    return (
      <Page title={this.task?.task_name} left="close" onLeft={this.handleBackPressAlert}>
        <WebPage
          key={this.state.generation}
          ref={this.page}
          address={this.address}
          onVisit={this.onVisit}
          onMessage={this.onMessage}
          onError={() => this.onBack()}
        />
      </Page>
    );
  }
}
