/*
 * Serves the marketplace's lists and lets users offer services of their own. Homes, shops,
 * executives and categories come from the data module, while services live in world.services.
 * Creating and editing both read the form through entered, and serviceOf finds the service for
 * detail, edit and delete. A new service starts as Pending and Inactive, and the open list shows
 * it once it is both Approved and Active.
 */
import {
  featuredProperties,
  retailLocation,
  retailOutlets,
  salesExecutives,
  serviceCategories,
  type Service,
} from './data/marketplace';
import { Refusal, type Call, type Endpoints, type Upload } from './frame';

/** The second brand's marketplace: homes, shops, and the services that users offer. */

/** The service as the app gets it. */
const serviceRecord = (service: Service) => ({ ...service, username: undefined });

/** One of the user's own services. */
function serviceOf({ world, user, fields }: Call): Service {
  // Both ids are compared as text, so 7 and "7" match. A service of another user gets the same
  // refusal as an unknown id.
  const service = world.services.find(
    ({ id, username }) => String(id) === String(fields.service_id) && username === user.username,
  );
  if (!service) throw new Refusal('Service not found.');
  return service;
}

/** What a form says of a service, and the files that it brings. The members are numbered by their places. */
function entered({ fields, world }: Call) {
  // An absent field reads as an empty string, so the checks below treat absent and empty alike.
  const text = (name: string) => String((fields[name] as string | undefined) ?? '');
  // The files of a field come as an object such as { 0: a, 1: b }, which becomes the list [a, b];
  // an absent field gives an empty list.
  const filesOf = (name: string) => Object.values((fields[name] ?? {}) as Record<string, Upload>);
  const category = serviceCategories.find(({ id }) => String(id) === text('category_id'));
  if (!category) throw new Refusal('The category field is required.');
  if (!text('title') || !text('contact')) throw new Refusal('The title and contact fields are required.');
  // Without a file the variable is undefined and the spread below adds no key, so an edit keeps
  // the cover or document that is stored.
  const [cover] = filesOf('service_cover');
  const [document] = filesOf('service_document');
  if (document && document.type !== 'application/pdf') throw new Refusal('The document must be a PDF.');
  // Files are handed to world.keep from here on, after the last refusal, so a refused form leaves
  // none behind. Under the category Others a category_name replaces the name, unless it is empty.
  // The keywords "a, ,b" become the two tags a and b.
  return {
    details: {
      category_id: category.id,
      category: (category.name === 'Others' && text('category_name')) || category.name!,
      name: text('title'),
      mobile_no: text('contact'),
      email: text('email'),
      description: text('description'),
      tag: text('keyword')
        .split(',')
        .map((name) => ({ name: name.trim() }))
        .filter(({ name }) => name),
      ...(cover && { cover: world.keep(cover) }),
      ...(document && { document: world.keep(document) }),
    },
    pictures: filesOf('service_image').map((picture) => ({ id: world.newId(), cover: world.keep(picture) })),
  };
}

export const marketplace: Endpoints = {
  open: {
    '/marketing': ({ brand }) => (brand === 'lumo' ? featuredProperties : []),
    '/executive': ({ fields }) => salesExecutives(Number(fields.marketing_id)),
    '/retail': ({ brand }) => (brand === 'lumo' ? retailOutlets : []),
    '/retailLocation': () => [retailLocation],
    '/serviceCategory': () => serviceCategories,
    '/service': ({ world }) =>
      world.services.filter(({ status, is_active }) => status === 'Approved' && is_active === 'Active').map(serviceRecord),
  },

  session: {
    '/service/listing': ({ world, user }) =>
      world.services.filter(({ username }) => username === user.username).map(serviceRecord),

    '/service/createService': (call) => {
      const { world, user } = call;
      const { details, pictures } = entered(call);
      // The empty cover and document stand before the spread so that uploaded ones replace them.
      const service: Service = {
        id: world.newId(),
        username: user.username,
        cover: '',
        document: '',
        ...details,
        service_images: pictures,
        status: 'Pending',
        is_active: 'Inactive',
        remark: '',
        created_at: new Date().toISOString().slice(0, 19).replace('T', ' '),
      };
      world.services.push(service);
      return { id: service.id };
    },

    '/service/serviceDetail': (call) => ({ service: serviceRecord(serviceOf(call)) }),

    '/service/serviceEdit': (call) => {
      const service = serviceOf(call);
      const { details, pictures } = entered(call);
      const removed = Object.values((call.fields.deleted_service_image_id ?? {}) as Record<string, string>);
      // Must be worked out before Object.assign, after which both sides would be equal. Spreading
      // the details over the service keeps its key order, so unchanged values give the same JSON.
      // New and removed pictures are not part of the details and are counted separately.
      const changed = JSON.stringify({ ...service, ...details }) !== JSON.stringify(service) || pictures.length || removed.length;
      Object.assign(service, details, {
        service_images: [...service.service_images.filter(({ id }) => !removed.includes(String(id))), ...pictures],
      });
      // Switching a service on or off needs no new review.
      if (changed) service.status = 'Pending';
      // Either 1 or "1" switches the service on; another value, or none, switches it off.
      service.is_active = String(call.fields.is_active) === '1' ? 'Active' : 'Inactive';
      return {};
    },

    '/service/serviceDelete': (call) => {
      const { services } = call.world;
      // serviceOf throws before the splice when nothing matches, so indexOf cannot give -1, which
      // would remove the last service.
      services.splice(services.indexOf(serviceOf(call)), 1);
      return {};
    },
  },
};
