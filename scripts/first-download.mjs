import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

/**
 * In kB: 2.7 times an empty page of the screen kit, which `npm run bench` builds and weighs, less 10 for the first
 * pictures and the headers, which are not counted here.
 */
export const budget = 209;

/** What a visitor needs beside the files that index.html names, with what is asked of each. */
const firstScreen = {
  'login/login.page.ts': 'LoginPage',
  'tab-index/tab-index.page.ts': 'TabIndexPage',
  'models/models.service.ts': 'ModelsService',
};

/** The files with code and styles up to the login page. Uses up the build's statistics. */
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
    // What others use too stands in a file of its own, behind the one that is asked for it.
    const holders = built.filter((file) => {
      const { inputs, exports } = outputs[file];
      return exports?.includes(asked) || Object.keys(inputs).some((input) => input.endsWith(name));
    });
    // Or a renamed page would make the download look lighter.
    if (!holders.length) throw new Error(`The build has no ${name}: correct the list in scripts/first-download.mjs.`);
    holders.forEach(add);
  }
  return [...files];
}

/**
 * Has the browser fetch all files at once, and not each when the one before has asked for it. The page's own scripts
 * come first: a browser opens few connections to a server, and the largest file would wait for all the small ones.
 */
export function fetchTogether(folder, files) {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  // Where such a link has failed, WebKit fails all that need its file, also in the page loaded anew, until it is asked
  // for in another way. To ask is enough, even in vain.
  const link = (file) => `<link rel="modulepreload" href="${file}" onerror="fetch(this.href).catch(e=>e)">`;
  const own = [...html.matchAll(/<script src="([^"]+)" type="module"/g)].map(([, file]) => link(file)).reverse();
  const others = files.filter((file) => file.endsWith('.js') && !html.includes(file)).map(link);
  // The opening picture has styles of its own, and the app waits for its stylesheet: the build's copy of it is in vain.
  const lean = html.replace(/<style>.*<\/style>(?=<link rel="stylesheet")/, '');
  // What is there for readers, as indents and lines with a comment, stays behind.
  const short = lean.replace(/^\s*(\/\/.*\n|\/\*.*\*\/\n)?/gm, '');
  const together = short.replace('</title>', `</title>${own.join('')}`).replace('</head>', `${others.join('')}</head>`);
  writeFileSync(page, together);
}

/** The kB of these files, packed as the local server packs them. */
export function weigh(folder, files) {
  const params = { [constants.BROTLI_PARAM_QUALITY]: 6 };
  const sizes = files.map((file) => brotliCompressSync(readFileSync(join(folder, file)), { params }).length);
  return Math.round(sizes.reduce((sum, size) => sum + size) / 1024);
}
