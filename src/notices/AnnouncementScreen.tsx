import { Global, isLumo } from '@/core/Global';
import { AppText, colours, listAfter, Page, type Loaded } from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { asList, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { readList, storeRecord } from '@/core/storage/store';
import { isForUser, lumoTag, publishedBy, withTag } from './shownNotices';
import { NoticeTabs } from './NoticeTabs';
import { requestAnnoucement } from './requestAnnouncements';

interface State extends ScreenState {
  announcements: Loaded<NoticeRecord>;
}

/** What's New: the developer's announcements and events. */
export class AnnouncementScreen extends Screen<object, State> {
  protected pageName = 'Announcement';
  state: State = { announcements: readList('ANNOUNCEMENT') };

  protected onMount(): void {
    Global.CURRENT_PAGE = 'ANNOUNCEMENT';
    void this.load();
  }

  protected onBack(): void {
    this.open('HomeScreen');
  }

  private load = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await requestAnnoucement(this, '');
    const reply = outcome.ok ? outcome.data : undefined;
    const list = reply && asList(reply.client_announcement);
    if (list && !isNews()) return;
    if (list) storeRecord('ANNOUNCEMENT', list);
    this.setState(({ announcements }) => ({ announcements: listAfter(outcome, list, announcements) }));
  };

  private openNotice = (data: NoticeRecord, title: string): void => {
    if (data.category === 'events') this.open('EventDetailsScreen', { data, title });
    else this.open('AnnouncementDetailsScreen', { data });
  };

  render() {
    const { announcements } = this.state;
    return (
      <Page
        title="What's New"
        left="back"
        onLeft={this.back}
        right={isLumo() ? undefined : { icon: 'menu', label: 'Menu', onPress: clickMenu }}
      >
        <NoticeTabs
          notices={Array.isArray(announcements) ? withTag(announcements, lumoTag).filter(isForUser) : announcements}
          byline={(notice) => publishedBy(notice, ', \n')}
          onOpen={this.openNotice}
          onRefresh={this.load}
          empty={'There is no announcement\nat this moment.'}
          historyNote={
            <AppText kind="small" centred colour={colours.inkSoft}>
              *Only showing announcements in the last{' '}
              <AppText kind="small" bold style={{ textDecorationLine: 'underline' }}>
                6 months.
              </AppText>
            </AppText>
          }
        />
      </Page>
    );
  }
}
