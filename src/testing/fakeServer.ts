import { Global } from '@/core/Global';
import { settings } from '@/core/settings';

export interface Sent {
  /** The endpoint's path, or the whole address where it isn't one. */
  path: string;
  token: string | null;
  /** What was under `data`; a form is a record of its parts. */
  data: Record<string, unknown>;
}

/** A reply, a failure of the line, or what makes one of them of the request. */
type Answer = object | string | Error | ((sent: Sent) => unknown);

/**
 * Stands in for the server and for the file of the speed test: it answers by path, and refuses what
 * it has no answer for.
 */
export class FakeServer {
  readonly sent: Sent[] = [];
  private answers = new Map<string, Answer>([[settings.speedTestFile, 'x']]);

  constructor() {
    Global.INTERNET = true;
    globalThis.fetch = this.fetch as typeof fetch;
  }

  answer(path: string, answer: Answer): this {
    this.answers.set(path, answer);
    return this;
  }

  /** The requests that reached one endpoint. */
  to(path: string): Sent[] {
    return this.sent.filter((each) => each.path === path);
  }

  private fetch = async (address: string, { body }: RequestInit = {}): Promise<Response> => {
    const url = new URL(address);
    const whole = url.origin + url.pathname;
    const sent: Sent = {
      path: whole.startsWith(Global.LINK) ? whole.slice(Global.LINK.length) : whole,
      token: url.searchParams.get('token'),
      data: typeof body === 'string' ? (JSON.parse(body) as { data: Sent['data'] }).data : parts(body),
    };
    this.sent.push(sent);
    const answer = this.answers.get(sent.path) ?? { AppData: { status: 'failed', message: 'Not expected' } };
    const reply = typeof answer === 'function' ? await (answer as (sent: Sent) => unknown)(sent) : answer;
    if (reply instanceof Error) throw reply;
    return new Response(typeof reply === 'string' ? reply : JSON.stringify(reply));
  };
}

const parts = (body: unknown): Sent['data'] => (body instanceof FormData ? Object.fromEntries(body.entries()) : {});

/** A successful reply. */
export const success = (Data?: unknown, appData?: object) => ({ AppData: { status: 'success', ...appData }, Data });
/** A refusal. */
export const refusal = (message?: string) => ({ AppData: { status: 'failed', message } });
