import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { brotliCompressSync, constants } from 'node:zlib';

/** In kB: 2.7 times an empty page of the screen kit, which `npm run bench` builds and weighs. */
export const budget = 218;

/** What a visitor needs beside the files that index.html names. */
const firstScreen = ['login/login.page.ts', 'tab-index/tab-index.page.ts', 'models/models.service.ts'];

/** The kB of code and styles up to the login page, packed as the local server packs them. Uses up the build's statistics. */
export function weighFirstDownload(folder) {
  const statistics = join(folder, 'stats.json');
  const { outputs } = JSON.parse(readFileSync(statistics, 'utf8'));
  rmSync(statistics);

  const files = new Set(['index.html']);
  const add = (file) => {
    if (files.has(file)) return;
    files.add(file);
    for (const { kind, path } of outputs[file]?.imports ?? []) if (kind === 'import-statement') add(path);
  };
  for (const [file, { inputs }] of Object.entries(outputs)) {
    const isNeeded = Object.keys(inputs).some((input) => firstScreen.some((name) => input.endsWith(name)));
    if (isNeeded || /^(main|polyfills|styles)-/.test(file)) add(file);
  }
  const params = { [constants.BROTLI_PARAM_QUALITY]: 6 };
  const sizes = [...files].map((file) => brotliCompressSync(readFileSync(join(folder, file)), { params }).length);
  return Math.round(sizes.reduce((sum, size) => sum + size) / 1024);
}
