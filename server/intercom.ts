import type { Endpoints } from './frame';

/** Intercom calls between a unit and the management. */
export const intercom: Endpoints = {
  session: {
    '/intercom/rejectCall': ({ fields }) => ({ session_id: fields.session_id as string, status: 'rejected' }),
  },
};
