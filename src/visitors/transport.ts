import type { AsReceived, VisitorEntry } from './records';

/** How a visitor comes. Servers hold the second way in two spellings; whatever isn't known counts as a vehicle. */
export type Transport = 'Vehicle' | 'Walk-In' | 'Walk-in';

export const knownTransport = (transport: string | null | undefined): Transport =>
  transport === 'Walk-In' || transport === 'Walk-in' ? transport : 'Vehicle';

/** How a favourite comes, as its list says it: "via Vehicle, VKA 4821". */
export function viaTransport({ transport, plate_number }: AsReceived<VisitorEntry>): string {
  if (!transport || ['Null', 'Imempty'].includes(transport)) return 'via No Transport';
  const hasPlate = transport === 'Vehicle' && plate_number && plate_number !== 'Null';
  return `via ${transport}${hasPlate ? `, ${plate_number}` : ''}`;
}
