import { Screen } from '@/core/Screen';
import { MedicalDocumentList, type MedicalDocumentItem } from './MedicalDocumentList';

const arrayMedical: MedicalDocumentItem[] = [
  { id: 1, name: 'REC-204718', date: '1 May 2023' },
  { id: 2, name: 'REC-198306', date: '16 March 2023' },
];

export class MedicalRecordsListScreen extends Screen<{ project_name: string; project_id: string | number }> {
  protected pageName = 'MedicalRecordsList';

  render() {
    return <MedicalDocumentList screen={this} title="Medical Record" documents={arrayMedical} />;
  }
}
