/*
 * Describes a finished build so that installed apps can update from it: it hashes the folder's
 * files and writes a release description and a manifest beside them. It must run after the last
 * change to the folder, because a file edited later no longer matches its hash.
 */
import { createHash } from 'node:crypto';
import { readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';
import { join, sep } from 'node:path';

/** Adds the files that tell installed apps whether this build is newer, and which files to download. */
export async function describeForPhones(folder) {
  // Loaded here because scripts import this module before the packages are installed.
  const { tsImport } = await import('tsx/esm/api');
  const { settings } = await tsImport('../src/settings.ts', import.meta.url);
  const { id, updates } = settings.phoneApp;

  // Leaves out the `chcp.` files of an earlier run, which this run overwrites.
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => statSync(join(folder, file)).isFile() && !file.startsWith('chcp.'))
    .sort();
  const manifest = files.map((file) => ({
    file: file.replaceAll(sep, '/'),
    hash: createHash('md5')
      .update(readFileSync(join(folder, file)))
      .digest('hex'),
  }));
  const release = {
    name: 'chengfan-v2',
    ios_identifier: id,
    android_identifier: id,
    update: 'start',
    content_url: updates,
    release: stamp(new Date()),
  };
  writeFileSync(join(folder, 'chcp.json'), JSON.stringify(release, null, 2));
  writeFileSync(join(folder, 'chcp.manifest'), JSON.stringify(manifest, null, 2));
}

/** Formats a date like 2024.03.09-08.05.00. */
function stamp(now) {
  const two = (number) => String(number).padStart(2, '0');
  // `getMonth` counts from 0: March gives 2, and so "03".
  const day = [now.getFullYear(), two(now.getMonth() + 1), two(now.getDate())];
  return `${day.join('.')}-${[now.getHours(), now.getMinutes(), now.getSeconds()].map(two).join('.')}`;
}
