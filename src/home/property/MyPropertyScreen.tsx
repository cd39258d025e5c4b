import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, Card, colours, Icon, listAfter, Page, Picture, RecordList, Scrim, space, Touchable, type Loaded } from '@/kit';
import { asList, type ProjectEntry, type UnitEntry } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { fetchProjectList } from '@/core/unit/projects';
import { displayName } from '@/core/unit/chosen';
import { ownProjects } from '@/core/unit/ownUnits';

interface State extends ScreenState {
  arrProperty: Loaded<ProjectEntry>;
}

/** The projects in which the user has units, each with those units. */
export class MyPropertyScreen extends Screen<object, State> {
  protected pageName = 'My Property';
  state: State = { arrProperty: ownProjects() };

  protected onMount(): void {
    if (Global.INTERNET) void this.requestProjectList();
    else this.setState(({ arrProperty = 'failed' }) => ({ arrProperty }));
  }

  protected onBack(): void {
    this.open('HomeScreen', { refreshing: true });
  }

  private requestProjectList = async (): Promise<void> => {
    const outcome = await fetchProjectList({ screen: this, rules: { network: 'speed', refusal: 'alert' } });
    const projects = outcome.ok ? outcome.data : undefined;
    this.setState(({ arrProperty }) => ({ arrProperty: listAfter(outcome, projects, arrProperty) }));
  };

  private openUnit = ({ project_name = '' }: ProjectEntry, unit: UnitEntry) =>
    this.open('MyPropertyDetailsScreen', { unit_id: unit.id, unit_name: displayName(unit), project_name });

  render() {
    return (
      <Page title="My Property" left="back" onLeft={this.back}>
        <RecordList
          records={this.state.arrProperty}
          onRefresh={this.requestProjectList}
          renderItem={(project) => (
            <Card style={styles.card}>
              <View style={styles.banner}>
                <Picture decorative source={project.logo_thumbnail} placeholder="picture" style={styles.picture} />
                <Scrim whole />
                <AppText kind="title" colour={colours.white} numberOfLines={2}>
                  {project.project_name}
                </AppText>
              </View>
              {asList(project.unit).map((unit) => (
                <Touchable hasText key={unit.id} onPress={() => this.openUnit(project, unit)} style={styles.unit}>
                  <AppText bold style={styles.unitName}>
                    {displayName(unit)}
                  </AppText>
                  <Icon name="right" size={18} colour={colours.inkFaint} />
                </Touchable>
              ))}
            </Card>
          )}
        />
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  card: { padding: 0, gap: 0, overflow: 'hidden' },
  banner: { height: 150, justifyContent: 'flex-end', padding: space.l },
  picture: { ...StyleSheet.absoluteFill },
  unit: { flexDirection: 'row', alignItems: 'center', minHeight: 52, paddingHorizontal: space.l, paddingVertical: space.s },
  unitName: { flex: 1 },
});
