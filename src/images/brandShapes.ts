/**
 * The marks and names of both brands as strokes, drawn in one hand: round ends, one width. The app's
 * logo parts and the script that makes the app icons read them from here.
 */
export interface BrandShapes {
  /** Lies in a square of 100. */
  mark: { lines: string[]; width: number; dot: { cx: number; cy: number; r: number } };
  name: { lines: string[]; width: number; box: [width: number, height: number] };
  /** The brand's light and deep end of every gradient. */
  light: string;
  deep: string;
  /** The dot on a coloured ground. */
  dotOnColour: string;
}

export const brandShapes: Record<'tenvara' | 'lumo', BrandShapes> = {
  // A roof over an open V: a home, and somebody in it.
  tenvara: {
    mark: { lines: ['M12 45 L50 14 L88 45', 'M24 59 L50 91 L76 59'], width: 13, dot: { cx: 50, cy: 51, r: 8.5 } },
    name: {
      lines: [
        'M6 6 H52 M29 6 V76',
        'M62 53 H102 A20.5 20.5 0 1 0 96 69',
        'M122 76 V32 M122 52 A19 19 0 0 1 160 52 V76',
        'M176 6 L205 76 L234 6',
        'M286 32 V76 M286 54 A21.5 21.5 0 1 0 243 54 A21.5 21.5 0 1 0 286 54',
        'M310 76 V32 M310 52 A19 19 0 0 1 332 33',
        'M386 32 V76 M386 54 A21.5 21.5 0 1 0 343 54 A21.5 21.5 0 1 0 386 54',
      ],
      width: 10.5,
      box: [392, 82],
    },
    light: '#2FCFE3',
    deep: '#0B6F97',
    dotOnColour: '#FFFFFF',
  },
  // An L with a sun in its corner: light that comes into a room.
  lumo: {
    mark: { lines: ['M18 13 V73 A13 13 0 0 0 31 86 H85'], width: 14, dot: { cx: 63, cy: 41, r: 21 } },
    name: {
      lines: [
        'M6 6 V76 H44',
        'M64 6 V49 A27 27 0 0 0 118 49 V6',
        'M144 76 V6 L178 48 L212 6 V76',
        'M236 41 A35 35 0 1 0 306 41 A35 35 0 1 0 236 41',
      ],
      width: 11,
      box: [312, 82],
    },
    light: '#0FC9BD',
    deep: '#00726F',
    dotOnColour: '#FFD36A',
  },
};
