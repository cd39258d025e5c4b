import { CoverPicture, radius, Touchable } from '@/kit';
import type { ServiceListing } from './records';

/** A service that somebody offers, in a list. */
export function ServiceCard({ service, onPress }: { service: ServiceListing; onPress: () => void }) {
  return (
    <Touchable hasText onPress={onPress}>
      <CoverPicture source={service.cover} title={service.name ?? ''} style={{ borderRadius: radius.l }} />
    </Touchable>
  );
}
