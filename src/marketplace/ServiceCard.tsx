import React from 'react';
import { CoverPicture, radius, Touchable } from '@/kit';
import { openRoute } from '@/core/navigation/openRoute';
import type { ServiceListing } from './records';

/** A service that somebody offers, in a list. */
export function ServiceCard({ service }: { service: ServiceListing }) {
  return (
    <Touchable hasText onPress={() => openRoute('ThirdServiceDetailsScreen', { data: service })}>
      <CoverPicture source={service.cover} title={service.name ?? ''} style={{ borderRadius: radius.l }} />
    </Touchable>
  );
}
