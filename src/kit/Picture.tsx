import { Image, type ImageContentFit } from 'expo-image';
import { useEffect, useState } from 'react';
import { Dimensions, Platform, View, type ImageStyle, type StyleProp } from 'react-native';
import { PlaceholderPicture, type PlaceholderKind } from '@/images/Placeholders';
import { findPhoto } from '@/platform/photoFiles';
import { cachedPicture } from '@/platform/pictureCache';
import { onReachability } from '@/platform/reachability';
import { trimText } from '@/core/helpers/text';
import { Global } from '@/core/Global';
import { covering } from './theme';

/** What a screen reader says, or that the picture tells nothing that the text beside it doesn't say. */
type Meaning = { label: string; decorative?: undefined } | { decorative: true; label?: undefined };

type Props = Meaning & {
  /** A web address or a local file. */
  source?: string;
  fit?: ImageContentFit;
  style?: StyleProp<ImageStyle>;
  /** Shows while the picture isn't there: without a source, until it has loaded, and when it fails. */
  placeholder?: PlaceholderKind;
  /** Stays sharp when it is looked at enlarged. */
  zoomable?: boolean;
  /** Only its colours show, as the ground of what lies over it. */
  blurred?: boolean;
  /** Browsers load it before it comes into view too, as phones do: it will be turned to. */
  early?: boolean;
  onLoad?: (size: { width: number; height: number }) => void;
  onError?: () => void;
};

/**
 * Phones load a picture only as large as its place. One that will be enlarged gets a larger place, drawn
 * smaller, up to what a phone's memory bears of a huge photo.
 */
function roomToEnlarge(): ImageStyle {
  const { width, height, scale } = Dimensions.get('window');
  const times = Platform.OS === 'web' ? 1 : Math.max(1, Math.sqrt(16_000_000 / (width * height * scale * scale)));
  const side = `${100 * times}%` as const;
  const start = `${50 - 50 * times}%` as const;
  return { position: 'absolute', width: side, height: side, left: start, top: start, transform: [{ scale: 1 / times }] };
}

/**
 * Without a connection a web picture is shown from the copy that was kept of it, if there is one. A photo
 * that waits to be sent may lie elsewhere by now than where it was stored.
 */
function useKeptCopy(source: string | undefined): string | undefined {
  const [copy, setCopy] = useState<{ of: string; uri: string }>();
  const fromWeb = /^https?:/.test(source ?? '');
  const missing = !!source && copy?.of !== source && (fromWeb ? !Global.INTERNET : /^(file|blob):|^\//.test(source));
  useEffect(() => {
    if (!missing) return undefined;
    let gone = false;
    void (fromWeb ? cachedPicture(source) : findPhoto(source))
      .catch(() => undefined)
      .then((uri = source) => {
        if (!gone) setCopy({ of: source, uri });
      });
    return () => {
      gone = true;
    };
  }, [missing, fromWeb, source]);
  if (missing) return undefined;
  return copy?.of === source ? copy?.uri : source;
}

/** A picture of the web that the line has lost is loaded again once it is back. Returns how often, and takes note of a failure. */
function useAnotherTry(source: string | undefined): [tries: number, noteFailure: () => void] {
  const [tries, setTries] = useState(0);
  const [failed, setFailed] = useState<string>();
  const waits = !!source && failed === source && /^https?:/.test(source);
  useEffect(() => {
    if (!waits) return undefined;
    return onReachability((online) => {
      if (!online) return;
      setFailed(undefined);
      setTries((last) => last + 1);
    });
  }, [waits]);
  return [tries, () => setFailed(source)];
}

/** How long a picture that has loaded fades in, in milliseconds. */
const fade = 120;

/** Every picture that comes from the server or from the user. */
export function Picture({
  source: address,
  fit = 'cover',
  style,
  label,
  placeholder,
  zoomable = false,
  blurred,
  early,
  onLoad,
  onError,
}: Props) {
  const source = useKeptCopy(trimText(address));
  const [loaded, setLoaded] = useState<string>();
  const [tries, noteFailure] = useAnotherTry(source);
  const image = (
    <Image
      key={tries}
      source={source ? { uri: source } : undefined}
      contentFit={fit}
      blurRadius={blurred ? 24 : undefined}
      style={zoomable ? roomToEnlarge() : placeholder ? covering : style}
      cachePolicy="disk"
      // Else iPhones read it in its full size first. One that fills its place would be blurred.
      enforceEarlyResizing={fit !== 'cover'}
      loading={early ? 'eager' : undefined}
      transition={fade}
      accessible={!!label}
      accessibilityLabel={label ?? ''}
      accessibilityIgnoresInvertColors
      onLoad={({ source: { width, height } }) => {
        // Until the picture covers it, the placeholder stays.
        setTimeout(() => setLoaded(source), fade);
        onLoad?.({ width, height });
      }}
      onError={() => {
        noteFailure();
        onError?.();
      }}
    />
  );
  if (!placeholder && !zoomable) return image;
  return (
    <View style={[style, { overflow: 'hidden' }]}>
      {!placeholder || (source && loaded === source) ? null : <PlaceholderPicture kind={placeholder} style={covering} />}
      {source ? image : null}
    </View>
  );
}
