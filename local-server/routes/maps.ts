import { ERR } from '@api/errors';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { open, type Routes } from '../core/parts';
import { convert } from '../maps/coordinates';
import { placesAround, searchPlaces } from '../maps/places';

const folder = join(import.meta.dirname, '../maps');

const spotOf = (query: URLSearchParams) => ({ lat: Number(query.get('lat')), lng: Number(query.get('lng')) });

let script: Promise<string> | undefined;

async function bundle(): Promise<string> {
  // Loaded when needed: it refuses to load in the tests that run the app beside the server.
  const { build } = await import('esbuild');
  const { outputFiles } = await build({
    entryPoints: [join(folder, 'baidu-maps.ts')],
    bundle: true,
    minify: true,
    write: false,
  });
  return outputFiles[0].text;
}

/** The map service: its script, the places that the script asks for, and the conversion of coordinates. */
export default {
  'GET /maps/baidu-maps.js': open(
    async () => new Response(await (script ??= bundle()), { headers: { 'Content-Type': 'text/javascript' } }),
  ),
  'GET /maps/marker.svg': open(
    async () =>
      new Response(await readFile(join(folder, 'marker.svg')), { headers: { 'Content-Type': 'image/svg+xml' } }),
  ),
  'GET /maps/search': open((_, { query }) => searchPlaces(query.get('keyword') ?? '', spotOf(query))),
  'GET /maps/around': open((_, { query }) => placesAround(spotOf(query))),
  'GET /maps/geoconv/v1/': open((_, { query }) => {
    const callback = query.get('callback') ?? '';
    if (!/^\w+$/.test(callback)) throw ERR.BAD_REQUEST();
    const call = `${callback}(${JSON.stringify(convert(query))})`;
    return new Response(call, { headers: { 'Content-Type': 'text/javascript' } });
  }),
} satisfies Routes;
