import { SectionList, StyleSheet, View } from 'react-native';
import { Global, isLumo } from '@/core/Global';
import { AppText, BottomSheet, brandColours, colours, NothingFound, Picture, radius, SearchedRows, space, Touchable } from '.';
import { searchFor } from '@/core/helpers/search';
import { displayName } from '@/core/unit/chosen';
import { asList, sameId, type Id, type ProjectEntry, type UnitEntry } from '@/core/records';

interface Props {
  projects: ProjectEntry[];
  /** The unit that shows now. */
  chosen: Id;
  onChoose: (unit: UnitEntry, project: ProjectEntry) => void;
  onClose: () => void;
}

/** Asks which of the user's units to show. Draw it only while it is open. */
export function PropertyPicker({ onClose, ...rest }: Props) {
  return (
    <BottomSheet title="Select Property" subtitle="Change current owned property unit." scroll={false} onClose={onClose}>
      <SearchedRows many={rest.projects.length >= Global.SHOW_SEARCH_INDEX}>
        {(typed) => <UnitList {...rest} typed={typed} />}
      </SearchedRows>
    </BottomSheet>
  );
}

/** Every unit under its project; what was typed finds either. */
function UnitList({ projects, chosen, onChoose, typed }: Omit<Props, 'onClose'> & { typed: string }) {
  const matches = searchFor(typed);
  const sections = projects
    .map((project) => {
      const units = asList(project.unit);
      return {
        project,
        count: units.length,
        data: matches(project.project_name) ? units : units.filter((unit) => matches(displayName(unit))),
      };
    })
    .filter(({ data }) => data.length);
  return (
    <SectionList
      sections={sections}
      keyExtractor={({ id }) => String(id)}
      keyboardShouldPersistTaps="handled"
      stickySectionHeadersEnabled={false}
      ListEmptyComponent={NothingFound}
      renderSectionHeader={({ section }) => <ProjectHeader project={section.project} count={section.count} />}
      renderItem={({ item, section: { project } }) => (
        <UnitRow project={project} unit={item} chosen={sameId(item.id, chosen)} onPress={() => onChoose(item, project)} />
      )}
    />
  );
}

function ProjectHeader({ project, count }: { project: ProjectEntry; count: number }) {
  return (
    <View style={styles.header}>
      {isLumo() ? null : (
        <AppText bold colour="#0D5B82">
          {project.project_name}
        </AppText>
      )}
      <AppText kind="small" colour={colours.inkSoft}>
        {isLumo() ? `${count} total owned` : `${count} unit(s) owned`}
      </AppText>
    </View>
  );
}

interface RowProps {
  project: ProjectEntry;
  unit: UnitEntry;
  chosen: boolean;
  onPress: () => void;
}

function UnitRow({ project, unit, chosen, onPress }: RowProps) {
  const { bar, accentSoft } = brandColours();
  return (
    <Touchable
      hasText
      accessibilityRole="radio"
      aria-checked={chosen}
      onPress={onPress}
      style={[styles.row, chosen && { borderColor: bar, backgroundColor: accentSoft }]}
    >
      <Picture decorative source={project.logo_thumbnail} placeholder="picture" style={styles.logo} />
      <View style={styles.names}>
        {isLumo() ? (
          <AppText kind="small" colour={colours.inkSoft} numberOfLines={1}>
            {project.project_name}
          </AppText>
        ) : null}
        <AppText bold numberOfLines={2}>
          {displayName(unit)}
        </AppText>
      </View>
      <View style={[styles.mark, chosen && { borderWidth: 6, borderColor: bar }]} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  header: { paddingTop: space.m, paddingBottom: space.s, paddingHorizontal: space.s },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 64,
    paddingVertical: space.xs,
    marginBottom: space.s,
    paddingLeft: space.s,
    paddingRight: space.l + 4,
    borderRadius: radius.round,
    borderWidth: 1,
    borderColor: colours.line,
  },
  logo: { width: 46, height: 46, borderRadius: 23 },
  names: { flex: 1 },
  mark: { width: 20, height: 20, borderRadius: 10, borderWidth: 1.5, borderColor: '#C9D3DA', backgroundColor: colours.white },
});
