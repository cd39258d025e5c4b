import { Global } from '@/core/Global';
import { Page } from '@/kit';
import { asList, sameId, type ClientAnnouncementData, type NoticeRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { Article, type ByIcon } from './Article';
import { requestAnnoucement } from './requestAnnouncements';

interface Params {
  data: NoticeRecord;
}

interface State extends ScreenState {
  announcement: Partial<NoticeRecord>;
}

/** One notice in full: as its list had it, then as the server has it by now. */
export abstract class NoticeDetails extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data?.id;

  protected pageName = 'Announcement Details';
  state: State = { announcement: this.params.data ?? {} };

  protected abstract title: string;
  /** The list in which the notice stands, in a reply and on the phone. */
  protected abstract list: keyof ClientAnnouncementData;
  protected abstract keptList(): NoticeRecord[] | undefined;
  protected abstract facts(notice: Partial<NoticeRecord>): ByIcon;
  protected enlarges = false;

  protected onMount(): void {
    if (Global.INTERNET) void this.requestAnnouncement();
    else this.show(this.keptList());
  }

  private requestAnnouncement = async (): Promise<void> => {
    const isNews = this.asks();
    const outcome = await requestAnnoucement(this);
    if (outcome.ok && isNews()) this.show(outcome.data?.[this.list]);
  };

  /** What is in no list any more stays as it was. */
  private show(list: NoticeRecord[] | undefined): void {
    const found = asList(list)
      .filter(({ id }) => sameId(id, this.state.announcement.id))
      .pop();
    if (found) this.setState({ announcement: found });
  }

  render() {
    const { announcement } = this.state;
    return (
      <Page title={this.title} left="back" onLeft={this.back} scroll style={{ padding: 0 }} onRefresh={this.requestAnnouncement}>
        <Article notice={announcement} enlarges={this.enlarges} facts={this.facts(announcement)} />
      </Page>
    );
  }
}
