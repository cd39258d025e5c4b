import type { Id } from '@/core/records';
import type { GalleryImage } from '@/kit/viewers/ImageGallery';

/** What the marketplace's servers send. Any text may be missing. */

/** One development that the client sells. */
export interface FeaturedProperty {
  id?: Id;
  property_name?: string;
  /** The name of a place. */
  property_location?: string;
  /** "Upcoming", "Ongoing" or "Completed" */
  property_status?: string;
  property_image?: string;
  /** HTML */
  property_description?: string;
  gallery_address?: string;
  gallery_contact?: string;
  gallery_email?: string;
  /** The opening hours, as they are shown. */
  gallery_start?: string;
  gallery_end?: string;
  gallery_latitude?: Id;
  gallery_longitude?: Id;
  /** The virtual gallery, a web page. */
  gallery_link?: string;
  /** The brochure. */
  pdf_link?: string;
  images?: GalleryImage[];
}

export interface SalesExecutive {
  id?: Id;
  name?: string;
  contact_no?: string;
  /** The whole address of a chat. */
  whatsapp_no?: string;
}

/** The arcade that holds all outlets. */
export interface RetailLocation {
  location_name?: string;
  location_address?: string;
  location_latitude?: Id;
  location_longitude?: Id;
}

export interface ServiceCategory {
  id?: Id;
  name?: string;
  /** Its icon. */
  cover?: string;
}

/** A service that somebody offers. */
export interface ServiceListing {
  id?: Id;
  name?: string;
  /** The name of its category. */
  category?: string;
  category_id?: Id;
  cover?: string;
  service_images?: { id: Id; cover?: string }[];
  /** Its keywords. */
  tag?: { name?: string }[];
  mobile_no?: string;
  email?: string;
  /** HTML, or the text as it was typed. */
  description?: string;
  /** The brochure. */
  document?: string;
  /** "Pending", "Approved" or "Rejected" */
  status?: string;
  /** "Active" or "Inactive"; it counts once the listing is approved. */
  is_active?: string;
  /** Why it was rejected. */
  remark?: string;
  /** "2024-03-05 14:30:00" */
  created_at?: string;
}
