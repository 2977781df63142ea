import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { type Goods } from '../../tables/mall';

/** By category: the colours of the background, the water and the drawing. */
const palettes = [
  ['#fff0d8', '#ffd79c', '#c96a00'],
  ['#f1ecff', '#d8ccff', '#6a4fd6'],
  ['#e2f6ee', '#b4e6d2', '#14805c'],
  ['#e8f0ff', '#c9dcff', '#2a5bb8'],
];

const widths = { small: 160, middle: 256, big: 368 };
type PictureSize = keyof typeof widths;
export const isPictureSize = (size: string): size is PictureSize => Object.hasOwn(widths, size);

/** An article's icon on a round badge above waves. The big picture also shows the name. */
export function drawGoods({ name, icon, type }: Goods, size: PictureSize): string {
  const [ground, water, ink] = palettes[type - 1];
  const width = widths[size];
  const middle = size === 'big' ? 286 : width / 2;
  const drawing = readFileSync(createRequire(import.meta.url).resolve(`lucide-static/icons/${icon}.svg`), 'utf8');
  const strokes = /<svg[^>]*>(.*)<\/svg>/s.exec(drawing)![1];
  const title = name.replace(/（.*/, '');
  const words = `<text x="24" y="70" font-size="${Math.min(22, 196 / title.length)}" font-weight="600">${title}</text>
    <text x="24" y="96" font-size="13">澄帆员工福利</text>`;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} 160">
  <path fill="${ground}" d="M0 0h${width}v160H0z" />
  <path fill="${water}" d="M0 136${'c23 0 23-9 46-9s23 9 46 9'.repeat(4)}v24H0z" />
  <circle cx="${middle + 44}" cy="34" r="16" fill="${water}" />
  <circle cx="${middle}" cy="74" r="46" fill="#fff" />
  <g transform="translate(${middle - 27} 47) scale(2.25)" fill="none" stroke="${ink}" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">${strokes}</g>
  <g fill="${ink}" font-family="system-ui, sans-serif">${size === 'big' ? words : ''}</g>
</svg>`;
}
