/*
 * Stands in for the map services that the app loads: scripts bundled from the `maps` folder,
 * marker pictures, place search and the conversion of coordinates.
 */
import { ERR } from '@api/errors';
import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { open, type Routes } from '../access/operations';
import { convert } from '../maps/coordinates';
import { placesAround, searchPlaces } from '../maps/places';

const folder = join(import.meta.dirname, '../maps');

/**
 * A missing coordinate becomes 0, because `Number(null)` is 0.
 */
const spotOf = (query: URLSearchParams) => ({ lat: Number(query.get('lat')), lng: Number(query.get('lng')) });

async function bundle(entry: string): Promise<string> {
  // Imported here because tests that run the app beside the server can't load `esbuild`.
  const { build } = await import('esbuild');
  // With `write: false` the bundle stays in memory, and one entry point gives one output file.
  const { outputFiles } = await build({ entryPoints: [join(folder, entry)], bundle: true, minify: true, write: false });
  return outputFiles[0].text;
}

function script(entry: string) {
  // Keeps the promise, not the text, so requests that arrive during the first build share it.
  let text: Promise<string> | undefined;
  return open(
    async () => new Response(await (text ??= bundle(entry)), { headers: { 'Content-Type': 'text/javascript' } }),
  );
}

/**
 * Some addresses below end in ".png", but the content type tells the browser to read SVG.
 */
const picture = (file: string) =>
  open(async () => new Response(await readFile(join(folder, file)), { headers: { 'Content-Type': 'image/svg+xml' } }));

export default {
  'GET /maps/baidu-maps.js': script('baidu-maps.ts'),
  'GET /maps/marker.svg': picture('marker.svg'),
  'GET /maps/amap.js': script('amap/amap.ts'),
  'GET /maps/images/car.png': picture('amap/car.svg'),
  'GET /maps/theme/v1.3/markers/n/start.png': picture('amap/start.svg'),
  'GET /maps/theme/v1.3/markers/n/end.png': picture('amap/end.svg'),
  'GET /maps/search': open((_, { query }) => searchPlaces(query.get('keyword') ?? '', spotOf(query))),
  'GET /maps/around': open((_, { query }) => placesAround(spotOf(query))),
  'GET /maps/geoconv/v1/': open((_, { query }) => {
    const callback = query.get('callback') ?? '';
    // The name becomes code in the reply, so just letters, digits and underscores are allowed; an
    // empty name is refused too.
    if (!/^\w+$/.test(callback)) throw ERR.BAD_REQUEST();
    const call = `${callback}(${JSON.stringify(convert(query))})`;
    return new Response(call, { headers: { 'Content-Type': 'text/javascript' } });
  }),
} satisfies Routes;
