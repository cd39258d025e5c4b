import { CameraView } from 'expo-camera';

export interface CodeScannerProps {
  /** Called again and again while a code is in sight. */
  onBarCodeRead: (text: string) => void;
}

/** What the camera at the back sees; it reads every QR code in it. The camera must have been allowed. */
export const CodeScanner = ({ onBarCodeRead }: CodeScannerProps) => (
  <CameraView
    style={{ flex: 1 }}
    facing="back"
    barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
    onBarcodeScanned={({ data }) => onBarCodeRead(data)}
  />
);
