import { UnitLine } from '@/kit';
import { clickMenu } from '@/core/navigation/sideMenu';
import { asList, type ProjectEntry, type UnitEntry } from '@/core/records';
import { chooseUnit, displayName } from '@/core/unit/chosen';
import { hasSeveralUnits, ownProjects } from '@/core/unit/ownUnits';
import { PropertyPicker } from '@/kit/PropertyPicker';
import { IssueListScreen } from './IssueListScreen';
import type { GroupOptions } from './groupIssues';
import { colourByStatus } from './IssueRow';

/** The issues of one unit with all groups open. Another unit is chosen on the screen itself, and the side menu opens from it. */
export class DefectListScreen extends IssueListScreen {
  protected override groupOptions: GroupOptions = { colour: '#272727', newestLocationFirst: true, statusByName: true };
  protected override folds = false;
  protected override look = { statusIcon: true };
  protected override headerControl = { icon: 'menu', label: 'Menu', onPress: clickMenu } as const;
  protected override filterTexts = { title: 'Filter', subtitle: 'Filter issues by :' };
  protected override emptyText = 'There is no issue for offline\nat this moment.';

  protected override colourOf = colourByStatus;

  private clickUnit = async (): Promise<void> => {
    const choice = await this.askBy<{ unit: UnitEntry; project: ProjectEntry }>('Select Property', (answer) => (
      <PropertyPicker
        projects={asList(ownProjects())}
        chosen={this.strUnitID}
        onChoose={(unit, project) => answer({ unit, project })}
        onClose={() => answer()}
      />
    ));
    if (!choice) return;
    const { unit, project } = choice;
    // A new issue goes to the unit that is chosen in the app: it has to be the one on show.
    chooseUnit(project, unit);
    const chosen = { unit_id: unit.id, unit_name: displayName(unit), project_name: project.project_name, project_id: project.id };
    this.open('DefectListScreen', { ...this.params, ...chosen, refreshing: true }, 'HomeScreen');
  };

  protected override renderUnit() {
    return (
      <UnitLine
        what="issues"
        project={this.strProjectName}
        unit={this.strUnitName}
        onPress={hasSeveralUnits() ? this.clickUnit : undefined}
      />
    );
  }
}
