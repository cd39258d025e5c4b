import './scannerWasm';
import { CameraView } from 'expo-camera';
import type { CodeScannerProps } from './CodeScanner';

const CodeCamera = ({ onBarCodeRead }: CodeScannerProps) => (
  <CameraView
    style={{ flex: 1 }}
    facing="back"
    barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
    onBarcodeScanned={({ data }) => onBarCodeRead(data)}
  />
);

export default CodeCamera;
