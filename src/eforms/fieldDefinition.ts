import { asText, toLowerCase, trimText } from '@/core/helpers/text';
import type { FilePart } from '@/platform/http';
import type { EformField } from './records';

/** What the definition of a field says. */

/** Whether the resident fills it in. All other fields are the management's. */
export const isResidents = ({ rules }: EformField): boolean => toLowerCase(trimText(rules)) === 'non_official';

export const isRequired = ({ required }: EformField): boolean => toLowerCase(required) === 'yes';

/** The choices exactly as they were written, blanks included. */
export const fieldChoices = ({ choices }: EformField): string[] => asText(choices).split('\r\n').filter(Boolean);

/** The name under which the picture of a question is sent, without its ending: "upload_your_ic_front". */
export const convertToFileName = (question: string): string =>
  asText(question)
    .replace(/[^A-Za-z0-9]+/g, '_')
    .replace(/_+$/, '')
    .toLowerCase();

/** Without an address there is no picture yet, or none any more. */
export type Picture = Partial<FilePart>;

export type Answer = string | string[] | Picture;
