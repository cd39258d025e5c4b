import { Global } from '@/core/Global';
import { sameWords } from '@/core/helpers/text';
import { asList, cameSince, idsOf, sameId, type Id } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { Outcome, ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import type { Fields } from '@/core/server/request';
import type { ServiceListing } from './records';
import { withoutTags } from './serviceDescription';
import { filesOf, formOf, isNew, phone, textsOf, type ServiceFields } from './serviceFields';

/** The pictures of a form that the server has under an id. */
const storedIn = ({ images }: ServiceFields): Id[] => images.flatMap((picture) => (isNew(picture) ? [] : (picture.id ?? [])));

/**
 * What is sent of a service that the server has, in the order in which it reads the parts. A description that nobody
 * changed keeps its markup.
 */
export function changesOf(form: ServiceFields, service: ServiceListing, service_id: Id, active: boolean): Fields {
  const { client_id, description, keyword, ...texts } = textsOf(form);
  const kept = storedIn(form);
  return {
    client_id,
    service_id,
    ...texts,
    is_active: active ? 1 : 0,
    description: (description === withoutTags(service.description ?? '') && service.description) || description,
    keyword,
    // Only what the form has shown can have been removed there.
    deleted_service_image_id: storedIn(formOf(service)).filter((id) => !kept.some((each) => sameId(each, id))),
    ...phone(),
    ...filesOf(form),
  };
}

/** Has a service that the server has become what the form shows. It loses the pictures that aren't in the form. */
export const requestUpdate = (
  screen: Pick<Screen, 'call'>,
  fields: Fields,
  overlay?: ServerCall['overlay'],
): Promise<Outcome<unknown>> =>
  screen.call({
    path: Global.EDIT_SERVIES,
    os: false,
    information: false,
    form: 'multipart',
    fields,
    policy: policies.measured,
    rules: { empty: 'refusal' },
    overlay,
  });

/** Whether the server has a form as it was sent, new pictures included. `known` are those that it had before. */
export function isStored(sent: ServiceFields, known: Id[], { service_images, ...service }: ServiceListing): boolean {
  const now = asList(service_images);
  const texts = ({ strTitle, strDescription, strContactNumber, strEmail }: ServiceFields) => [
    strTitle,
    strDescription,
    strContactNumber,
    strEmail,
  ];
  const stays = storedIn(sent);
  return (
    sameWords(texts(sent), texts(formOf(service))) &&
    stays.every((id) => idsOf(now).some((each) => sameId(each, id))) &&
    cameSince(known, now).length === sent.images.length - stays.length
  );
}

/** What the user has to know of a cover or document that was taken off the form: the server can only replace it. */
export function stayingNote({ cover, document }: ServiceFields, service: ServiceListing): string {
  const staying = [...(service.cover && !cover ? ['cover image'] : []), ...(service.document && !document ? ['document'] : [])];
  return staying.length ? `Your present ${staying.join(' and ')} will stay until a new one takes its place.` : '';
}
