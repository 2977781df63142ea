/** The colours of each palette: background, light foreground, dark foreground, accent. */
const palettes = [
  ['#e8f0ff', '#c9dcff', '#8db5ff', '#488aff'],
  ['#fff0d8', '#ffd79c', '#f0b062', '#c96a00'],
  ['#e2f6ee', '#b4e6d2', '#7ccbab', '#14805c'],
  ['#f1ecff', '#d8ccff', '#b3a0f5', '#6a4fd6'],
  ['#ffece8', '#ffcfc4', '#f5a493', '#d1543b'],
];

/**
 * The same in each palette. `lamp` also colours the lit windows and the disc in the sky.
 */
const [ink, lamp] = ['#3b4a66', '#ffc46b'];

/**
 * Pass 0 as `round` for square corners, as the background does to fill the picture up to its
 * edges.
 */
const box = (x: number, y: number, width: number, height: number, fill: string, round = 2) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${round}" fill="${fill}"/>`;
const disc = (x: number, y: number, radius: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" fill="${fill}"/>`;
const shape = (path: string, fill: string) => `<path d="${path}" fill="${fill}"/>`;

/**
 * `at` counts row by row, and each fifth window is lit, starting with the first. With 4 columns,
 * number 5 is lit in the second row, second column, at x + 18 and y + 18.
 */
const windows = (x: number, y: number, columns: number, rows: number) =>
  Array.from({ length: columns * rows }, (_, at) =>
    box(x + (at % columns) * 18, y + Math.floor(at / columns) * 18, 10, 11, (at * 7) % 5 ? '#fff' : lamp, 1),
  );
/**
 * The crown comes after the trunk and covers its top, because later shapes lie over earlier ones.
 */
const tree = (x: number, fill: string) => [box(x - 2, 138, 4, 22, ink), disc(x, 130, 15, fill)];
/**
 * Only the first M is absolute, so the leaves move with `x`. The pot comes last and hides their
 * foot.
 */
const plant = (x: number, fill: string) => [
  shape(`M${x} 136c-20-8-20-28-16-40 10 8 16 22 16 40 0-20 4-36 14-46 6 16 2 38-14 46z`, fill),
  box(x - 9, 134, 18, 20, ink, 3),
];
/**
 * The cord ends at y = 40, exactly at the top of the half circle: 54 less the radius of 14.
 */
const hanging = (x: number) => [box(x - 1, 0, 2, 40, ink), shape(`M${x - 14} 54a14 14 0 0 1 28 0z`, lamp)];
/**
 * Widths of 66 and 120 centre the pillows: one or two of them, with 11 units free on either side.
 * The sheet must follow the pillows, since it covers their lower edge.
 */
const bed = (x: number, width: number, [, , dark, accent]: string[]) => [
  box(x, 84, width, 50, ink, 6),
  ...Array.from({ length: width > 90 ? 2 : 1 }, (_, at) => box(x + 11 + at * 54, 98, 44, 20, '#fff', 6)),
  box(x - 4, 114, width + 8, 40, '#fff', 6),
  box(x - 4, 126, width + 8, 30, dark, 5),
  box(x - 4, 136, width + 8, 8, accent, 0),
];

/** The important things are in the middle, because lists cut off the sides of a picture. */
const scenes: Record<string, (palette: string[]) => (string | string[])[]> = {
  tower: ([, light, dark, accent]) => [
    disc(262, 42, 16, lamp),
    [box(62, 86, 62, 80, light), box(196, 70, 58, 96, light), box(118, 34, 84, 130, dark)],
    [box(114, 28, 92, 8, accent), ...windows(128, 46, 4, 5), ...windows(72, 98, 2, 3), ...windows(212, 82, 2, 4)],
    [box(142, 136, 36, 6, accent), box(149, 142, 22, 20, ink), ...tree(40, dark), ...tree(282, dark)],
  ],
  // The lower windows are in two pairs to leave room for the door, from x = 148 to 172.
  house: ([, light, dark, accent]) => [
    disc(130, 38, 15, lamp),
    shape('M0 160V120l50-44 54 50 110-34 50-26 56 54v40z', light),
    [box(98, 88, 124, 76, dark), shape('M86 92l26-32h96l26 32z', accent), ...windows(110, 102, 6, 1)],
    [...windows(110, 128, 2, 1), ...windows(182, 128, 2, 1), box(148, 126, 24, 36, ink, 10)],
    [...tree(68, dark), ...tree(252, dark)],
  ],
  // The desk is drawn after the person and hides the lower part of the body.
  lobby: ([, light, dark, accent]) => [
    [box(104, 62, 112, 60, light), ...hanging(126), ...hanging(194)],
    [disc(160, 84, 9, ink), box(147, 95, 26, 24, accent, 9)],
    [box(100, 116, 120, 42, dark), box(94, 111, 132, 8, ink), shape('M192 111a7 7 0 0 1 14 0z', lamp)],
    [...plant(62, accent), box(244, 122, 26, 34, accent, 5), box(252, 112, 10, 12, ink)],
  ],
  restaurant: ([, light, dark, accent]) => [
    [
      box(30, 30, 62, 76, '#fff'),
      box(228, 30, 62, 76, '#fff'),
      box(30, 84, 62, 22, light),
      box(228, 84, 62, 22, light),
    ],
    [...hanging(160), box(98, 96, 9, 60, dark, 4), box(213, 96, 9, 60, dark, 4)],
    [box(98, 128, 30, 8, dark), box(192, 128, 30, 8, dark), box(156, 116, 8, 40, ink), box(120, 110, 80, 9, accent)],
    [shape('M132 109a13 13 0 0 1 26 0z', '#fff'), box(172, 95, 11, 14, lamp)],
  ],
  king: (palette) => [
    [box(132, 36, 56, 34, '#fff'), shape('M137 65l14-18 10 11 8-6 14 13z', palette[2]), ...bed(100, 120, palette)],
    [box(56, 126, 30, 30, palette[2]), box(69, 110, 4, 16, ink), shape('M58 112l6-20h14l6 20z', lamp)],
    plant(260, palette[3]),
  ],
  // The beds span x = 82 to 238, so their middle is the picture's middle, 160.
  twin: (palette) => [
    [box(122, 24, 76, 48, '#fff'), disc(178, 42, 8, lamp), box(114, 20, 14, 56, palette[2])],
    [box(192, 20, 14, 56, palette[2]), ...bed(82, 66, palette), ...bed(172, 66, palette), ...plant(40, palette[3])],
  ],
};

export const sceneNames = Object.keys(scenes);

/**
 * Gives undefined for an unknown scene or a palette number other than 0 to 4. Checking
 * `sceneNames` also rejects inherited keys such as "toString", which a lookup in `scenes` would
 * find. Scenes nest their shapes at most one level deep, as `flat()` undoes just one.
 */
export function drawScene(scene: string, palette: number): string | undefined {
  const colours = palettes[palette];
  if (!sceneNames.includes(scene) || !colours) return undefined;
  const ground = [box(0, 0, 320, 180, colours[0], 0), box(0, 152, 320, 28, colours[1], 0)];
  const drawing = [...ground, ...scenes[scene](colours).flat()].join('');
  return `<svg xmlns="http://www.w3.org/2000/svg" width="640" height="360" viewBox="0 0 320 180">${drawing}</svg>`;
}

/**
 * The remainder is a valid palette index for any whole seed from 0 up: 13 gives 3. Equal seeds get
 * equal colours.
 */
export const addressOf = (scene: string, { seed }: { seed: number }): string =>
  `/hotels/pictures/${scene}/${seed % palettes.length}`;
