import React, { useState } from 'react';
import { SectionList, StyleSheet, View } from 'react-native';
import { Global, isLumo } from '../Global';
import { AppText, BottomSheet, brandColours, colours, Field, Picture, radius, space, Touchable } from '../kit';
import { displayName } from './chosen';
import { asList, sameId, type Id, type ProjectEntry, type UnitEntry } from '../records';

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
      <UnitList {...rest} />
    </BottomSheet>
  );
}

/** Every unit under its project; with many projects a search finds either. */
function UnitList({ projects, chosen, onChoose }: Omit<Props, 'onClose'>) {
  const [search, setSearch] = useState('');
  const sought = search.trim().toLowerCase();
  const has = (text: string | undefined) => (text ?? '').toLowerCase().includes(sought);
  const searches = projects.length >= Global.SHOW_SEARCH_INDEX;
  const sections = projects
    .map((project) => {
      const units = asList(project.unit);
      return {
        project,
        count: units.length,
        data: has(project.project_name) ? units : units.filter((unit) => has(displayName(unit))),
      };
    })
    .filter(({ data }) => data.length);
  return (
    <View style={[styles.list, searches && styles.tall]}>
      {searches ? (
        <Field placeholder="Search" value={search} onChangeText={setSearch} autoCorrect={false} returnKeyType="search" />
      ) : null}
      <SectionList
        sections={sections}
        keyExtractor={({ id }) => String(id)}
        keyboardShouldPersistTaps="handled"
        stickySectionHeadersEnabled={false}
        ListEmptyComponent={
          <AppText centred colour={colours.inkSoft} style={styles.none}>
            Nothing found
          </AppText>
        }
        renderSectionHeader={({ section }) => <ProjectHeader project={section.project} count={section.count} />}
        renderItem={({ item, section: { project } }) => (
          <UnitRow project={project} unit={item} chosen={sameId(item.id, chosen)} onPress={() => onChoose(item, project)} />
        )}
      />
    </View>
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
        <AppText bold numberOfLines={1}>
          {displayName(unit)}
        </AppText>
      </View>
      <View style={[styles.mark, chosen && { borderWidth: 6, borderColor: bar }]} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  list: { flexShrink: 1, gap: space.s },
  // It keeps its place while the search shortens it.
  tall: { height: 1000 },
  header: { paddingTop: space.m, paddingBottom: space.s, paddingHorizontal: space.s },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    height: 64,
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
  none: { padding: space.xl },
});
