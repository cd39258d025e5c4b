import { searchFor } from '@/core/helpers/search';
import { asList } from '@/core/records';
import type { ServiceListing } from './records';

/** Whether a service has what was searched in its name or in one of its keywords. */
export function offers(search: string): (service: ServiceListing) => boolean {
  const found = searchFor(search);
  return ({ name, tag }) => found(name, ...asList(tag).map((keyword) => keyword.name));
}
