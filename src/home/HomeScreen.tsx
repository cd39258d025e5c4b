import React from 'react';
import { Screen } from '@/core/Screen';
import { HomeLayout } from './layout';
import { start } from './loading';
import { initialState, type HomeState } from './state';

interface HomeParams {
  /** Asks for new data, once. */
  refreshing: boolean;
  /** Asks for new data on every return. */
  loading: boolean;
}

/**
 * The hub of the app. What it does stands by topic in the files beside it, in functions that take
 * the screen: loading, selection, unitData, push, tiles, reminders, contents, debugSwitch.
 */
export class HomeScreen extends Screen<HomeParams, HomeState> {
  protected pageName = 'Home';

  state = initialState();

  protected onMount(): void {
    start(this);
  }

  render() {
    return <HomeLayout screen={this} />;
  }
}
