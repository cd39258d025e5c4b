/*
 * Serves the notifications of a user's units, registrations for events, and progress albums.
 * Notifications and registrations are kept in the world, while announcements and albums come from
 * functions of the data module. A notification is stored with ids and joined with its unit,
 * project and issue at each request, so it shows the issue's present status. A registration is
 * found by phone when somebody registers, by uuid at check-in and by username for its details.
 */
import { randomUUID } from 'node:crypto';
import { holds, issueOf, projectOf } from './access';
import { isoTime } from './data/dates';
import { clientAnnouncements, progressAlbums, projectAnnouncements } from './data/notices';
import { Refusal, type Call, type Endpoints } from './frame';
import type { Notification, Registration, World } from './world';

/** The inbox, events with their registrations, and the albums of the construction progress. */

/** The notification as the app gets it: with what it is about. */
function notificationRecord(world: World, notification: Notification) {
  // Unit, issue and sender are taken out so that rest can be passed on as it is; the record below
  // adds them again in the app's shape.
  const { unit_id, issue_id, by, ...rest } = notification;
  const unit = world.unit(unit_id);
  // Without an issue id the notification concerns the unit alone, and the spread below adds no
  // issue keys.
  const issue = issue_id ? world.issue(issue_id) : undefined;
  return {
    ...rest,
    project_id: unit.project_id,
    project_name: world.project(unit.project_id).project_name,
    draw_plan_id: unit.id,
    draw_plan_name: unit.name,
    ...(issue && {
      issue_id,
      issue_reference_id: issue.reference,
      issue_status: { status_external: issue.status },
      issue_created_by: { name: world.user(issue.creator).name },
    }),
    ...(by && { push_by: { name: by } }),
  };
}

function eventOf({ brand, world }: Call, id: unknown) {
  // The brand's announcements come before those of the projects, so they win if two events share
  // an id.
  const events = [...clientAnnouncements(brand), ...world.projects.flatMap((each) => projectAnnouncements(each.project_name))];
  // An announcement of another category is not found here, even when its id matches.
  const event = events.find((each) => each.category === 'events' && String(each.id) === String(id));
  if (!event) throw new Refusal('Event not found.');
  return event;
}

/** The registration as the app gets it. */
const registrationRecord = ({ event_id: _event, username: _username, ...record }: Registration) => record;

/**
 * Serves as the refusal of a second registration and also as the message of detailEvent, where it
 * accompanies a success.
 */
const registered = 'You have previously registered for this event!';

export const notices: Endpoints = {
  open: {
    // A guest who was invited by a link sends the phone number alone: the server knows the event.
    '/owner/events/registerEvent': (call) => {
      const { event_id, name, email, phone, usertype } = call.fields;
      const { world, brand, user } = call;
      const invited = event_id === undefined;
      // The invited guest gets the brand's first announcement without the category check of
      // eventOf, so the data must keep an event at the front of that list.
      const event = invited ? clientAnnouncements(brand)[0]! : eventOf(call, event_id);
      // The phone number is needed from everybody, name and e-mail address just from those who
      // were not invited by a link.
      if (!phone || (!invited && !(name && email))) throw new Refusal('Please fill in all fields.');
      // An event and a phone number together identify a registration. When the pair is known, an
      // invited guest gets the existing registration back with the same uuid, while others are
      // refused.
      const known = world.registrations.find((each) => each.event_id === event.id && each.phone === phone);
      if (known && !invited) throw new Refusal(registered);
      // The path is open, so there may be no user. A registration stored without a username is not
      // found by detailEvent, which searches by it.
      const registration = known ?? {
        event_id: event.id,
        username: user?.username,
        uuid: randomUUID(),
        user_type: usertype === 'VIP' ? ('VIP' as const) : ('USER' as const),
        qr_code: '/media/events/code.png',
        name: name ?? 'Invited guest',
        email: email ?? '',
        phone,
        claimed_at: '0000-00-00 00:00:00',
      };
      // A known registration is in the list already; another push would double it.
      if (!known) world.registrations.push(registration);
      return { data: [registrationRecord(registration)] };
    },

    '/owner/events/checkInEvent': ({ fields, world }) => {
      const registration = world.registrations.find(({ uuid }) => uuid === fields.uuid);
      if (!registration) throw new Refusal('Partcipant is not found.');
      return { uuid: registration.uuid, checked_in_at: isoTime(new Date()) };
    },
  },

  session: {
    '/owner/notification': (call) =>
      call.world.notifications
        .filter(({ unit_id }) => holds(call, call.world.unit(unit_id)))
        .map((notification) => notificationRecord(call.world, notification)),

    // Marks what the inbox opened as read.
    '/owner/notification/view': (call) => {
      const { id } = issueOf(call, call.fields.issue_id);
      // Changes the stored notifications themselves: if three are about this issue, all three
      // become read.
      call.world.notifications.filter(({ issue_id }) => issue_id === id).forEach((each) => (each.read_status = 1));
      return {};
    },
    '/owner/notification/viewOthers': ({ fields, world }) => {
      const notification = world.notifications.find(({ id }) => String(id) === String(fields.notification_id));
      if (notification) notification.read_status = 1;
      return {};
    },

    '/owner/events/detailEvent': ({ fields, user, world }) => {
      const registration = world.registrations.find(
        ({ event_id, username }) => String(event_id) === String(fields.event_id) && username === user.username,
      );
      if (!registration) throw new Refusal('Partcipant is not found.');
      return { message: registered, data: registrationRecord(registration) };
    },

    '/owner/projectProgress/albumList': (call) => {
      const { id } = projectOf(call, call.fields.project_id);
      const albums = progressAlbums(id);
      // The list carries one picture and a count for each album; the pictures themselves come from
      // albumImageList. An album without pictures has an empty thumbnail and a count of 0.
      return {
        albums: albums.map(({ id: album, name, images }) => ({
          id: album,
          name,
          thumbnails: images[0]?.cover ?? '',
          images_count: images.length,
        })),
      };
    },

    '/owner/projectProgress/albumImageList': (call) => {
      const { id } = projectOf(call, call.fields.project_id);
      // The search covers the albums of the project that projectOf gave, not those of other
      // projects.
      const album = progressAlbums(id).find((each) => String(each.id) === String(call.fields.album_id));
      if (!album) throw new Refusal('Album not found.');
      return { album_images: album.images };
    },
  },
};
