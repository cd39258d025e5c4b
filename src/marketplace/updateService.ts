import { Global } from '@/core/Global';
import { asList } from '@/core/records';
import type { Screen } from '@/core/Screen';
import type { Outcome } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import type { Fields } from '@/core/server/request';
import type { ServiceListing } from './records';
import { withoutTags } from './serviceDescription';
import { textsOf, filesOf, type ServiceFields } from './serviceFields';

/** What is sent of a service that the server has. A description that nobody changed keeps its markup. */
export function changesOf(form: ServiceFields, service: ServiceListing): Fields {
  const { description } = service;
  const kept = new Set(form.images.map((picture) => ('id' in picture ? String(picture.id) : '')));
  const removed = asList(service.service_images).filter(({ id }) => !kept.has(String(id)));
  return {
    ...textsOf(form),
    service_id: service.id,
    description: description && form.strDescription === withoutTags(description) ? description : form.strDescription,
    deleted_service_image_id: removed.map(({ id }) => id),
    ...filesOf(form),
  };
}

/** Has a service that the server has become what the form shows. It loses the pictures that aren't in the form. */
export const requestUpdate = (
  screen: Pick<Screen, 'call'>,
  form: ServiceFields,
  service: ServiceListing,
  active: boolean,
): Promise<Outcome<unknown>> =>
  screen.call({
    path: Global.EDIT_SERVIES,
    os: 'IMEI',
    form: 'multipart',
    fields: { ...changesOf(form, service), is_active: active ? 1 : 0 },
    policy: policies.measured,
    rules: { empty: 'refusal' },
    overlay: 'show',
  });

/** What the user has to know of a cover or document that was taken off the form: the server can only replace it. */
export function stayingNote({ cover, document }: ServiceFields, service: ServiceListing): string {
  const staying = [...(service.cover && !cover ? ['cover image'] : []), ...(service.document && !document ? ['document'] : [])];
  return staying.length ? `Your present ${staying.join(' and ')} will stay until a new one takes its place.` : '';
}
