import { ERR, ERROR_CODE_C } from '@api/errors';
import { deepConvertObj, snakeCaseKeys } from '@shared/key-case';
import { type IncomingHttpHeaders, type IncomingMessage, ServerResponse } from 'node:http';
import { type Control } from './control';
import { refusalOf } from './refusal';
import { jsonOf } from './wire';

/** A request of the app, as a handler gets it. */
export interface HttpRequest<Body = unknown> {
  /** The values of the path's named parts, such as ":id". */
  params: Record<string, string>;
  query: URLSearchParams;
  /** The JSON value of the body, or its bytes if it isn't JSON. */
  body: Body;
  headers: IncomingHttpHeaders;
}

/**
 * Whether a path belongs to one of the services beside the main server. The main server wraps its answers in `code`,
 * `msg` and `data`. The services answer with the bare data, and write their keys in snake_case.
 */
const isService = (path: string) => /^\/(cloud-auth|chengfan-[a-z]+)\//.test(path);

interface Route<Handler> {
  method: string;
  path: string[];
  handler: Handler;
}

/** Finds the handler for a request, and sends its answer in the form that the app expects. */
export class Router<Handler> {
  private routes: Route<Handler>[];

  constructor(
    /** Handlers by "METHOD /path". A part like ":name" in the path matches any value. */
    routes: Record<string, Handler>,
    private control: Control,
    /** Runs a handler, which returns data or a `Response`. If it throws, the app gets the error's code and message. */
    private perform: (handler: Handler, request: HttpRequest<never>) => unknown,
  ) {
    const namedParts = ({ path }: Route<Handler>) => path.filter((part) => part.startsWith(':')).length;
    this.routes = Object.entries(routes)
      .map(([name, handler]): Route<Handler> => {
        const [method, path] = name.split(' ');
        return { method, path: path.split('/'), handler };
      })
      .sort((a, b) => namedParts(a) - namedParts(b));
  }

  /** Answers a request. Returns false if there is neither a route nor a test's rule for its address. */
  async answer(request: IncomingMessage, response: ServerResponse, url: URL): Promise<boolean> {
    const { method = 'GET', headers } = request;
    const name = `${method} ${url.pathname}`;
    const path = url.pathname.split('/');
    const route = this.routes.find((each) => each.method === method && matches(each.path, path));
    if (!route && !this.control.hasRuleFor(name)) return false;

    const service = isService(url.pathname);
    try {
      const sent = await readBody(request);
      const body = service ? deepConvertObj.deepConvertObjectKeysToCamelCase(sent) : sent;
      const rule = await this.control.arrived({ kind: 'http', name, body, headers });
      // A test's rule drops the answer, so the answer is written to a response without a connection.
      if (rule?.drop) response = new ServerResponse(request);
      if (rule?.status || rule?.body !== undefined) {
        sendJson(response, rule.status ?? 200, rule.body);
        return true;
      }
      if (rule?.error) throw new ERROR_CODE_C(rule.error.code, rule.error.msg);
      if (!route && rule?.reply === undefined) return false;

      const params = route ? paramsOf(route.path, path) : {};
      const data =
        rule?.reply ??
        (await this.perform(route!.handler, { params, query: url.searchParams, body: body as never, headers }));
      if (data instanceof Response) await sendResponse(response, data);
      else sendJson(response, 200, service ? snakeCaseKeys(data) : { code: 0, msg: '', data: data ?? null });
    } catch (error) {
      if (error instanceof BodyTooLarge) throw error;
      const { code, msg } = refusalOf(error, name);
      // The main server answers errors with status 200, too.
      if (service) sendJson(response, statusOf(code), { code, message: msg });
      else sendJson(response, 200, { code, msg, data: null });
    }
    return true;
  }
}

/**
 * The HTTP status for an error code. Codes from 400 on are HTTP statuses, but 501 is sent with 500: the app shows the
 * message of such an error in an alert.
 */
const statusOf = (code: number) => (code === 501 ? 500 : code >= 400 && code < 600 ? code : 200);

const matches = (pattern: string[], path: string[]) =>
  pattern.length === path.length && pattern.every((part, at) => part === path[at] || part.startsWith(':'));

function paramsOf(pattern: string[], path: string[]): Record<string, string> {
  const named = pattern.flatMap((part, at) => (part.startsWith(':') ? [[part.slice(1), path[at]]] : []));
  return Object.fromEntries(named.map(([name, value]) => [name, decodeURIComponent(value)]));
}

/** In bytes: enough for a form with the largest picture that can be uploaded. */
const largestBody = 11 * 1024 * 1024;

export class BodyTooLarge extends Error {}

/** The JSON value of a request, its bytes if it isn't JSON, or undefined if it has no body. */
export async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  let size = 0;
  // The connection stays open after a body that is too large, so that the app gets the error.
  for await (const chunk of request.iterator({ destroyOnReturn: false })) {
    size += chunk.length;
    if (size > largestBody) throw new BodyTooLarge();
    chunks.push(chunk);
  }
  const bytes = Buffer.concat(chunks);
  if (!bytes.length) return undefined;
  if (!request.headers['content-type']?.startsWith('application/json')) return bytes;
  try {
    return JSON.parse(bytes.toString());
  } catch {
    throw ERR.BAD_REQUEST();
  }
}

export function sendJson(response: ServerResponse, status: number, body: unknown): void {
  response.writeHead(status, { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-store' });
  response.end(jsonOf(body ?? null) ?? 'null');
}

async function sendResponse(response: ServerResponse, answer: Response): Promise<void> {
  response.writeHead(answer.status, Object.fromEntries(answer.headers));
  response.end(Buffer.from(await answer.arrayBuffer()));
}
