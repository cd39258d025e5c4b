import React from 'react';
import { AppText, BottomSheet, HtmlText, space } from '@/kit';

interface Props {
  name?: string;
  start?: string;
  end?: string;
  /** HTML */
  description?: string;
  onClose: () => void;
  children?: React.ReactNode;
}

/** Opening and closing time in one text; without a closing time the other one stands alone. */
export const hoursText = (start: string, end?: string): string => (end ? `${start}- ${end}` : start);

/** What there is to know of a facility. */
export function FacilityInfoSheet({ name, start, end, description, onClose, children }: Props) {
  return (
    <BottomSheet title="Facility Info" subtitle={name || ' '} onClose={onClose} style={{ gap: space.m }}>
      {start ? <AppText>{`Operating hours : ${hoursText(start, end)}`}</AppText> : null}
      {description ? <HtmlText html={description} selectable /> : null}
      {children}
    </BottomSheet>
  );
}
