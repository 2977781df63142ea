/*
 * Serves the files of one folder over HTTP, with revalidation by ETag and with compression. A
 * request's path is mapped to a file inside the folder, `load` takes the file from a cache that
 * lives as long as the returned function, and the answer is a 304 or the plain or packed bytes. As
 * long as the result is false, nothing has been written to the response, so the caller can still
 * answer it.
 */
import { createHash } from 'node:crypto';
import { readFile, stat } from 'node:fs/promises';
import { type IncomingMessage, type ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

/** These file names contain a hash of the content, so browsers may keep the files in their cache. */
const hashedName = /(^|\/)(chunk|main|polyfills|styles)-[\w-]{8}\.(js|css)$/;
const compressible = /^(text\/|application\/json|image\/svg)/;

interface CachedFile {
  modified: number;
  etag: string;
  plain: Buffer;
  /**
   * Holds promises rather than bytes, so requests that arrive while a file is being packed share
   * one compression.
   */
  packed: Partial<Record<'br' | 'gzip', Promise<Buffer>>>;
}

const pack = {
  br: (data: Buffer) => promisify(brotliCompress)(data, { params: { [constants.BROTLI_PARAM_QUALITY]: 6 } }),
  gzip: (data: Buffer) => promisify(gzip)(data),
};

/** The returned function gives false if there is no such file. */
export function staticFiles(folder: string) {
  const cache = new Map<string, CachedFile>();

  async function load(file: string): Promise<CachedFile | undefined> {
    const info = await stat(file).catch(() => undefined);
    if (!info?.isFile()) return undefined;
    let entry = cache.get(file);
    // Also true for a file that isn't cached yet. A new modification time replaces the whole
    // entry, so the packed copies never outlive the content they were made from.
    if (entry?.modified !== info.mtimeMs) {
      const plain = await readFile(file);
      const etag = `"${createHash('sha256').update(plain).digest('base64url').slice(0, 16)}"`;
      entry = { modified: info.mtimeMs, etag, plain, packed: {} };
      cache.set(file, entry);
    }
    return entry;
  }

  return async (request: IncomingMessage, response: ServerResponse, path: string): Promise<boolean> => {
    if (path.includes('\0')) return false;
    const file = join(folder, normalize(path.endsWith('/') ? `${path}index.html` : path));
    // The separator matters: with the folder "/srv/app", the path "../app2/a.js" becomes
    // "/srv/app2/a.js", which does start with "/srv/app". The folder must be given normalized and
    // without a separator at its end, or every file is refused.
    if (!file.startsWith(folder + sep)) return false;
    const entry = await load(file);
    if (!entry) return false;

    const type = types[extname(file).toLowerCase()] ?? 'application/octet-stream';
    response.setHeader('Content-Type', type);
    response.setHeader('ETag', entry.etag);
    response.setHeader('Cache-Control', hashedName.test(file) ? 'public, max-age=31536000, immutable' : 'no-cache');
    if (request.headers['if-none-match'] === entry.etag) {
      response.writeHead(304).end();
      return true;
    }

    let body = entry.plain;
    if (compressible.test(type)) {
      // Set even if the plain bytes are sent, so that a shared cache keeps the variants apart.
      response.setHeader('Vary', 'Accept-Encoding');
      const accepted = String(request.headers['accept-encoding'] ?? '');
      const encoding = accepted.includes('br') ? 'br' : accepted.includes('gzip') ? 'gzip' : undefined;
      if (encoding) {
        body = await (entry.packed[encoding] ??= pack[encoding](entry.plain));
        response.setHeader('Content-Encoding', encoding);
      }
    }
    response.setHeader('Content-Length', body.length);
    // HEAD gets the same headers as GET, including the length of the body that it leaves out.
    response.writeHead(200).end(request.method === 'HEAD' ? undefined : body);
    return true;
  };
}
