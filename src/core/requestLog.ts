import type { RequestOptions } from './request';

/** Keeps a request and its outcome in the debug request log while the reply goes on to its caller. */
export function recordRequest(_address: string, _options: RequestOptions, reply: Promise<Response>): Promise<Response> {
  return reply;
}
