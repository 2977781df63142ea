/**
 * Writes the icons' stylesheet from `src/ui/theme/icons/names.json`. The app loads the stylesheet late, so that it
 * doesn't delay the first page.
 *
 * To add an icon, put its name and the name of its drawing into that list. The next build then has the icon. A drawing
 * is an SVG file beside the list, or one of the package `lucide-static` (`ls node_modules/lucide-static/icons`).
 */
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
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

export function writeIcons() {
  const icons = Object.entries(JSON.parse(readFileSync(`${own}names.json`, 'utf8')));
  const rules = icons.map(([name, file]) => `.icon-${name} { --glyph: url("data:image/svg+xml,${drawing(file)}"); }`);
  writeFileSync(
    `${root}src/assets/icons.css`,
    `/* Written by scripts/icons.mjs before every build: change src/ui/theme/icons/names.json. */
/*! Most drawings: Lucide, ISC License, Copyright (c) Lucide Icons and Contributors */
${rules.join('\n')}
`,
  );
}
