import React from 'react';
import { icons } from '@/images/icons';
import { colours } from './theme';

export type IconName = keyof typeof icons;

interface Props {
  name: IconName;
  size?: number;
  colour?: string;
  strokeWidth?: number;
  /** The colour within its lines; none when not given. */
  fill?: string;
}

/** A drawing of several views: where a text beside it changes, it isn't drawn again. */
export const Icon = React.memo(function Icon({ name, size = 24, colour = colours.ink, strokeWidth = 2, fill = 'none' }: Props) {
  const Picture = icons[name];
  return <Picture size={size} color={colour} strokeWidth={strokeWidth} fill={fill} style={rigid} />;
});

/** Beside a long text an icon keeps its size. */
const rigid = { flexShrink: 0 };

/** Whether a text, such as the icon of a home tile, names an icon. */
export const isIconName = (name: string | undefined): name is IconName => !!name && name in icons;
