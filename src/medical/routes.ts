import { ImageViewScreen } from './ImageViewScreen';
import { MedicalBenefitsScreen } from './MedicalBenefitsScreen';
import { MedicalBillsListScreen } from './MedicalBillsListScreen';
import { MedicalCallScreen } from './MedicalCallScreen';
import { MedicalCareCardScreen } from './MedicalCareCardScreen';
import { MedicalDocumentDetailsScreen } from './MedicalDocumentDetailsScreen';
import { MedicalMainScreen } from './MedicalMainScreen';
import { MedicalNomineeAddScreen } from './MedicalNomineeAddScreen';
import { MedicalNomineeDetailsScreen } from './MedicalNomineeDetailsScreen';
import { MedicalNomineeListScreen } from './MedicalNomineeListScreen';
import { MedicalRecordsListScreen } from './MedicalRecordsListScreen';
import { WebviewScreen } from './WebviewScreen';

export const routes = {
  MedicalCallScreen: () => MedicalCallScreen,
  MedicalMainScreen: () => MedicalMainScreen,
  MedicalRecordsListScreen: () => MedicalRecordsListScreen,
  MedicalDocumentDetailsScreen: () => MedicalDocumentDetailsScreen,
  MedicalBillsListScreen: () => MedicalBillsListScreen,
  MedicalCareCardScreen: () => MedicalCareCardScreen,
  MedicalBenefitsScreen: () => MedicalBenefitsScreen,
  MedicalNomineeListScreen: () => MedicalNomineeListScreen,
  MedicalNomineeAddScreen: () => MedicalNomineeAddScreen,
  MedicalNomineeDetailsScreen: () => MedicalNomineeDetailsScreen,
  WebviewScreen: () => WebviewScreen,
  ImageViewScreen: () => ImageViewScreen,
};
