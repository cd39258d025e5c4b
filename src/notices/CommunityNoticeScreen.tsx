import { Global, isLumo } from '@/core/Global';
import { listAfter, Page, type Loaded, UnitLine } from '@/kit';
import { asList, sameId, type ClientAnnouncementData, type Id, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fetchProjectList } from '@/core/unit/projects';
import { readRecord, storeRecord } from '@/core/storage/store';
import { publishedBy, withTag } from './shownNotices';
import { NoticeTabs } from './NoticeTabs';
import { requestAnnoucement } from './requestAnnouncements';

interface Params {
  unit_name: string;
  unit_id: Id;
  project_name: string;
  project_id: Id;
}

interface State extends ScreenState {
  notices: Loaded<NoticeRecord>;
}

/** The notices of the last project that was looked at, with the project that they belong to. */
interface Kept extends ClientAnnouncementData {
  project_id?: Id;
}

/** What the management tells the people of a project, and its events. */
export class CommunityNoticeScreen extends Screen<Params, State> {
  static sameFor = ({ project_id }: Partial<Params>) => project_id;

  protected pageName: [string, string] = ['Community Notice', 'Listing'];
  private project = this.params.project_id ?? '';
  state: State = { notices: this.keptNotices() };

  protected onMount(): void {
    // Its reply tells whether the session is still good.
    if (Global.TOKEN) void fetchProjectList({ screen: this });
    void this.load();
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  /** Events need the server: without a connection they are left out. */
  private keptNotices(): NoticeRecord[] | undefined {
    const kept = readRecord<Kept>('COMMUNITYNOTICE');
    if (!kept || !sameId(kept.project_id, this.project)) return undefined;
    const notices = asList(kept.project_announcement);
    return Global.INTERNET ? notices : notices.filter(({ category }) => category !== 'events');
  }

  private load = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await requestAnnoucement(this, this.project);
    const reply = outcome.ok ? outcome.data : undefined;
    if (reply && !isNews()) return;
    if (reply) storeRecord('COMMUNITYNOTICE', { ...reply, project_id: this.project } satisfies Kept);
    const list = reply && asList(reply.project_announcement);
    this.setState(({ notices }) => ({ notices: listAfter(outcome, list, notices) }));
  };

  private openNotice = (data: NoticeRecord, title: string): void => {
    if (data.category === 'events') this.open('EventDetailsScreen', { data, title });
    else this.open('CommunityNoticeDetailsScreen', { data });
  };

  render() {
    const { notices } = this.state;
    const { project_name, unit_name } = this.params;
    return (
      <Page title="Community Notice" left="back" onLeft={this.back}>
        <NoticeTabs
          notices={Array.isArray(notices) ? withTag(notices) : notices}
          byline={(notice) => publishedBy(notice)}
          onOpen={this.openNotice}
          onRefresh={this.load}
          head={isLumo() ? <UnitLine what="notice" project={project_name} unit={unit_name} /> : null}
          empty={'There is no community notice\nat this moment.'}
        />
      </Page>
    );
  }
}
