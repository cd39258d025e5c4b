import type { Id } from '@/core/records';
import type { GalleryImage } from '@/kit/viewers/ImageGallery';

/** What the marketplace's servers send. Any text may be missing or `null`. */

/** One development that the client sells. */
export interface FeaturedProperty {
  id: Id;
  property_name?: string | null;
  /** The name of a place. */
  property_location?: string | null;
  /** "Upcoming", "Ongoing" or "Completed" */
  property_status?: string | null;
  property_image?: string | null;
  /** HTML */
  property_description?: string | null;
  gallery_address?: string | null;
  gallery_contact?: string | null;
  gallery_email?: string | null;
  /** The opening hours, as they are shown. */
  gallery_start?: string | null;
  gallery_end?: string | null;
  gallery_latitude?: Id | null;
  gallery_longitude?: Id | null;
  /** The virtual gallery, a web page. */
  gallery_link?: string | null;
  /** The brochure. */
  pdf_link?: string | null;
  images?: GalleryImage[] | null;
}

export interface SalesExecutive {
  id: Id;
  name?: string | null;
  contact_no?: string | null;
  /** The whole address of a chat. */
  whatsapp_no?: string | null;
}

/** The arcade that holds all outlets. */
export interface RetailLocation {
  location_name?: string | null;
  location_address?: string | null;
  location_latitude?: Id | null;
  location_longitude?: Id | null;
}

export interface ServiceCategory {
  id: Id;
  name?: string;
  /** Its icon. */
  cover?: string | null;
}

/** A service that somebody offers. */
export interface ServiceListing {
  id: Id;
  name?: string | null;
  /** The name of its category. */
  category?: string | null;
  category_id?: Id | null;
  cover?: string | null;
  service_images?: { id: Id; cover?: string | null }[] | null;
  /** Its keywords. */
  tag?: { name?: string | null }[] | null;
  mobile_no?: string | null;
  email?: string | null;
  /** HTML, or the text as it was typed. */
  description?: string | null;
  /** The brochure. */
  document?: string | null;
  /** "Pending", "Approved" or "Rejected" */
  status?: string | null;
  /** "Active" or "Inactive"; it counts once the listing is approved. */
  is_active?: string | null;
  /** Why it was rejected. */
  remark?: string | null;
  /** "2024-03-05 14:30:00" */
  created_at?: string;
}
