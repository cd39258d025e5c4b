import { EmptyState, Page } from '@/kit';
import { Screen } from '@/core/Screen';
import type { MedicalDocumentItem } from './MedicalDocumentList';

interface Params {
  item: MedicalDocumentItem;
}

/** One record or bill. The hospital gives out no documents yet: there is nothing to share, to save or to print. */
export class MedicalDocumentDetailsScreen extends Screen<Params> {
  static sameFor = ({ item }: Partial<Params>) => item?.name;

  protected pageName = 'MedicalBillDetails';

  render() {
    return (
      <Page title={this.params.item?.name ?? ''} left="back" onLeft={this.back}>
        <EmptyState icon="document" text="This document isn't available yet." />
      </Page>
    );
  }
}
