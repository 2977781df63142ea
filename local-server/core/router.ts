import { ERR, ERROR_CODE_C } from '@api/errors';
import { deepConvertObj, snakeCaseKeys } from '@shared/key-case';
import { type IncomingHttpHeaders, type IncomingMessage, ServerResponse } from 'node:http';
import { type Control } from './control';
import { refusalOf } from './refusal';
import { jsonOf } from './wire';

export interface HttpRequest<Body = unknown> {
  /** The values of the path's named parts, such as ":id". */
  params: Record<string, string>;
  query: URLSearchParams;
  /** The JSON value, or the bytes if the body isn't JSON. */
  body: Body;
  headers: IncomingHttpHeaders;
}

/** Apart from the main server, the app uses services that reply with only the data, with keys in snake_case. */
const isService = (path: string) => /^\/(cloud-auth|chengfan-[a-z]+)\//.test(path);

interface Route<Handler> {
  method: string;
  path: string[];
  handler: Handler;
}

export class Router<Handler> {
  private routes: Route<Handler>[];

  constructor(
    /** By "METHOD /path". A part like ":id" in the path matches any value. */
    routes: Record<string, Handler>,
    private control: Control,
    /** Runs a handler and returns its data or its `Response`. */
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

  /** Returns false if neither a route nor a test's rule answers the request. */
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
      // The test wants the answer to get lost, so write it to a response without a connection.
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
      // The main server sends even errors with status 200.
      if (service) sendJson(response, statusOf(code), { code, message: msg });
      else sendJson(response, 200, { code, msg, data: null });
    }
    return true;
  }
}

/**
 * Error codes from 400 to 599 are HTTP statuses. But 501 is sent with status 500, because the app then shows the user
 * the error's message.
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

/** The JSON value, the bytes of other content, or undefined without a body. */
export async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  let size = 0;
  // Keeps the connection open if the body is too large, so the app gets the error.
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
