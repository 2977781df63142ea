// Lists the pages that other pages already open but that are not built yet.
import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import './lib.mjs';

const found = [];
for (const entry of readdirSync('src', { recursive: true, withFileTypes: true })) {
  if (!entry.isFile() || !entry.name.endsWith('.ts') || entry.name.endsWith('.test.ts')) continue;
  const path = join(entry.parentPath, entry.name);
  for (const [, name] of readFileSync(path, 'utf8').matchAll(/pendingPage(?:<[^()]*>)?\(\s*'(\w+)'/g)) {
    found.push(`${name}  (${path})`);
  }
}
console.log(found.length ? found.sort().join('\n') : 'No page is pending.');
