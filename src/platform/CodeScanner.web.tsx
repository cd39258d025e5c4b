import './scannerWasm';
import { CameraView } from 'expo-camera';
import React from 'react';
import type { CodeScannerProps } from './CodeScanner';
import { scanner } from './codeInSight.web';

export type { CodeScannerProps };

/** The browser's camera, where there is one. */
export function CodeScanner({ onBarCodeRead }: CodeScannerProps) {
  React.useEffect(() => {
    scanner.read = onBarCodeRead;
    return () => void (scanner.read = () => undefined);
  }, [onBarCodeRead]);
  return (
    <CameraView
      style={{ flex: 1, backgroundColor: '#26313B' }}
      facing="back"
      barcodeScannerSettings={{ barcodeTypes: ['qr'] }}
      onBarcodeScanned={({ data }) => onBarCodeRead(data)}
    />
  );
}
