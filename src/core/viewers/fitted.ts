import type { Size } from '../kit';

/** The size of a picture that is as large as its place allows. */
export function fitted({ width, height }: Size, place: Size): Size | undefined {
  if (!width || !height) return undefined;
  const scale = Math.min(place.width / width, place.height / height);
  return { width: width * scale, height: height * scale };
}
