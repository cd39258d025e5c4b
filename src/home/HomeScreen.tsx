import React from 'react';
import { getLanguage } from '@/strings/getLanguage';
import { askYesNo } from '@/core/dialogs/alerts';
import { Global } from '@/core/Global';
import { closeSideMenu } from '@/core/navigation/openRoute';
import type { ClientConfiguration } from '@/core/records';
import { Screen } from '@/core/Screen';
import { endApp } from '@/platform/appLife';
import { onLink } from '@/platform/links';
import { HomeLayout } from './layout';
import { comeBack, start } from './loading';
import { followStartLink, handleDeepLink } from './links';
import { initialState, type HomeState } from './state';

interface HomeParams {
  /** Asks for new data, once. */
  refreshing: boolean;
  /** Asks for new data on every return. */
  loading: boolean;
}

type Request = (screen: HomeScreen) => Promise<void>;

/**
 * The hub of the app. What it does stands by topic in the files beside it, in functions that take
 * the screen: loading, selection, unitData, push, links, tiles, reminders, contents, debugSwitch.
 */
export class HomeScreen extends Screen<HomeParams, HomeState> {
  protected pageName = 'Home';

  state = initialState();

  /** The modules of the client's projects; the tiles are made from those of the chosen one. */
  arrProjectModuleTemp: NonNullable<ClientConfiguration['projects']> = [];

  /** The screen has been in front. */
  bln_Run = false;

  /** The session whose data the screen shows. */
  session = '';

  /** The running load was asked for by a pull. */
  pulled = false;

  /** What the running load has asked the server for. */
  private asked = new Map<Request, { about: string; reply: Promise<void> }>();

  private cancelLoad?: () => void;

  protected onMount(): void {
    start(this);
    this.until(onLink(handleDeepLink));
    void followStartLink();
  }

  protected onFocus(): void {
    comeBack(this);
  }

  protected async onBack(): Promise<void> {
    if (Global.DRAWER) closeSideMenu();
    else if (await askYesNo({ message: getLanguage('EXIT_APP') })) endApp();
  }

  /**
   * Sends requests of the running load. Several steps of one load need the same data: it is asked for
   * once for each project and unit.
   */
  async ask(...requests: Request[]): Promise<void> {
    const about = `${Global.PROJECT_ID} ${Global.UNIT_ID}`;
    const replies = requests.map((request) => {
      const sent = this.asked.get(request);
      if (sent?.about === about) return sent.reply;
      const reply = request(this);
      this.asked.set(request, { about, reply });
      return reply;
    });
    await Promise.all(replies);
  }

  /**
   * Runs a load after a pause in which the indicator comes up; it shows until the requests have ended.
   * A load that is asked for meanwhile takes the place of this one. The overlay, if there is one to end,
   * falls with the first reply.
   */
  load(run: () => Promise<unknown>, pause = 300, endOverlay = (): void => undefined): void {
    this.cancelLoad?.();
    const asked = (this.asked = new Map());
    this.setState({ refreshing: true });
    const end = () => {
      if (this.asked !== asked || this.gone) return;
      this.pulled = false;
      this.setState({ refreshing: false, blnFirstLoad: false });
    };
    const cancel = this.after(pause, () => void run().finally(end));
    this.cancelLoad = () => {
      cancel();
      endOverlay();
    };
  }

  render() {
    // The start fills the state before anything is seen; there is no use in drawing the empty one.
    return this.session ? <HomeLayout screen={this} /> : null;
  }
}
