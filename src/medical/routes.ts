import { Placeholder } from '@/core/Placeholder';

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
  WebviewScreen: () => Placeholder,
  ImageViewScreen: () => Placeholder,
};
