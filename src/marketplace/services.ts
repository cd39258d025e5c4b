import { asText } from '@/core/helpers/text';
import { searchFor } from '@/core/helpers/search';
import { asList } from '@/core/records';
import type { GalleryImage } from '@/kit/viewers/ImageGallery';
import type { ServiceListing } from './records';

/** Whether a service has what was searched in its name or in one of its keywords. */
export function offers(search: string): (service: ServiceListing) => boolean {
  const found = searchFor(search);
  return ({ name, tag }) => found(name, ...asList(tag).map((keyword) => keyword.name));
}

/** The pictures of a service, each once: the cover comes first, then the others from the last to the first. */
export function picturesOf({ cover, service_images }: Partial<ServiceListing>): GalleryImage[] {
  const addresses = [...asList(service_images).map((picture) => picture.cover), cover].filter(Boolean) as string[];
  return [...new Set(addresses)].reverse().map((cover_url) => ({ cover_url, caption: '', description: '' }));
}

const tags = /<\/?[a-z][^>]*>/gi;

/** A description without its markup, to be changed in a form. "open < 5 pm, > 9 am" is none. */
export const withoutTags = (description: string): string => asText(description).replace(tags, '');

/** A description as it is shown: what was typed without markup keeps its lines and signs. */
export const asHtml = (description: string): string =>
  withoutTags(description) === asText(description)
    ? asText(description).replace(/</g, '&lt;').replace(/\n/g, '<br>')
    : description;
