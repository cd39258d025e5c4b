import './scannerWasm';
import { CameraView } from 'expo-camera';
import React from 'react';
import type { CodeScannerProps } from './CodeScanner';

export type { CodeScannerProps };

/** A test holds a code before the camera: `phone.scanner.read('WELCOME-HOME')`. */
export const scanner: { read: (text: string) => void } = { read: () => undefined };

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
