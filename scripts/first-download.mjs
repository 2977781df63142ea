import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { brotliCompressSync, constants } from 'node:zlib';

/**
 * The budget in kB for the files that the browser loads until the login page appears. `npm run bench` also counts the
 * first pictures and the headers, and allows 2.8 times the size of an empty Ionic page.
 *
 * When you change the budget, also run `npm run build -- --note-sizes`. Later warnings then name the files that grew
 * since that build.
 */
export const budget = 214;

/** The size of each source when `budget` was set, in bytes before compression. A package counts as one source. */
const notedSizes = fileURLToPath(new URL('first-download.json', import.meta.url));

/**
 * The sources that a first visit loads besides the files in index.html. Their exports help to find them in the build.
 */
const firstScreen = {
  'login/login.page.ts': 'LoginPage',
  'tab-index/tab-index.page.ts': 'TabIndexPage',
  'models/models.service.ts': 'ModelsService',
};

/**
 * The files with code and styles that the browser loads until the login page appears, and the uncompressed size of each
 * source file in them. Deletes the build's statistics.
 */
export function filesUpToLogin(folder) {
  const statistics = join(folder, 'stats.json');
  const { outputs } = JSON.parse(readFileSync(statistics, 'utf8'));
  rmSync(statistics);

  const files = new Set(['index.html']);
  const add = (file) => {
    if (files.has(file)) return;
    files.add(file);
    for (const { kind, path } of outputs[file]?.imports ?? []) if (kind === 'import-statement') add(path);
  };
  const built = Object.keys(outputs);
  built.filter((file) => /^(main|polyfills|styles)-/.test(file)).forEach(add);
  for (const [name, asked] of Object.entries(firstScreen)) {
    // The build may move a shared source into another file, and export it again from the original one. The browser
    // needs both files.
    const holders = built.filter((file) => {
      const { inputs, exports } = outputs[file];
      return exports?.includes(asked) || Object.keys(inputs).some((input) => input.endsWith(name));
    });
    // Without this error, the download would look lighter after a page was renamed.
    if (!holders.length) throw new Error(`The build has no ${name}: correct the list in scripts/first-download.mjs.`);
    holders.forEach(add);
  }
  const sizes = {};
  for (const file of files) {
    for (const [input, { bytesInOutput }] of Object.entries(outputs[file]?.inputs ?? {})) {
      const source = input.replace(/^(node_modules\/(@[^/]+\/)?[^/]+).*/, '$1');
      sizes[source] = (sizes[source] ?? 0) + bytesInOutput;
    }
  }
  return { files: [...files], sizes };
}

/**
 * Adds preload links, so the browser requests all files at once. The page's own scripts come first. Otherwise, the
 * largest file would wait for small ones, because browsers open few connections to a server.
 */
export function fetchTogether(folder, files) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  // In WebKit, if a preload fails, all later imports of the file fail too, even after a reload. A `fetch` of the file
  // makes imports work again, even if the `fetch` itself fails.
  const link = (file) => `<link rel="modulepreload" href="${file}" onerror="fetch(this.href).catch(e=>e)">`;
  const own = [...html.matchAll(/<script src="([^"]+)" type="module"/g)].map(([, file]) => link(file)).reverse();
  const others = files.filter((file) => file.endsWith('.js') && !html.includes(file)).map(link);
  // The build copies a part of the stylesheet into the page. Nothing needs the copy: the splash screen has its own
  // styles, and the app waits for the stylesheet.
  const lean = html.replace(/<style>.*<\/style>(?=<link rel="stylesheet")/, '');
  const together = lean.replace('</title>', `</title>${own.join('')}`).replace('</head>', `${others.join('')}</head>`);
  writeFileSync(page, together);
}

/** The files' total size in kB, compressed as the local server compresses them. */
export function weigh(folder, files) {
  const params = { [constants.BROTLI_PARAM_QUALITY]: 6 };
  const sizes = files.map((file) => brotliCompressSync(readFileSync(join(folder, file)), { params }).length);
  return Math.round(sizes.reduce((sum, size) => sum + size) / 1024);
}

export function describeExcess({ weight, sizes }) {
  if (weight <= budget) return undefined;
  const noted = JSON.parse(readFileSync(notedSizes, 'utf8'));
  const missing = Object.keys(noted).filter((source) => !(source in sizes));
  const notedSizeOf = (source, size) => {
    if (source in noted) return noted[source];
    // A new file about as large as a missing one is probably that file under a new name.
    const at = missing.findIndex((each) => Math.abs(noted[each] - size) < size / 20);
    return at < 0 ? 0 : noted[missing.splice(at, 1)[0]];
  };
  const grown = Object.entries(sizes)
    .map(([source, size]) => ({ source, growth: size - notedSizeOf(source, size) }))
    .filter(({ growth }) => growth >= 100)
    .sort((one, other) => other.growth - one.growth)
    .slice(0, 10)
    .map(({ source, growth }) => `  ${`+${(growth / 1024).toFixed(1)}`.padStart(7)} kB  ${source}`);
  return `The first download is too heavy: ${weight} kB, and its budget is ${budget} kB.
These files grew most since the budget was set (sizes before compression):
${grown.join('\n')}
Load what the login page doesn't need with the page that needs it. To raise the budget, see scripts/first-download.mjs.`;
}

/** Stores this build's sizes, for comparison with later builds. */
export function noteSizes({ sizes }) {
  const sorted = Object.fromEntries(Object.entries(sizes).sort(([one], [other]) => (one < other ? -1 : 1)));
  writeFileSync(notedSizes, `${JSON.stringify(sorted, null, 2)}\n`);
}
