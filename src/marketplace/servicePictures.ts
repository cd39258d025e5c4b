import { asList } from '@/core/records';
import type { GalleryImage } from '@/kit/viewers/ImageGallery';
import type { ServiceListing } from './records';

/** The pictures of a service, each once: the cover comes first, then the others from the last to the first. */
export function picturesOf({ cover, service_images }: Partial<ServiceListing>): GalleryImage[] {
  const addresses = [...asList(service_images).map((picture) => picture.cover), cover].filter(Boolean) as string[];
  return [...new Set(addresses)].reverse().map((cover_url) => ({ cover_url, caption: '', description: '' }));
}
