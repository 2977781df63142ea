/*
 * The maps' streets and parks aren't stored, but calculated from their positions. They form a regular grid, which is
 * then bent to look natural.
 */

export interface Spot {
  lat: number;
  lng: number;
}

/** Metres to the east and north. */
export interface Flat {
  x: number;
  y: number;
}

const radius = 6_378_137;

export function flatten({ lat, lng }: Spot): Flat {
  const latitude = (Math.max(-85, Math.min(85, lat)) * Math.PI) / 180;
  return { x: (radius * lng * Math.PI) / 180, y: radius * Math.log(Math.tan(Math.PI / 4 + latitude / 2)) };
}

export function spotAt({ x, y }: Flat): Spot {
  const degrees = (radians: number) => (radians * 180) / Math.PI;
  return { lat: degrees(2 * Math.atan(Math.exp(y / radius)) - Math.PI / 2), lng: degrees(x / radius) };
}

/** A number from 0 to 1 that looks random, but is always the same for the same `seed`. */
export function chance(...seed: number[]): number {
  let mixed = 0x9e3779b9;
  for (const each of seed) {
    mixed = Math.imul(mixed ^ each, 0x85ebca6b);
    mixed ^= mixed >>> 13;
    mixed = Math.imul(mixed, 0xc2b2ae35);
    mixed ^= mixed >>> 16;
  }
  return (mixed >>> 0) / 2 ** 32;
}

export const pick = <T>(list: readonly T[], ...seed: number[]): T => list[Math.floor(chance(...seed) * list.length)];

const bendAt = ({ x, y }: Flat): Flat => ({
  x: 3000 * Math.sin(y / 9000 + 1) + 220 * Math.sin(y / 1100 + x / 2100),
  y: 3000 * Math.sin(x / 8000 + 2) + 220 * Math.sin(x / 1300 - y / 1900),
});

export function bend(grid: Flat): Flat {
  const { x, y } = bendAt(grid);
  return { x: grid.x + x, y: grid.y + y };
}

export function unbend(flat: Flat): Flat {
  let grid = flat;
  for (let round = 0; round < 12; round++) {
    const { x, y } = bendAt(grid);
    grid = { x: flat.x - x, y: flat.y - y };
  }
  return grid;
}

/**
 * Metres between streets, by rank: from motorways to alleys. Every fourth street also belongs to the next higher rank.
 */
export const spacing = [51_200, 12_800, 3200, 800, 200];

type Axis = 'x' | 'y';

/** The street's position on `axis`. The street runs along the other axis. */
export function streetAt(axis: Axis, rank: number, index: number): number {
  const shift = (chance(axis === 'x' ? 1 : 2, rank, index) - 0.5) * 0.4;
  if (rank === 0) return (index + shift) * spacing[0];
  const above = Math.floor(index / 4);
  const [from, to] = [streetAt(axis, rank - 1, above), streetAt(axis, rank - 1, above + 1)];
  const part = index - above * 4;
  return part ? from + ((to - from) * (part + shift)) / 4 : from;
}

/** The indexes of the streets between two positions on `axis`. */
export function streetsBetween(axis: Axis, rank: number, from: number, to: number): number[] {
  const first = Math.floor(from / spacing[0]) - 1;
  const candidates = rank
    ? streetsBetween(axis, rank - 1, from - spacing[rank - 1] * 1.5, to).flatMap((above) =>
        [0, 1, 2, 3].map((part) => above * 4 + part),
      )
    : Array.from({ length: Math.ceil((to - from) / spacing[0]) + 3 }, (_, at) => first + at);
  return candidates.filter((index) => {
    const place = streetAt(axis, rank, index);
    return place >= from && place <= to;
  });
}

/** The index of the last street before `place`. */
export function streetBefore(axis: Axis, rank: number, place: number): number {
  return streetsBetween(axis, rank, place - spacing[rank] * 2, place).at(-1)!;
}

const streetNames =
  `人民 解放 中山 建设 和平 长江 黄河 文化 新华 胜利 友谊 工农 青年 滨江 学院 科技 湖滨 云山 金桥 凤起 望海 梧桐
  春风 朝阳 东风 西湖 南屏 北辰 锦绣 银杏 翠竹 丹桂 松涛 环城 迎宾 会展 体育 公园 书院 古塔`.split(/\s+/);

/** The name of a street that runs east and west. */
export function streetName(rank: number, index: number): string {
  while (rank > 0 && index % 4 === 0) {
    rank--;
    index /= 4;
  }
  return `${pick(streetNames, 3, rank, index)}${rank < 3 ? '大道' : '路'}`;
}
