import { searchFor } from '@/core/helpers/search';
import type { FeaturedProperty } from './records';

/** The tabs of the listing, and the colour in which each status is written. */
export const statuses = [
  { name: 'Upcoming', colour: '#349BFF' },
  { name: 'Ongoing', colour: '#FF8065' },
  { name: 'Completed', colour: '#3CC56E' },
] as const;

export const propertyColour = (status?: string): string | undefined => statuses.find(({ name }) => name === status)?.colour;

/** The place of a property; one that names none has the empty text. */
export const propertyLocation = ({ property_location }: FeaturedProperty): string => property_location ?? '';

/** Every place once, capitals first. */
export const locationsOf = (properties: FeaturedProperty[]): string[] => [...new Set(properties.map(propertyLocation))].sort();

/** What the listing shows: what was searched, or once places were chosen, what lies there. */
export function isFound(search: string, locations: string[] | undefined): (property: FeaturedProperty) => boolean {
  const found = searchFor(search);
  return (property) =>
    locations ? locations.includes(propertyLocation(property)) : found(property.property_name, property.property_location);
}
