import { StyleSheet, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { trimText } from '@/core/helpers/text';
import { brandColours, colours } from './theme';

interface Props {
  /** What a scanner reads; never empty. */
  code: string;
  size: number;
}

/** A code to be scanned, in its frame. */
export function QrCard({ code, size }: Props) {
  return (
    <View
      style={[styles.frame, { padding: size / 9, borderColor: brandColours().bar }]}
      accessible
      accessibilityRole="image"
      accessibilityLabel="QR code"
      accessibilityIgnoresInvertColors
    >
      <QRCode value={trimText(code)} size={size} color="#000000" backgroundColor="#FFFFFF" />
    </View>
  );
}

const styles = StyleSheet.create({ frame: { borderWidth: 3, borderRadius: 28, backgroundColor: colours.white } });
