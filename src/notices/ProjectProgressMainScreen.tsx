import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, colours, covering, listAfter, Page, Picture, PictureCard, RecordList, Scrim, space, type Loaded } from '@/kit';
import { asList, type Id } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { factsOf } from '@/core/unit/chosen';
import { requestProgress } from './requestProjectProgress';

interface Params {
  project_id: Id;
}

interface ProgressAlbum {
  id: Id;
  name?: string;
  /** Address of its cover. */
  thumbnails?: string;
  images_count?: number;
}

interface State extends ScreenState {
  data: Loaded<ProgressAlbum>;
}

/** How the building of the chosen project goes on, in albums. */
export class ProjectProgressMainScreen extends Screen<Params, State> {
  protected pageName = 'Project Progress Main Screen';
  state: State = { data: undefined };
  private unit = factsOf();

  protected onMount(): void {
    void this.requestProjProgress();
  }

  private requestProjProgress = async (): Promise<void> => {
    const project_id = this.unit.PROJECT_ID;
    const outcome = await requestProgress<{ albums?: ProgressAlbum[] }>(this, Global.PROJPROGRESS, { project_id }, 'albums');
    const albums = outcome.ok ? asList(outcome.data?.albums) : undefined;
    this.setState(({ data }) => ({ data: listAfter(outcome, albums, data) }));
  };

  private renderAlbum = ({ id, name, thumbnails, images_count }: ProgressAlbum) => (
    <PictureCard
      picture={thumbnails}
      title={name}
      note={`${images_count ?? 0} Photo(s)`}
      onPress={() => this.open('ProjectProgressImageGallery', { albumId: id, titleName: name, project_id: this.unit.PROJECT_ID })}
    />
  );

  render() {
    const { PROJECT_IMAGE, PROJECT_NAME, UNIT_NAME } = this.unit;
    return (
      <Page title="Project Progress" left="back" onLeft={this.back}>
        <View style={styles.banner}>
          <Picture decorative source={PROJECT_IMAGE} style={covering} />
          <Scrim whole />
          <AppText colour={colours.white}>{PROJECT_NAME}</AppText>
          <AppText kind="title" colour={colours.white}>
            {UNIT_NAME}
          </AppText>
        </View>
        <RecordList
          records={this.state.data}
          renderItem={this.renderAlbum}
          closing="always"
          onRefresh={this.requestProjProgress}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  banner: { minHeight: 120, justifyContent: 'flex-end', padding: space.l, borderBottomRightRadius: 80, overflow: 'hidden' },
});
