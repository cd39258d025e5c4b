import { CameraView } from 'expo-camera';

export interface CodeScannerProps {
  /** Called again and again while a code is in sight. */
  onBarCodeRead: (text: string) => void;
}

/** What the camera at the back sees; it reads every QR code in it. The camera must have been allowed. */
export const CodeScanner = ({ onBarCodeRead }: CodeScannerProps) => (
  <CameraView
    testID="camera"
    style={{ flex: 1 }}
    facing="back"
    barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
    // Of a contact or a network Android tells only the name as `data`. The whole text is `raw`, which an iPhone lacks.
    onBarcodeScanned={({ data, raw }) => onBarCodeRead(raw || data)}
  />
);
