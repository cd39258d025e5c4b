import { Global } from '@/core/Global';
import { asText } from '@/core/helpers/text';
import { asList, cameSince, idsOf, sameId, type Id } from '@/core/records';
import { getDeviceInfo, type Fields } from '@/core/server/request';
import type { FilePart } from '@/platform/http';
import { fileName } from '@/platform/fileNames';
import type { ServiceCategory, ServiceListing } from './records';
import { withoutTags } from './serviceDescription';

/** What the form of a service holds, new or not, and what is sent of it. */

/** A picture or a document that the server has. New ones are the files themselves. */
interface StoredFile {
  uri: string;
  name: string;
  /** Of a further picture, as soon as it is known. */
  id?: Id;
}
export type FormFile = FilePart | StoredFile;

export interface ServiceFields {
  /** The id of the category: missing before any choice, the empty text when none is chosen. */
  selectedService?: Id;
  /** What kind of service it is when no category fits. */
  strOther: string;
  strTitle: string;
  strDescription: string;
  /** With commas between them. */
  strKeywords: string;
  strContactNumber: string;
  strEmail: string;
  cover?: FormFile;
  images: FormFile[];
  document?: FormFile;
}

export const emptyForm: ServiceFields = {
  strOther: '',
  strTitle: '',
  strDescription: '',
  strKeywords: '',
  strContactNumber: '',
  strEmail: '',
  images: [],
};

export const isNew = (file: FormFile): file is FilePart => 'type' in file;
const stored = (uri: string | undefined, id?: Id) => (uri ? { uri, id, name: fileName(asText(uri)) } : undefined);

export function formOf({ service_images, ...service }: ServiceListing): ServiceFields {
  return {
    selectedService: service.category_id ?? undefined,
    strOther: asText(service.category),
    strTitle: asText(service.name),
    strDescription: withoutTags(service.description ?? ''),
    strKeywords: asList(service.tag)
      .map(({ name }) => name)
      .join(','),
    strContactNumber: asText(service.mobile_no),
    strEmail: asText(service.email),
    cover: stored(service.cover),
    images: asList(service_images).flatMap(({ id, cover }) => stored(cover, id) ?? []),
    document: stored(service.document),
  };
}

/** The chosen category, if it is still offered. */
export const chosenCategory = ({ selectedService }: ServiceFields, categories: ServiceCategory[]): ServiceCategory | undefined =>
  categories.find(({ id }) => sameId(id, selectedService));

export const isComplete = (form: ServiceFields, categories: ServiceCategory[]): boolean =>
  !!chosenCategory(form, categories) && !!form.strTitle && !!form.strContactNumber;

export const textsOf = (form: ServiceFields) => ({
  client_id: Global.CLIENT_ID,
  category_id: form.selectedService ?? '',
  category_name: form.strOther,
  title: form.strTitle,
  contact: form.strContactNumber,
  email: form.strEmail,
  description: form.strDescription,
  keyword: form.strKeywords,
});

/** The phone that it comes from. The server reads that before the files. */
export const phone = () => ({ os: Global.IMEI, information: getDeviceInfo() });

/** The new files, each under its place in the form. */
export function filesOf({ cover, images, document }: ServiceFields): Fields {
  const newOnes = (files: (FormFile | undefined)[], name: string) =>
    Object.fromEntries(files.flatMap((file, place) => (file && isNew(file) ? [[place, { ...file, name }]] : [])));
  return {
    service_cover: newOnes([cover], 'services.jpg'),
    service_image: newOnes(images, 'services.jpg'),
    service_document: newOnes([document], 'services.pdf'),
  };
}

export const hasFiles = ({ cover, images, document }: ServiceFields): boolean => !!(cover || images.length || document);

/** The form once the server has taken the files that were sent: they don't go out again, and what was added since does. */
export function withTaken(form: ServiceFields, { cover, images, document }: ServiceFields): ServiceFields {
  const sent = new Set<FormFile | undefined>([cover, document, ...images]);
  const taken = <File extends FormFile | undefined>(file: File) =>
    file && isNew(file) && sent.has(file) ? { uri: file.uri, name: file.name } : file;
  return { ...form, cover: taken(form.cover), images: form.images.map(taken) as FormFile[], document: taken(form.document) };
}

/** Pictures that were taken get the ids that they have on the server, in their order. */
export function withIds(form: ServiceFields, before: ServiceListing, now: ServiceListing): ServiceFields {
  const service_images = cameSince(idsOf(before.service_images), asList(now.service_images));
  const came = formOf({ service_images }).images;
  const known = (picture: FormFile) => (isNew(picture) || picture.id !== undefined ? picture : (came.shift() ?? picture));
  return { ...form, images: form.images.map(known) };
}
