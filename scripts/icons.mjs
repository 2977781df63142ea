/**
 * Writes the stylesheets of the icons from the list of their names, `src/ui/theme/icons/names.json`: those of the
 * login page become part of the theme, the others a file that the app fetches by itself.
 *
 * To add an icon, put its name into the list with the drawing that it shows; the next build has it.
 * A drawing is a file of our own beside the list or one of the set `lucide-static`
 * (`ls node_modules/lucide-static/icons`).
 */
import { existsSync, readFileSync, readdirSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));
const own = `${root}src/ui/theme/icons/`;
const set = `${root}node_modules/lucide-static/icons/`;

function drawing(name) {
  const file = [own, set].map((folder) => `${folder}${name}.svg`).find(existsSync);
  if (!file) throw new Error(`There is no drawing "${name}".`);
  return readFileSync(file, 'utf8')
    .replace(/<!--.*?-->/gs, '')
    .replace(/\s(class|width|height)="[^"]*"(?=[^<]*viewBox)/g, '')
    .replace('stroke-width="2"', 'stroke-width="1.8"')
    .replace(/\s+/g, ' ')
    .replace(/> </g, '><')
    .replace(/ ?(\/?>)/g, '$1')
    .trim()
    .replace(/"/g, "'")
    .replace(/[%#<>]/g, encodeURIComponent);
}

/** The names of the icons that the login page can show. */
function iconsOfLogin() {
  const folder = `${root}src/pages/login/`;
  const files = readdirSync(folder, { recursive: true }).filter((file) => /\.(ts|html)$/.test(file));
  return new Set(files.flatMap((file) => readFileSync(folder + file, 'utf8').match(/(?<=icon-)[\w-]+/g) ?? []));
}

function writeSheet(path, icons) {
  const rules = icons.map(([name, file]) => `.icon-${name} { --glyph: url("data:image/svg+xml,${drawing(file)}"); }`);
  writeFileSync(
    root + path,
    `/* Written by scripts/icons.mjs before every build: change src/ui/theme/icons/names.json. */
/*! Most drawings: Lucide, ISC License, Copyright (c) Lucide Icons and Contributors */
${rules.join('\n')}
`,
  );
}

export function writeIcons() {
  const icons = Object.entries(JSON.parse(readFileSync(`${own}names.json`, 'utf8')));
  const first = iconsOfLogin();
  writeSheet(
    'src/ui/theme/icons.css',
    icons.filter(([name]) => first.has(name)),
  );
  writeSheet(
    'src/assets/icons.css',
    icons.filter(([name]) => !first.has(name)),
  );
}
