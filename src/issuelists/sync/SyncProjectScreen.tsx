import { FlatList, StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { searchFor } from '@/core/helpers/search';
import {
  AppText,
  Button,
  colours,
  EmptyState,
  filterLoaded,
  Icon,
  IconButton,
  listAfter,
  ListHead,
  ListRow,
  Page,
  Picture,
  radius,
  RecordList,
  SearchField,
  space,
  Tick,
  Touchable,
  type Loaded,
} from '@/kit';
import type { ProjectEntry } from '@/core/records';
import { Screen, type ScreenState } from '@/core/Screen';
import { noInternet } from '@/core/server/failures';
import { fetchProjectList } from '@/core/unit/projects';
import { ownProjects } from '@/core/unit/ownUnits';
import { getLanguage } from '@/core/getLanguage';
import { syncEngine } from './syncEngine';
import { SyncProgressOverlay } from './SyncProgressOverlay';
import { askForSync } from './askForSync';
import {
  emptySelection,
  isSelected,
  mostUnits,
  readSelection,
  selectedUnits,
  storeSelection,
  syncUnits,
  toggleUnit,
  unitsOf,
  withoutUnit,
  type OfflineUnitSelection,
  type SelectedUnit,
} from './offlineUnits';

interface Params {
  /** Called when the screen is left. */
  updateData: () => void;
  /** Called after that: whether units were ticked or unticked. */
  promptAlert: (changed: boolean) => void;
}

interface State extends ScreenState {
  array_SelectedUnit: OfflineUnitSelection;
  array_Project: Loaded<ProjectEntry>;
  /** The selected units, the projects to add from, or the units of one project. */
  view: 'selected' | 'projects' | ProjectEntry;
  search_Project: string;
  search_Unit: string;
}

/** The units whose data the phone carries for work without a connection: ten at most, from any project. */
export class SyncProjectScreen extends Screen<Params, State> {
  protected pageName: [string, string] = ['Sync', 'View Project Listing'];
  state: State = { array_SelectedUnit: [], array_Project: undefined, view: 'selected', search_Project: '', search_Unit: '' };

  /** Units were ticked or unticked. */
  private bln_Changes = false;

  protected onMount(): void {
    if (!this.GetStorage()) void this.requestProjectList();
  }

  protected onUnmount(): void {
    syncEngine().leave('SyncProjectScreen');
  }

  protected onBack(): void {
    const { view } = this.state;
    if (view !== 'selected') return this.setState({ view: view === 'projects' ? 'selected' : 'projects' });
    const { updateData, promptAlert } = this.params;
    this.goBack();
    updateData?.();
    promptAlert?.(this.bln_Changes);
  }

  /** Shows what the phone keeps, if it has the projects. A selection begins with a place for each of them. */
  private GetStorage(): boolean {
    const projects = ownProjects();
    if (!projects) return false;
    const selection = readSelection() ?? emptySelection(projects);
    storeSelection(selection);
    this.setState({ array_Project: projects, array_SelectedUnit: selection });
    return true;
  }

  private requestProjectList = async (): Promise<void> => {
    const outcome = await fetchProjectList({
      screen: this,
      rules: { offline: 'alert', statusCode: 'alert', code503: 'failure' },
    });
    if (this.gone || (outcome.ok && this.GetStorage())) return;
    const projects = outcome.ok ? outcome.data : undefined;
    this.setState(({ array_Project }) => ({ array_Project: listAfter(outcome, projects, array_Project) }));
  };

  // --- The selection ---

  private change(array_SelectedUnit: OfflineUnitSelection): void {
    storeSelection(array_SelectedUnit);
    this.setState({ array_SelectedUnit });
  }

  private btn_Unit = (unit: SelectedUnit): void => {
    this.bln_Changes = true;
    const selection = toggleUnit(this.state.array_SelectedUnit, unit);
    if (selection) this.change(selection);
    else
      this.alertDialog(
        'Alert',
        'You have selected the maximum amount of units. Please remove a unit before adding a new one.',
        'OK',
      );
  };

  private btn_DeleteSelected = async (unit: SelectedUnit): Promise<void> => {
    const question = { title: 'Alert', message: 'Do you wish to remove the offline unit from listing?', no: 'No', yes: 'Yes' };
    if (await this.askYesNo(question)) this.change(withoutUnit(this.state.array_SelectedUnit, unit));
  };

  private btn_Sync = () =>
    this.oneAtATime(async () => {
      if (!Global.INTERNET) return noInternet(this);
      if (!(await askForSync(this, ['download']))) return;
      void syncEngine().startSyncData({
        from: 'SyncProjectScreen',
        upload: false,
        units: syncUnits(this.state.array_SelectedUnit),
        done: getLanguage('SYNC_COMPLETED'),
      });
    });

  // --- Drawing ---

  private renderCount(always: boolean) {
    const count = selectedUnits(this.state.array_SelectedUnit).length;
    return (
      <AppText kind="heading" style={styles.count}>
        {count || always ? `${count} Units Selected` : 'No Units Selected.'}
      </AppText>
    );
  }

  private renderSelected() {
    const sections = this.state.array_SelectedUnit.filter(({ data }) => data.length);
    return (
      <>
        <ListHead>
          <View style={styles.line}>
            {this.renderCount(false)}
            <IconButton icon="add" label="Add Unit" onPress={() => this.setState({ view: 'projects' })} />
          </View>
          <AppText kind="small" colour={colours.inkSoft}>
            {`Maximum of ${mostUnits} units can be listed only. Please remove existing units in the listing to add a new one.`}
          </AppText>
        </ListHead>
        <FlatList
          data={sections}
          keyExtractor={({ title }) => String(title.id)}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<EmptyState icon="building" text="Add the units that you want to use without a connection." />}
          renderItem={({ item: { title, data } }) => (
            <View style={styles.section}>
              <AppText bold>{title.project_name}</AppText>
              {data.map((unit) => (
                <ListRow
                  key={unit.plan_id}
                  icon="building"
                  title={unit.sort_name}
                  right={
                    <IconButton
                      icon="delete"
                      label={`Remove ${unit.sort_name ?? 'unit'}`}
                      colour={colours.danger}
                      onPress={() => this.btn_DeleteSelected(unit)}
                    />
                  }
                />
              ))}
            </View>
          )}
        />
      </>
    );
  }

  private renderProjects() {
    const { array_Project, search_Project } = this.state;
    const has = searchFor(search_Project);
    return (
      <>
        <ListHead>
          {this.renderCount(false)}
          <AppText colour={colours.inkSoft}>Please select a project.</AppText>
          <SearchField
            placeholder="Search Project"
            value={search_Project}
            onChange={(text) => this.setState({ search_Project: text })}
          />
        </ListHead>
        <RecordList
          records={filterLoaded(array_Project, ({ project_name }) => has(project_name))}
          renderItem={this.renderProject}
          empty="Nothing found"
          emptyIcon="search"
          closing="never"
          onRefresh={this.requestProjectList}
        />
      </>
    );
  }

  private renderProject = (project: ProjectEntry) => (
    <Touchable hasText onPress={() => this.setState({ view: project, search_Unit: '' })} style={styles.project}>
      <Picture decorative source={project.logo} placeholder="picture" style={styles.logo} />
      <AppText bold style={styles.name}>
        {project.project_name}
      </AppText>
      <Icon name="right" size={18} colour={colours.inkFaint} />
    </Touchable>
  );

  private renderUnits(project: ProjectEntry) {
    const { search_Unit, array_SelectedUnit } = this.state;
    const has = searchFor(search_Unit);
    return (
      <>
        <ListHead>
          {this.renderCount(true)}
          <AppText colour={colours.inkSoft}>Please select a unit.</AppText>
          <SearchField placeholder="Search Unit" value={search_Unit} onChange={(text) => this.setState({ search_Unit: text })} />
        </ListHead>
        <RecordList
          records={unitsOf(project).filter(({ sort_name }) => has(sort_name))}
          keyOf={({ plan_id }) => plan_id}
          empty="Nothing found"
          emptyIcon="search"
          closing="never"
          renderItem={(unit) => {
            const selected = isSelected(array_SelectedUnit, unit);
            return (
              <Touchable
                hasText
                accessibilityRole="checkbox"
                aria-checked={selected}
                onPress={() => this.btn_Unit(unit)}
                style={styles.unit}
              >
                <AppText style={styles.name}>{unit.sort_name}</AppText>
                <Tick ticked={selected} />
              </Touchable>
            );
          }}
        />
      </>
    );
  }

  render() {
    const { view } = this.state;
    const usual = { left: 'back', onLeft: this.back } as const;
    // Each step is read from its title.
    if (view === 'selected')
      return (
        <Page
          key="selected"
          {...usual}
          title="Offline Unit"
          cover={<SyncProgressOverlay of="SyncProjectScreen" />}
          footer={<Button icon="download" title="Download offline units" onPress={this.btn_Sync} />}
        >
          {this.renderSelected()}
        </Page>
      );
    if (view === 'projects')
      return (
        <Page key="projects" {...usual} title="Add Unit">
          {this.renderProjects()}
        </Page>
      );
    return (
      <Page
        key="units"
        {...usual}
        title="Add Unit"
        footer={<Button title="Done" onPress={() => this.setState({ view: 'selected' })} />}
      >
        {this.renderUnits(view)}
      </Page>
    );
  }
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center' },
  count: { flex: 1 },
  list: { padding: space.l, gap: space.l },
  section: { paddingHorizontal: space.l, paddingVertical: space.m, borderRadius: radius.m, backgroundColor: colours.card },
  project: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colours.card,
  },
  logo: { width: 56, height: 56, borderRadius: radius.s },
  name: { flex: 1 },
  unit: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 52,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
    backgroundColor: colours.card,
  },
});
