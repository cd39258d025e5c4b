import { EmptyState, Page } from '@/kit';
import type { Id } from '@/core/records';
import { Screen } from '@/core/Screen';

interface Params {
  project_name: string;
  project_id: Id;
}

/** What the care card is good for. */
export class MedicalBenefitsScreen extends Screen<Params> {
  protected pageName = 'MedicalBenefits';

  render() {
    return (
      <Page title="View Benefits" left="back" onLeft={this.back}>
        <EmptyState icon="reward" text="There are no benefits yet." />
      </Page>
    );
  }
}
