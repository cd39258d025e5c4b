import { formatDate, readDate } from '@/core/helpers/dates';
import { groupBy } from '@/core/helpers/groups';
import { findAndReplace } from '@/core/helpers/text';
import { AppText, Button, Card, LabelValue, Page, RecordList, type Loaded } from '@/kit';
import { asList, sameId } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { pendingRows, type QueuedRow } from '@/outbox/queue';
import { ownProjects } from '@/core/unit/ownUnits';
import { Gallery } from '@/kit/viewers/Gallery';
import { getLanguage } from '@/core/getLanguage';

interface State extends ScreenState {
  arrayOfflineData: Loaded<QueuedRow>;
  /** The photos of the action that is looked at. */
  arrayDisplayPhoto?: string[];
}

/** Everything that the user has queued and the server doesn't have yet, by project. */
export class SyncPendingActionScreen extends Screen<object, State> {
  protected pageName: [string, string] = ['Sync', 'Pending Action'];
  state: State = { arrayOfflineData: undefined };

  protected onMount(): void {
    void this.retrieveOfflineData();
  }

  protected onBack(): void {
    if (this.state.arrayDisplayPhoto) this.closePhotos();
    else this.goBack();
  }

  private retrieveOfflineData = async (): Promise<void> => {
    const arrayOfflineData = await pendingRows().catch(() => 'failed' as const);
    if (!this.gone) this.setState({ arrayOfflineData });
  };

  private closePhotos = (): void => this.setState({ arrayDisplayPhoto: undefined });

  private byProject = (rows: QueuedRow[]) => {
    const projects = asList(ownProjects());
    const getProjectName = (row: QueuedRow) => projects.find(({ id }) => sameId(id, row.project_id))?.project_name || '-';
    return groupBy(rows, getProjectName);
  };

  private renderRow = ({ data, createddate, action, photos }: QueuedRow) => {
    const date = readDate(createddate, 'DD/MM/YYYY');
    return (
      <Card>
        <AppText kind="heading">{data.unit_name?.unit_name}</AppText>
        <LabelValue label={`${getLanguage('CREATED_BY')} :`} value={data.created_by?.name || data.user?.name} />
        <LabelValue label={`${getLanguage('CREATED_ON')} :`} value={date && formatDate(date, 'DD MMMM YYYY')} />
        <LabelValue label={`${getLanguage('ACTION_MADE')} :`} value={findAndReplace(action, '_', ' ')} />
        {action === 'Add_Info' ? <LabelValue label={`${getLanguage('REMARKS')} :`} value={data.remarks} /> : null}
        {photos.length ? (
          <Button
            kind="secondary"
            icon="picture"
            title={getLanguage('VIEW_IMAGE')}
            onPress={() => this.setState({ arrayDisplayPhoto: photos })}
          />
        ) : null}
      </Card>
    );
  };

  render() {
    const { arrayOfflineData, arrayDisplayPhoto } = this.state;
    if (arrayDisplayPhoto)
      return (
        <Gallery title="Pending Items" pictures={arrayDisplayPhoto.map((cover) => ({ cover }))} onClose={this.closePhotos} />
      );
    return (
      <Page title="Pending Items" left="back" onLeft={this.back}>
        <RecordList
          records={arrayOfflineData}
          renderItem={this.renderRow}
          groupsOf={this.byProject}
          empty="Everything is submitted."
          onRefresh={this.retrieveOfflineData}
        />
      </Page>
    );
  }
}
