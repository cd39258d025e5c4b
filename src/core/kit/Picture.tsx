import { Image, type ImageContentFit } from 'expo-image';
import React from 'react';
import type { ImageStyle, StyleProp } from 'react-native';

interface Props {
  /** A web address or a local file. */
  source?: string;
  fit?: ImageContentFit;
  style?: StyleProp<ImageStyle>;
  /** What a screen reader says; a picture without it is decoration. */
  label?: string;
  onLoad?: () => void;
  onError?: () => void;
}

/** Every picture that comes from the server or from the user. */
export function Picture({ source, fit = 'cover', style, label, onLoad, onError }: Props) {
  return (
    <Image
      source={source ? { uri: source } : undefined}
      contentFit={fit}
      style={style}
      cachePolicy="disk"
      transition={120}
      accessible={!!label}
      accessibilityLabel={label}
      onLoad={onLoad}
      onError={onError}
    />
  );
}
