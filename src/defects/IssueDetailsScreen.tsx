import { StyleSheet, View } from 'react-native';
import { setLogEvent } from '@/core/phone/usageReports';
import { Global, isLumo } from '@/core/Global';
import { AppText, Button, Card, colours, Heading, Icon, LabelValue, Page, Picture, radius, space } from '@/kit';
import { PicturePages } from '@/kit/PicturePages';
import { viewImage } from '@/core/phone/phone';
import { RemoveOfflineIssues, type QueuedRow } from '@/outbox/queue';
import { withWaiting } from '@/outbox/queuedInLists';
import { asList, serverId, waitsOnPhone, type Id, type IssueRecord, type PhotoRecord } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { displayStatus, getStatusColor } from '@/kit/issueStatuses';
import { removeData } from '@/core/storage/store';
import { getLanguage } from '@/core/getLanguage';
import { deletePhotos, photosIn } from '@/outbox/issuePhotos';
import { unitOfIssue } from './unitOfIssue';
import { openFreshIssueList } from './openIssueList';
import { keptIssue, presentIssue } from './presentIssue';

interface Params {
  data: IssueRecord;
  /** Where the way back leads: "RateIssuesList", "POA", "Inbox" or, without it, the unit's issue list. */
  backPage: string;
  /** A message led here, and what the phone knew of its issue may be older. */
  isNews: boolean;
  /** Whose list has the issue, as the message says. */
  unit_id: Id;
}

interface State extends ScreenState {
  /** The record that was handed over, with what waits on the phone laid over it. */
  issue?: IssueRecord;
}

/** The whole name of the unit; from its parts where the issue doesn't name it. */
function unitNameOf({ plan_name, plan_block, plan_level, plan_unit }: Partial<IssueRecord>): string {
  if (plan_name) return plan_name;
  return [plan_block && `${plan_block}-`, plan_level && `${plan_level}-`, plan_unit].filter(Boolean).join('');
}

/** One issue with its photos before and after the rectification, and what its owner can still do with it. */
export class IssueDetailsScreen extends Screen<Params, State> {
  static sameFor = ({ data }: Partial<Params>) => data && serverId(data);
  state: State = {};
  private unit = unitOfIssue(this.params.data ?? {}, this.params.unit_id);

  private get issue(): Partial<IssueRecord> {
    return this.state.issue ?? this.params.data ?? {};
  }

  /** The issue, or an edit of it, still waits on the phone. */
  private get bln_Offline(): boolean {
    return waitsOnPhone(this.issue);
  }

  protected onFocus(): void {
    const { issue_reference, reference } = this.issue;
    setLogEvent('IssueDetails', issue_reference || reference);
    // Whatever message led here is settled.
    removeData('PUSH_NOTIFICATION');
    this.whenInFront(this.showIssue);
  }

  /** With what waits for it: until the queue has been asked, nothing can be done with the issue. */
  private showIssue = async (): Promise<void> => {
    const { data } = this.params;
    if (!data) return;
    const isNews = this.asks();
    // The dashboard's news of an issue hold little of it.
    const known = { ...keptIssue(data, this.unit.UNIT_ID), ...data };
    const issue = await withWaiting(known);
    this.setState({ issue });
    // Messages wait for days, and the issue goes on.
    const isOld = this.params.isNews || this.params.backPage === 'Inbox';
    if (!Global.INTERNET || !(isOld || (known.plan_id === undefined && !waitsOnPhone(known)))) return;
    const present = await presentIssue(known, this.unit.UNIT_ID);
    if (!present || !isNews()) return;
    if (present === 'gone') {
      // Only a message can be out of date. What waits for it can only be removed here.
      if (!isOld || waitsOnPhone(issue)) return;
      this.alertDialog(getLanguage('ALERT'), getLanguage('ISSUE_NOT_FOUND'));
      return this.goBack();
    }
    this.props.navigation.setParams({ data: present });
    this.setState({ issue: await withWaiting(present) });
  };

  protected override onBack(): void {
    const { backPage } = this.params;
    if (backPage === 'RateIssuesList' || backPage === 'POA') this.goBack();
    else if (backPage === 'Inbox') this.open('InboxScreen');
    else openFreshIssueList(this, this.unit);
  }

  private viewImageArray(photos: PhotoRecord[], index: number): void {
    if (Global.INTERNET) this.open('ZoomView', { images: photos.map((photo) => ({ ...photo, url: photo.image })), index });
    else viewImage(photos[index]?.image);
  }

  // --- Actions ---

  private clickOn_ProceedEditIssue = (): void => {
    const issue = this.issue;
    this.open('PlanScreen', {
      action: 'edit_issue',
      type: issue.plan_type === 'unit' ? 'internal' : 'commonarea',
      unit_name: unitNameOf(issue),
      unit_id: issue.plan_id ?? '',
      location_name: issue.location_name ?? '',
      location_id: issue.location_id ?? '',
      issue_content: { id: 'temp', join_id: '', pos_x: issue.pos_x ?? '', pos_y: issue.pos_y ?? '', issue_id: issue.id ?? '' },
      issue_full_data: this.state.issue,
    });
  };

  private clickOn_DeleteIssue = async (): Promise<void> => {
    const { plan_id = '', status_external = '' } = this.issue;
    const params = { issue_id: serverId(this.issue), plan_id, status: status_external, unit_name: unitNameOf(this.issue) };
    if (await this.askYesNo({ message: 'Are you sure you want to delete this issue' })) this.open('VoidIssueScreen', params);
  };

  private clickOn_RemoveIssue = () =>
    this.oneAtATime(async () => {
      if (await this.askYesNo({ message: 'Are you sure you want to delete this data?' })) await this.removeOfflineData();
    });

  private async removeOfflineData(): Promise<void> {
    const { first } = this.issue;
    const removed: QueuedRow[] = [];
    const result = await RemoveOfflineIssues(serverId(this.issue), removed);
    if (result !== 'OK') return this.alertDialog('Alert', result.split(':-:')[1]);
    // Whoever believes that what has gone out is deleted would lodge it again.
    if (!removed.length)
      return this.alertDialog('Alert', 'It has been submitted meanwhile.\nPlease open it from the list again.');
    void deletePhotos(photosIn(first));
    const mayBeThere = removed.some(({ unanswered }) => unanswered);
    const doubt = mayBeThere ? '\n\nIt may have been submitted before. If so, it will show in the list.' : '';
    await this.tell(getLanguage('ALERT'), `Deleted successfully.${doubt}`, getLanguage('OK'));
    this.back();
  }

  /** Only what waits on the phone, or what nobody has begun to work on, can still be changed. */
  private renderBottomAction() {
    const { status_external } = this.issue;
    if (this.bln_Offline)
      return <Button kind="danger" icon="delete" title="Remove Offline Data" onPress={this.clickOn_RemoveIssue} />;
    if (!this.state.issue || !status_external || !this.unit.CLEARANCE_LETTER) return null;
    const lodged = ['Lodged', getLanguage('LODGED')].includes(status_external);
    const pendingAccess = ['Pending Access', getLanguage('PENDING_ACCESS')].includes(status_external);
    return (
      <>
        {lodged ? <Button icon="edit" title="Edit Issue" onPress={this.clickOn_ProceedEditIssue} /> : null}
        {lodged || pendingAccess ? (
          <Button kind="danger" icon="delete" title="Delete Issue" onPress={this.clickOn_DeleteIssue} />
        ) : null}
      </>
    );
  }

  private displayCoverImage() {
    const { first, last } = this.issue;
    const before = asList(first);
    const after = asList(last).slice().reverse();
    return (
      <View style={styles.photos}>
        <Photos
          photos={before}
          tag="Issue"
          tagColour={before.length && !isLumo() ? '#0D5B82' : '#00BFB3'}
          onPress={(index) => this.viewImageArray(before, index)}
        />
        <Photos photos={after} tag="Rectification" tagColour="#FF53C0" onPress={(index) => this.viewImageArray(after, index)} />
      </View>
    );
  }

  private renderContent() {
    const { status_external = '', status_ex_color, creted_by, ...issue } = this.issue;
    const colour = (!this.bln_Offline && status_ex_color) || getStatusColor(status_external) || colours.inkSoft;
    return (
      <>
        <Card>
          <View style={styles.status}>
            <View style={[styles.disc, { backgroundColor: colour }]}>
              <Icon name="pin" size={18} colour={colours.white} />
            </View>
            <AppText kind="heading" colour={colour}>
              {displayStatus(status_external)}
            </AppText>
          </View>
          <LabelValue selectable label="Reference ID" value={issue.issue_reference || issue.reference} />
        </Card>
        <Card>
          <Heading>Report Information</Heading>
          <LabelValue label={getLanguage('LOCATION')} value={issue.location_name} />
          <LabelValue label="Issue Type" value={issue.type} />
          <LabelValue label={getLanguage('ISSUE')} value={issue.issue} />
        </Card>
        <Card>
          <Heading>Remark(s)</Heading>
          <AppText>{issue.remarks || '-'}</AppText>
        </Card>
        <Card>
          <Heading>Report Information</Heading>
          <LabelValue label={getLanguage('CREATED_DATE')} value={issue.created_at} />
          <LabelValue label={getLanguage('CREATED_BY')} value={creted_by?.name || creted_by?.email} />
        </Card>
      </>
    );
  }

  render() {
    return (
      <Page title="Issue Details" left="back" onLeft={this.back} scroll style={styles.page}>
        {this.displayCoverImage()}
        <View style={styles.content}>
          {this.renderContent()}
          {this.renderBottomAction()}
        </View>
      </Page>
    );
  }
}

interface PhotosProps {
  photos: PhotoRecord[];
  /** Says what the photos show, on each of them. */
  tag: string;
  tagColour: string;
  onPress: (index: number) => void;
}

function Photos({ photos, tag, tagColour, onPress }: PhotosProps) {
  const pictures = photos.map(({ image }) => image ?? '');
  return (
    <View style={styles.band}>
      {pictures.length ? (
        <PicturePages name={`${tag} photo`} pictures={pictures} dots onPress={onPress} />
      ) : (
        <>
          <Picture decorative placeholder="picture" style={styles.nothing} />
          {/* Otherwise it looks like one that still loads. */}
          <AppText kind="small" centred colour={colours.inkSoft} style={styles.none}>
            No photo
          </AppText>
        </>
      )}
      <View style={[styles.tag, { backgroundColor: tagColour }]} pointerEvents="none">
        <AppText kind="tiny" bold colour={colours.white}>
          {tag}
        </AppText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { padding: 0, gap: 0 },
  photos: { flexDirection: 'row', gap: 2 },
  nothing: { flex: 1 },
  none: { position: 'absolute', left: 0, right: 0, bottom: space.l },
  band: { flex: 1, height: 200, backgroundColor: '#E7E7E7' },
  tag: {
    position: 'absolute',
    top: space.s,
    right: space.s,
    borderRadius: radius.s,
    paddingHorizontal: space.s,
    paddingVertical: space.xs,
  },
  content: { padding: space.l, gap: space.m },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  disc: { width: 34, height: 34, borderRadius: 17, alignItems: 'center', justifyContent: 'center' },
});
