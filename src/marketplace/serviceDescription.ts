import { asText } from '@/core/helpers/text';

const tags = /<\/?[a-z][^<>]*>/gi;

/** A description without its markup, to be changed in a form. "open < 5 pm, > 9 am" is none. */
export const withoutTags = (description: string): string => asText(description).replace(tags, '');

/** A description as it is shown: what was typed without markup keeps its lines and signs. */
export const asHtml = (description: string): string =>
  withoutTags(description) === asText(description)
    ? asText(description).replace(/</g, '&lt;').replace(/\n/g, '<br>')
    : description;
