import React from 'react';
import { View } from 'react-native';
import type { CodeScannerProps } from './CodeScanner';
import { scanner } from './codeInSight.web';

export type { CodeScannerProps };

/** It brings a decoder, which the page loads when something is scanned. */
const Camera = React.lazy(() => import('./CodeCamera.web'));

/** The browser's camera, where there is one. */
export function CodeScanner({ onBarCodeRead }: CodeScannerProps) {
  React.useEffect(() => {
    scanner.read = onBarCodeRead;
    return () => void (scanner.read = () => undefined);
  }, [onBarCodeRead]);
  return (
    <View style={{ flex: 1, backgroundColor: '#26313B' }}>
      <React.Suspense>
        <Camera onBarCodeRead={onBarCodeRead} />
      </React.Suspense>
    </View>
  );
}
