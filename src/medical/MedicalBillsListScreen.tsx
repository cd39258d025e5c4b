import { Screen } from '@/core/Screen';
import { MedicalDocumentList, type MedicalDocumentItem } from './MedicalDocumentList';

const arrayMedical: MedicalDocumentItem[] = [
  { id: 1, name: 'INV-310552', date: '1 May 2023' },
  { id: 2, name: 'INV-305127', date: '16 March 2023' },
];

export class MedicalBillsListScreen extends Screen<{ project_name: string; project_id: string | number }> {
  protected pageName = 'MedicalBillsList';

  render() {
    return <MedicalDocumentList screen={this} title="Medical Bill" documents={arrayMedical} />;
  }
}
