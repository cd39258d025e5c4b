import { Placeholder } from '@/core/Placeholder';
import { WebviewScreen } from './WebviewScreen';

export const routes = {
  MedicalCallScreen: () => Placeholder,
  MedicalMainScreen: () => Placeholder,
  MedicalRecordsListScreen: () => Placeholder,
  MedicalDocumentDetailsScreen: () => Placeholder,
  MedicalBillsListScreen: () => Placeholder,
  MedicalCareCardScreen: () => Placeholder,
  MedicalBenefitsScreen: () => Placeholder,
  MedicalNomineeListScreen: () => Placeholder,
  MedicalNomineeAddScreen: () => Placeholder,
  MedicalNomineeDetailsScreen: () => Placeholder,
  WebviewScreen: () => WebviewScreen,
  ImageViewScreen: () => Placeholder,
};
