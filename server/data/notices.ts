import type { Brand } from '../frame';
import { day } from './dates';

/** Announcements, events, banners and rewards. */

const tags = ['LUMO', 'ALV Owner'];

interface NoticeRecord {
  id: number;
  title: string;
  /** Its publisher. */
  name: string;
  category: 'news' | 'events';
  status: 'Active' | 'Inactive';
  /** The apps that show it. */
  type: string[];
  date: string;
  end_date: string;
  cover: string;
  description: string;
  for_member: 0 | 1;
  popup: '0' | '1';
  popup_button: string;
  time: string;
  event_date: string;
  event_end_date: string;
  event_time: string;
  venue: string;
  /** What whoever checks in gets; VIP guests get something else. */
  description_reward: string;
  vip_description_reward: string;
  vip_image_reward: string;
}

type Notice = Partial<NoticeRecord> & Pick<NoticeRecord, 'title' | 'date'>;

const complete = (publisher: string, first: number) => (notice: Notice, index: number) => ({
  id: first + index,
  name: publisher,
  category: 'news' as const,
  status: 'Active' as const,
  type: tags,
  end_date: day(60),
  cover: '',
  description: '',
  for_member: 0 as const,
  popup: '0' as const,
  popup_button: '',
  time: '',
  event_date: '',
  event_end_date: '',
  event_time: '',
  venue: '',
  description_reward: '',
  vip_description_reward: '',
  vip_image_reward: '/media/rewards/plant.jpg',
  ...notice,
});

/** The client's own announcements: What's New. */
export function clientAnnouncements(brand: Brand): NoticeRecord[] {
  const publisher = brand === 'lumo' ? 'Lumo Living' : 'TenVara Properties';
  return [
    {
      title: 'Weekend Farmers’ Market at the Green',
      category: 'events' as const,
      date: day(-1),
      cover: '/media/notices/market.jpg',
      description:
        '<p>Fresh fruit, honey, kuih and coffee from growers nearby. Bring your own bag and stay for the <b>live music at 10 am</b>.</p>',
      event_date: day(9),
      event_end_date: day(10),
      event_time: '8:00 AM',
      venue: 'Central Green',
      popup: '1' as const,
      popup_button: 'See the event',
    },
    {
      title: 'Art Week in the Lobby',
      category: 'events' as const,
      date: day(-2),
      cover: '/media/banners/living.jpg',
      description: '<p>Neighbours show what they paint, knit and build. Vote for your favourite at the <b>reception</b>.</p>',
      event_date: day(-1),
      event_end_date: day(3),
      event_time: '10:00 AM - 6:00 PM',
      venue: 'Main Lobby, Block A',
      // The second brand shows it by itself, the other within a sentence.
      description_reward: brand === 'lumo' ? '<p>Show it at the reception and enjoy a <b>free drink</b>.</p>' : 'free drink',
      vip_description_reward:
        brand === 'lumo' ? '<p>A <b>house plant</b> is waiting for you at the reception.</p>' : 'house plant',
    },
    {
      title: 'Five things to check when you get your keys',
      date: day(-3),
      cover: '/media/notices/keys.jpg',
      description:
        '<p>Water taps, sockets, windows, floor tiles and doors: our short list helps you find defects in your first week at home.</p>',
    },
    {
      title: 'Solar panels now power our common areas',
      date: day(-8),
      cover: '/media/notices/solar.jpg',
      description: '<p>Corridor lights and lifts run on sunshine from today. Expect lower service charges next year.</p>',
    },
    {
      title: 'Home Care Workshop for New Owners',
      category: 'events' as const,
      date: day(-12),
      cover: '/media/notices/workshop.jpg',
      description: '<p>Learn how to look after grout, sealant and air-conditioning. Light refreshments are served.</p>',
      event_date: day(16),
      event_end_date: day(16),
      event_time: '2:30 PM',
      venue: 'Multipurpose Hall, Level 6',
      for_member: 1 as const,
    },
    {
      title: 'Year-End Open House',
      category: 'events' as const,
      date: day(-70),
      description: '<p>Thank you for coming.</p>',
      event_date: day(-40),
      event_end_date: day(-40),
      event_time: '11:00 AM',
      venue: 'Sales Gallery',
    },
  ].map(complete(publisher, 301));
}

/** The notices of one development. */
export const projectAnnouncements = (project: string): NoticeRecord[] =>
  [
    {
      title: 'Lift maintenance in Block A',
      date: day(-1),
      description: '<p>Lift 2 rests on <b>Thursday from 9 am to 1 pm</b>. Lifts 1 and 3 run as usual.</p>',
      cover: '/media/notices/lift.jpg',
    },
    {
      title: 'Water tank cleaning',
      date: day(-6),
      description: '<p>Water pressure may be low between 10 am and 3 pm. Please store what you need.</p>',
    },
    {
      title: 'Residents’ Futsal Night',
      category: 'events' as const,
      date: day(-4),
      description: '<p>Friendly matches for all ages.</p>',
      event_date: day(5),
      event_end_date: day(5),
      event_time: '8:30 PM',
      venue: 'Sports Court, Level 6',
    },
  ].map(complete(`${project} Management`, 401));

const albums: { name: string; images: [path: string, caption: string][] }[] = [
  {
    name: 'Walls, pool and show unit',
    images: [
      ['progress/facade', 'Thirteen floors have their walls and windows'],
      ['banners/pool', 'The pool is filled for the first time'],
      ['banners/living', 'The show unit on level 2 is open'],
    ],
  },
  {
    name: 'Tower A reaches the roof',
    images: [
      ['progress/roof', 'The last floor of tower A'],
      ['progress/floors', 'Two floors each month'],
    ],
  },
  { name: 'Foundations', images: [['progress/foundations', 'Piles and ground slab']] },
];

/** How the building of a development goes on, the newest album first. */
export const progressAlbums = (project: number) =>
  albums.map(({ name, images }, index) => ({
    id: project * 10 + index,
    name,
    images: images.map(([path, caption]) => ({ cover: `/media/${path}.jpg`, caption })),
  }));

/** Pages of the carousel. */
export const banners = [
  { id: 1, photo: '/media/banners/lakeside.jpg', type: 'Image', page: '', link: '' },
  { id: 2, photo: '/media/banners/living.jpg', type: 'Image', page: 'Sign up', link: '' },
  { id: 3, photo: '/media/banners/pool.jpg', type: 'Web Link', page: '', link: 'https://example.com/' },
];
