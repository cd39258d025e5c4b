import { Dimensions, PixelRatio } from 'react-native';
import { Global, isLumo } from '@/core/Global';

/** What differs between the brands. `bar` is the brand's own colour; `accent` is its readable shade for text and buttons on white. */
interface BrandColours {
  bar: string;
  accent: string;
  accentSoft: string;
  menuHeader: string;
  footer: string;
}

const tenvara = { accent: '#0D5B82', accentSoft: '#E3F6F9', menuHeader: '#22B6C9', footer: '#22B6C9' };
const lumo = { accent: '#007874', accentSoft: '#E0F5F4', menuHeader: '#FFFFFF', footer: '#008681' };

/** The colours of the brand in force, read at each drawing. */
export function brandColours(): BrandColours {
  return isLumo() ? { bar: Global.THEMECOLOR, ...lumo } : { bar: Global.THEMECOLOR_TENVARA, ...tenvara };
}

export const colours = {
  ink: '#16232F',
  inkSoft: '#55656F',
  /** In a field that is still empty, and on a button that is off. */
  inkHint: '#687681',
  /** For icons and marks: as text it would be too light to read, except on a dark ground. */
  inkFaint: '#8A98A3',
  line: '#E1E7EB',
  /** Around what can be filled in or chosen. */
  edge: '#C5CFD6',
  ground: '#F3F6F8',
  card: '#FFFFFF',
  /** Under what shows, but can't be changed. */
  locked: '#E8E8E8',
  white: '#FFFFFF',
  danger: '#E84C4F',
  dangerText: '#C62F33',
  dangerSoft: '#FDECEC',
  success: '#247E4C',
  successSoft: '#E6F5EC',
  warning: '#955800',
  warningSoft: '#FFF4E0',
  shade: 'rgba(9, 22, 32, 0.55)',
};

/** Distances between things, from tight to wide. */
export const space = { xs: 4, s: 8, m: 12, l: 16, xl: 24, xxl: 32 };

export const radius = { s: 8, m: 12, l: 16, sheet: 20, round: 999 };

/** On a small phone the way to a new defect must show without scrolling: what stands above it moves together. */
export const isSmallPhone = Dimensions.get('window').height < 700;

/** Font size and line height of each kind of text. */
export const type = {
  title: { fontSize: 22, lineHeight: 28, fontWeight: '700' },
  heading: { fontSize: 17, lineHeight: 23, fontWeight: '700' },
  body: { fontSize: 15, lineHeight: 21, fontWeight: '400' },
  label: { fontSize: 13, lineHeight: 18, fontWeight: '600' },
  small: { fontSize: 13, lineHeight: 18, fontWeight: '400' },
  tiny: { fontSize: 11, lineHeight: 14, fontWeight: '500' },
} as const;

/**
 * How much larger than in `type` texts are drawn: as the user has set the phone, but never so large that words
 * break on a small one. Where the room is fixed, such as in a header, they grow less. Read at each drawing.
 */
export const textScale = (snug?: boolean): number => Math.min(PixelRatio.getFontScale(), snug ? 1.15 : 1.5);

export const shadow = { boxShadow: '0px 1px 2px rgba(16, 35, 47, 0.06), 0px 4px 14px rgba(16, 35, 47, 0.07)' } as const;

/** White text on the colour of a status or of the brand, which may be a light one. */
export const onColour = {
  color: colours.white,
  textShadowColor: 'rgba(0, 0, 0, 0.35)',
  textShadowOffset: { width: 0, height: 1 },
  textShadowRadius: 2,
} as const;

/** The smallest side of anything that a thumb has to hit. */
export const touchSize = 44;

/** The browser marks what has the focus; a page, its head or a sheet has it as a whole. */
export const unmarked = { outlineStyle: 'solid', outlineWidth: 0 } as const;

/** Over the whole of what it lies in. */
export const covering = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
