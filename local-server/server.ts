import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import { type AddressInfo } from 'node:net';
import { join, resolve } from 'node:path';
import { staticFiles } from './static-files';

export interface ServerOptions {
  /** 0 takes a free one. */
  port?: number;
  /** Folder of the built app. */
  dist?: string;
  /** Tells the app through its configuration to offer its workshop pages. */
  workshop?: boolean;
}

export interface LocalServer {
  url: string;
  port: number;
  close(): Promise<void>;
}

export async function startServer(options: ServerOptions = {}): Promise<LocalServer> {
  const dist = resolve(options.dist ?? join(import.meta.dirname, '../dist'));
  const files = staticFiles(dist);

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const path = decodeURIComponent(new URL(request.url ?? '/', 'http://localhost').pathname);
    if (path === '/config.json') return sendConfig(response);
    if (await files(request, response, path)) return;
    response.writeHead(404, { 'Content-Type': 'text/plain; charset=utf-8' }).end('Not found');
  }

  async function sendConfig(response: ServerResponse) {
    const text = await readFile(join(dist, 'config.json'), 'utf8').catch(() => '{}');
    const config = { ...JSON.parse(text), ...(options.workshop && { workshop: true }) };
    response.writeHead(200, { 'Content-Type': 'application/json; charset=utf-8', 'Cache-Control': 'no-cache' });
    response.end(JSON.stringify(config));
  }

  const http = createServer((request, response) => {
    answer(request, response).catch((error) => {
      console.error(`${request.method} ${request.url}:`, error);
      if (!response.headersSent) response.writeHead(500);
      response.end();
    });
  });
  await new Promise<void>((done, failed) => {
    http.once('error', failed);
    http.listen(options.port ?? 0, done);
  });
  const { port } = http.address() as AddressInfo;

  return {
    url: `http://localhost:${port}/`,
    port,
    close: () =>
      new Promise((done) => {
        http.close(() => done());
        http.closeAllConnections();
      }),
  };
}
