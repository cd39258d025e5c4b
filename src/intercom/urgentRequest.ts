import type { ServerCall } from '@/core/server/call';
import { policies } from '@/core/server/policies';
import { getDeviceInfo, type Fields } from '@/core/server/request';

/** How calls and alarms ask the server. Session ids and tokens stay out of the error log. */
export const urgentRequest = (path: string, fields: Fields) =>
  ({
    path,
    fields,
    os: false,
    policy: policies.urgent,
    report: { information: getDeviceInfo() },
  }) satisfies ServerCall;
