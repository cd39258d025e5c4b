/*
 * Prepares the homes for sale, the shops with their promotions, and the services that users offer.
 * Short tables are mapped to wider records, with ids, media paths, phone numbers and many dates
 * derived from the position or age of an entry, so reordering a table changes what its entries
 * get. Properties, outlets and categories are built once when the module loads, and the promotion
 * dates therefore stay as they are while the server runs. Services come from a function that
 * builds new records at each call and looks up their category ids in serviceCategories.
 */
import { day } from './dates';

/** Homes for sale, the shops of the arcade, and the services that neighbours offer. */

interface Property {
  name: string;
  place: string;
  address: string;
  status: 'Upcoming' | 'Ongoing' | 'Completed';
  /** The first one is the cover. */
  pictures: string[];
  description: string;
}

/**
 * The position decides more than the order: ids count from 1, the first property alone gets a
 * gallery link, and the first four get a PDF. Each entry needs at least one picture, because the
 * cover is read from the start of that list.
 */
const properties: Property[] = [
  {
    name: 'Lakeside Verde',
    place: 'Bandar Cendana',
    address: 'Persiaran Tasik Verde, Bandar Cendana, 48990 Selangor',
    status: 'Upcoming',
    pictures: [
      'banners/lakeside',
      'banners/pool',
      'banners/living',
      'promotions/interior',
      'notices/lift',
      'notices/solar',
      'promotions/plants',
    ],
    description:
      '<p>Three towers on the water, <b>8 minutes on foot</b> from the station.</p><ul><li>2 to 4 bedrooms, 78 to 142 m²</li><li>A 50 m pool, a gym and a library</li><li>Solar power for all common areas</li></ul><p>Register at <a href="https://example.com/verde">our preview</a>.</p>',
  },
  {
    name: 'Willow Terraces',
    place: 'Bandar Bukit Lestari',
    address: 'Lorong Willow 2, Bandar Bukit Lestari, 43990 Selangor',
    status: 'Upcoming',
    pictures: ['properties/terraces', 'banners/living', 'promotions/interior'],
    description: '<p>Terraced homes for families: 4 bedrooms, a garden of your own and a school around the corner.</p>',
  },
  {
    name: 'Orchard Row',
    place: 'Taman Sungai Tenang',
    address: 'Jalan Orchard 4, Taman Sungai Tenang, 70990 Negeri Sembilan',
    status: 'Upcoming',
    pictures: ['properties/villas'],
    description: '<p>Twelve homes under old fruit trees.</p>',
  },
  {
    name: 'Aurora Residences',
    place: 'Kota Indera',
    address: 'Jalan Aurora, Kota Indera, 52990 Kuala Lumpur',
    status: 'Ongoing',
    pictures: ['progress/facade', 'banners/living', 'banners/pool'],
    description: '<p>City homes from 52 m². The keys are ready next year.</p>',
  },
  {
    name: 'Sunbird Suites',
    place: 'Bandar Iskara',
    address: 'Jalan Sunbird, Bandar Iskara, 81990 Johor',
    status: 'Ongoing',
    pictures: ['progress/roof'],
    description: '<p>Compact suites near the causeway.</p>',
  },
  {
    name: 'Cendana Heights',
    place: 'Bandar Cendana',
    address: 'Jalan Cendana Utama, Bandar Cendana, 48990 Selangor',
    status: 'Completed',
    pictures: ['banners/pool', 'banners/living', 'banners/lakeside'],
    description: '<p>The last five units: move in next week.</p>',
  },
];

/**
 * The cover is left out of images, so a property with a single picture, such as Orchard Row, gets
 * an empty list. That property has index 2, which gives it id 3, a latitude of about 3.07 and a
 * contact ending in 0220.
 */
export const featuredProperties = properties.map(({ name, place, address, status, pictures, description }, index) => ({
  id: index + 1,
  property_name: name,
  property_location: place,
  property_status: status,
  property_image: `/media/${pictures[0]}.jpg`,
  property_description: description,
  gallery_address: address,
  gallery_contact: `+60 3-5550 02${index}0`,
  gallery_email: 'sales@example.com',
  gallery_start: '10:00 AM',
  gallery_end: '6:00 PM',
  gallery_latitude: 3.05 + index / 100,
  gallery_longitude: 101.5,
  gallery_link: index ? '' : 'https://example.com/gallery',
  pdf_link: index < 4 ? '/media/documents/sample.pdf' : '',
  images: pictures.slice(1).map((picture) => ({ cover_url: `/media/${picture}.jpg`, caption: '', description: '' })),
}));

/** The people who sell a property. The last one has none yet. */
export const salesExecutives = (property: number) =>
  property < properties.length
    ? ['Melissa Chong', 'Azlan Shah'].map((name, index) => ({
        id: property * 10 + index,
        name,
        contact_no: `+60 10-555 3${property}0${index}`,
        whatsapp_no: `https://wa.me/6010555${property}0${index}?text=${encodeURIComponent('Hello from the app')}`,
      }))
    : [];

/**
 * The age of a promotion is the number of days since it began; both its start and its end are
 * worked out from it.
 */
const outlets: [name: string, sign: string, promotions: [title: string, picture: string, age: number][]][] = [
  [
    'Kopi Pagi',
    'coffee',
    [
      ['Buy 1 free 1 on all iced coffee', 'coffee', 2],
      ['Breakfast set with kaya toast at RM 8.90', 'breakfast', 20],
    ],
  ],
  [
    'Daun & Co. Florist',
    'florist',
    [
      ['15% off house plants for new homes', 'plants', 5],
      ['Free pot with every monstera', 'plants', 33],
    ],
  ],
  ['Bersih Laundry', 'laundry', [['First wash free for residents', 'laundry', 9]]],
  ['Rumah Rapi Interiors', 'interior', [['Free colour consultation for your living room', 'interior', 1]]],
];

/**
 * The end comes half a day nearer for each day of age: a promotion begun 2 days ago ends 29 days
 * ahead, one begun 20 days ago ends 20 days ahead. Promotion ids leave ten numbers to each outlet,
 * so the second one of Kopi Pagi is 11 and the first one of the florist is 20.
 */
export const retailOutlets = outlets.map(([name, sign, promotions], outlet) => ({
  id: outlet + 1,
  name,
  code: `R${outlet + 1}`,
  logo: `/media/shops/${sign}.png`,
  start: '8:00 AM',
  end: '9:00 PM',
  address: `G-0${outlet + 1}, Ground Floor`,
  email: 'hello@example.com',
  contact: `6035550${110 + outlet}`,
  map: `/media/shops/${sign}-map.png`,
  promotion_details: promotions.map(([promo_title, picture, age], index) => ({
    id: (outlet + 1) * 10 + index,
    retail_id: outlet + 1,
    promo_title,
    promo_image: `/media/promotions/${picture}.jpg`,
    promo_desc: `<p>${promo_title}. Show this page at the counter.</p>`,
    promo_start: day(-age),
    promo_end: day(30 - age / 2),
    created_at: `${day(-age)} 09:00:00`,
  })),
}));

export const retailLocation = {
  location_name: 'The Arcade',
  location_address: 'Jalan Cendana Utama 1, Bandar Cendana, 48990 Selangor',
  location_latitude: 3.0512,
  location_longitude: 101.5021,
};

/**
 * Ids follow the order, from Plumbing as 1 to Others as 9. sampleServices falls back to a literal
 * 9, so a category added before Others would make that fallback mean something else.
 */
export const serviceCategories = [
  ['Plumbing', 'plumbing'],
  ['Electrical', 'electrical'],
  ['Air-Conditioning', 'cooling'],
  ['Cleaning', 'cleaning'],
  ['Gardening', 'gardening'],
  ['Locksmith', 'locks'],
  ['Painting', 'painting'],
  ['Moving', 'moving'],
  ['Others', 'others'],
].map(([name, icon], index) => ({ id: index + 1, name, cover: `/media/services/${icon}.png` }));

/** A service as the server keeps it. */
export interface Service {
  id: number;
  /** Whoever offers it. */
  username: string;
  name: string;
  category_id: number;
  /**
   * The name is stored beside category_id. In the samples the name is what an offer gives, and the
   * id is looked up from it.
   */
  category: string;
  cover: string;
  service_images: { id: number; cover: string }[];
  tag: { name: string }[];
  mobile_no: string;
  email: string;
  description: string;
  document: string;
  status: 'Pending' | 'Approved' | 'Rejected';
  is_active: 'Active' | 'Inactive';
  /**
   * Among the samples only the rejected service has one, and it tells the owner what to add.
   */
  remark: string;
  created_at: string;
}

/**
 * The four picked fields and keywords must be given; the rest may be left to the defaults in
 * sampleServices. service_images and tag are taken out because they are built from pictures and
 * keywords. The category is a plain string, so a misspelt one still compiles.
 */
type Offer = Pick<Service, 'username' | 'name' | 'category' | 'description'> &
  Partial<Omit<Service, 'service_images' | 'tag'>> & { pictures?: string[]; keywords: string };

/**
 * Keywords are split at the comma without trimming, so a blank after a comma would become part of
 * the tag.
 */
const offers: Offer[] = [
  {
    username: 'many',
    name: 'Paip Pantas Plumbing',
    category: 'Plumbing',
    cover: '/media/defects/basin-leak.jpg',
    pictures: ['defects/floor-trap', 'defects/pool-tile'],
    keywords: 'Leak,Pipe,Water heater',
    description: '<p>Leaks, blocked pipes and water heaters. <b>There within two hours</b>, also at night.</p>',
    document: '/media/documents/sample.pdf',
  },
  {
    username: 'single',
    name: 'Kilat Wiring & Lights',
    category: 'Electrical',
    cover: '/media/defects/socket-fixed.jpg',
    pictures: ['defects/downlight'],
    keywords: 'Socket,Downlight,Fan',
    description: 'Sockets, ceiling fans and downlights.\nLicensed since 2009.',
  },
  {
    username: 'joint',
    name: 'Green Thumb Balcony Gardens',
    category: 'Gardening',
    cover: '/media/promotions/plants.jpg',
    keywords: 'Plants,Balcony',
    description: 'I plan, plant and water balcony gardens, and look after yours while you travel.',
  },
  {
    username: 'many',
    name: 'Sparkle Home Cleaning',
    category: 'Cleaning',
    cover: '/media/banners/living.jpg',
    keywords: 'Housekeeping,Move-in,Leak stains',
    description: 'Weekly cleaning and move-in cleaning for new homes.',
  },
  {
    username: 'owner',
    name: 'Warna Rumah Painting',
    category: 'Painting',
    cover: '/media/promotions/interior.jpg',
    pictures: ['notices/workshop', 'defects/wall-fixed'],
    keywords: 'Interior,Colour',
    description: '<p>Rooms in a day. <i>Free colour advice.</i></p>',
    document: '/media/documents/sample.pdf',
    created_at: `${day(-40)} 10:20:00`,
  },
  {
    username: 'owner',
    name: 'Curtains made to measure',
    category: 'Others',
    keywords: 'Curtain',
    description: 'I sew curtains for every window.',
    status: 'Rejected',
    remark: 'Please add a picture of your work.',
    created_at: `${day(-3)} 16:05:00`,
  },
];

/**
 * The order of the fields matters. Defaults stand before the spread so that an offer can override
 * them, as the curtains do with status and remark, while images and tags come after it. A category
 * name that isn't found gets id 9. Image ids leave ten numbers to each offer: the second picture
 * of the first offer is 8001. Without a date of its own, an offer is 10 days old plus its index,
 * so the third one is 12 days old.
 */
export const sampleServices = (): Service[] =>
  offers.map(({ pictures = [], keywords, ...offer }, index) => ({
    id: 801 + index,
    category_id: serviceCategories.find(({ name }) => name === offer.category)?.id ?? 9,
    cover: '',
    mobile_no: `010-555 4${index}2${index}`,
    email: `${offer.username}.lumo@example.com`,
    document: '',
    status: 'Approved',
    is_active: 'Active',
    remark: '',
    created_at: `${day(-10 - index)} 09:30:00`,
    ...offer,
    service_images: pictures.map((picture, place) => ({ id: 8000 + index * 10 + place, cover: `/media/${picture}.jpg` })),
    tag: keywords.split(',').map((name) => ({ name })),
  }));
