/*
 * Paints one view of the map in layers: land, parks, rivers, streets, sea and names, where later
 * layers cover earlier ones. The layers are functions inside `drawPlan` that share its view,
 * bounds and conversions. Streets and parks are laid out on a straight grid; `bend` turns grid
 * positions into map positions, and `unbend` finds the part of the grid on the screen. The scale
 * decides which layers appear, and rivers, streets and sea fade near their limits.
 */
import { sites } from '../world/cities';
import coasts from './coasts.json';
import { landmarks, placesWithin } from './places';
import {
  bend,
  chance,
  flatten,
  spacing,
  spotAt,
  streetAt,
  streetName,
  streetsBetween,
  unbend,
  type Flat,
} from './terrain';

/** The visible part of the map. */
export interface View {
  /**
   * A position on the map, so after `bend`, and not one in the straight grid.
   */
  middle: Flat;
  /** Pixels per metre. */
  scale: number;
  width: number;
  height: number;
}

interface Palette {
  land: string;
  green: string;
  water: string;
  street: string;
  streetEdge: string;
  motorway: string;
  text: string;
  halo: string;
}

export const palettes: Record<'day' | 'night', Palette> = {
  day: {
    land: '#f3f2ed',
    green: '#dbebcf',
    water: '#bfdcf0',
    street: '#ffffff',
    streetEdge: '#e2dfd8',
    motorway: '#fbe2a0',
    text: '#5b616b',
    halo: '#ffffffd0',
  },
  night: {
    land: '#2b3040',
    green: '#2f4540',
    water: '#1d2b45',
    street: '#454c60',
    streetEdge: '#353b4d',
    motorway: '#6d6248',
    text: '#c6ccd8',
    halo: '#2b3040d0',
  },
};

/** In metres, by rank: from motorways to alleys. */
const widths = [70, 50, 34, 22, 11];

/**
 * Each coast is a flat list of longitudes and latitudes in tenths of a degree: 1215, 312 means
 * 121.5 east, 31.2 north. The points don't depend on the view, so they are flattened once.
 */
const landmasses = coasts.map((coast) =>
  Array.from({ length: coast.length / 2 }, (_, at) =>
    flatten({ lng: coast[2 * at] / 10, lat: coast[2 * at + 1] / 10 }),
  ),
);

/** Leaves out names where there is no room. */
export function drawPlan(context: CanvasRenderingContext2D, view: View, colours: Palette): void {
  const { middle, scale, width, height } = view;
  const onScreen = ({ x, y }: Flat): [number, number] => [
    width / 2 + (x - middle.x) * scale,
    height / 2 - (y - middle.y) * scale,
  ];
  // The bend can give any corner the smallest or largest grid value, so `range` compares all four.
  const corners = [
    [0, 0],
    [width, 0],
    [0, height],
    [width, height],
  ].map(([x, y]) => unbend({ x: middle.x + (x - width / 2) / scale, y: middle.y - (y - height / 2) / scale }));
  // Forty pixels in metres, so that lines run on beyond the edges of the screen.
  const margin = 40 / scale;
  const range = (axis: 'x' | 'y') => {
    const ends = corners.map((corner) => corner[axis]);
    return [Math.min(...ends) - margin, Math.max(...ends) + margin] as const;
  };
  const bounds = { x: range('x'), y: range('y') };

  /** The street grid is bent on the map, so a line consists of many short steps. */
  const trace = (from: number, to: number, at: (step: number) => Flat) => {
    // A step covers at most 24 pixels, so 1200 pixels take 50 steps. `to` must be greater than
    // `from`, or only two steps remain.
    const steps = Math.max(2, Math.ceil(((to - from) * scale) / 24));
    for (let step = 0; step <= steps; step++)
      context.lineTo(...onScreen(bend(at(from + ((to - from) * step) / steps))));
  };

  context.fillStyle = colours.land;
  context.fillRect(0, 0, width, height);
  drawParks();
  drawRivers();
  // At 34 pixels between streets, the opacity in `drawStreets` is still 0, so closer ranks can be
  // left out.
  const ranks = spacing.map((_, rank) => rank).filter((rank) => spacing[rank] * scale > 34);
  // Goes from the narrowest rank to the widest, so that main roads lie on top at crossings.
  for (const rank of [...ranks].reverse()) drawStreets(rank);
  drawSea();
  drawNames();

  function drawParks(): void {
    context.fillStyle = colours.green;
    for (const rank of [2, 3]) {
      if (spacing[rank] * scale < 12) continue;
      const [columns, rows] = (['x', 'y'] as const).map((axis) =>
        streetsBetween(axis, rank, bounds[axis][0] - spacing[rank] * 1.5, bounds[axis][1]),
      );
      for (const column of columns) {
        for (const row of rows) {
          if (chance(7, rank, column, row) > 0.07) continue;
          const [left, right] = [streetAt('x', rank, column), streetAt('x', rank, column + 1)];
          const [low, high] = [streetAt('y', rank, row), streetAt('y', rank, row + 1)];
          context.beginPath();
          trace(left, right, (x) => ({ x, y: low }));
          trace(low, high, (y) => ({ x: right, y }));
          // `trace` only runs upwards, so the two sides that lead back run over negated values,
          // and the point restores the sign. This closes the outline in one direction.
          trace(-right, -left, (x) => ({ x: -x, y: high }));
          trace(-high, -low, (y) => ({ x: left, y: -y }));
          context.fill();
        }
      }
    }
  }

  /** Rivers would run through houses, so they disappear when the user zooms in. */
  function drawRivers(): void {
    const apart = 26_000;
    // Full strength up to a scale of 0.02, half at 0.025 and none from 0.03.
    const strength = Math.min(1, (0.03 - scale) / 0.01);
    if (apart * scale < 60 || strength <= 0) return;
    context.globalAlpha = strength;
    context.strokeStyle = colours.water;
    context.lineWidth = Math.max(1.5, 260 * scale);
    // Takes an extra river on both sides, as the sine moves each one up to 2600 metres from its
    // line.
    for (let river = Math.floor(bounds.y[0] / apart) - 1; river * apart < bounds.y[1] + apart; river++) {
      context.beginPath();
      trace(...bounds.x, (x) => ({ x, y: (river + 0.4) * apart + 2600 * Math.sin(x / 5200 + river) }));
      context.stroke();
    }
    context.globalAlpha = 1;
  }

  function drawStreets(rank: number): void {
    context.beginPath();
    for (const axis of ['x', 'y'] as const) {
      const along = axis === 'x' ? 'y' : 'x';
      for (const index of streetsBetween(axis, rank, ...bounds[axis])) {
        // Every fourth street is also one of the next wider rank, which draws it.
        if (rank > 0 && index % 4 === 0) continue;
        const place = streetAt(axis, rank, index);
        const [from, to] = bounds[along];
        // Starts a new line. Without this, `trace` would connect the street to the end of the
        // previous one.
        context.moveTo(...onScreen(bend(axis === 'x' ? { x: place, y: from } : { x: from, y: place })));
        trace(from, to, (at) => (axis === 'x' ? { x: place, y: at } : { x: at, y: place }));
      }
    }
    // Streets would become too thin to see at small scales, so their width has a minimum that
    // grows with the spacing: 2 pixels for streets 52 pixels apart, and no more than 4.
    const wide = Math.max(widths[rank] * scale, Math.min(4, (spacing[rank] * scale) / 26));
    // Fades a rank in: streets 54 pixels apart are half opaque, and from 74 they are solid.
    context.globalAlpha = Math.min(1, (spacing[rank] * scale - 34) / 40);
    // Strokes the same path twice. The wider first stroke leaves an edge of 0.75 pixels on each
    // side, and the second covers the edges inside crossings.
    context.lineWidth = wide + 1.5;
    context.strokeStyle = colours.streetEdge;
    context.stroke();
    context.lineWidth = wide;
    context.strokeStyle = rank < 2 ? colours.motorway : colours.street;
    context.stroke();
    context.globalAlpha = 1;
  }

  /** The coasts are rough and would run through cities, so they disappear when the user zooms in. */
  function drawSea(): void {
    // Full strength up to a scale of 0.0013, and none from 0.0021.
    const strength = Math.min(1, (0.0021 - scale) / 0.0008);
    if (strength <= 0) return;
    context.globalAlpha = strength;
    context.fillStyle = colours.water;
    context.beginPath();
    // Under the even-odd rule, this rectangle fills the whole screen and each landmass cuts a hole
    // into it, so only the sea is painted.
    context.rect(0, 0, width, height);
    for (const coast of landmasses) {
      coast.forEach((point, at) => (at ? context.lineTo(...onScreen(point)) : context.moveTo(...onScreen(point))));
      context.closePath();
    }
    context.fill('evenodd');
    context.globalAlpha = 1;
  }

  function drawNames(): void {
    // The boxes of the names written so far. Earlier names win, so the order of the calls below is
    // their priority.
    const taken: [left: number, top: number, right: number, bottom: number][] = [];
    context.strokeStyle = colours.halo;
    context.lineWidth = 3;
    context.lineJoin = 'round';
    context.textBaseline = 'middle';

    /** Writes a name beside a dot or, with a `slope`, along a street, unless another name is in the way. */
    const write = (name: string, [x, y]: [number, number], size: number, slope?: number) => {
      context.font = `${size}px sans-serif`;
      const length = context.measureText(name).width;
      const left = slope === undefined ? x : x - length / 2;
      const box = [left - 6, y - size, left + length + 14, y + size] as (typeof taken)[0];
      if (x < 0 || y < 0 || x > width || y > height) return;
      if (taken.some((other) => box[0] < other[2] && box[2] > other[0] && box[1] < other[3] && box[3] > other[1]))
        return;
      taken.push(box);
      context.save();
      context.translate(x, y);
      if (slope === undefined) {
        context.beginPath();
        // An angle of 7 is more than a full turn of about 6.28, so this draws a whole circle.
        context.arc(0, 0, size / 5, 0, 7);
        context.fill();
      } else context.rotate(slope);
      const start = slope === undefined ? size / 2 : -length / 2;
      // The halo goes first, so that it doesn't cover the letters.
      context.strokeText(name, start, 0);
      context.fillText(name, start, 0);
      context.restore();
    };

    context.fillStyle = colours.text;
    if (scale < 0.03) {
      for (const { name, latitude: lat, longitude: lng } of sites) write(name, onScreen(flatten({ lat, lng })), 13);
    }
    if (scale > 0.03) {
      for (const { title, point } of landmarks) write(title, onScreen(flatten(point)), 12);
    }
    if (scale > 0.12) {
      // Half the screen's diagonal, counted in steps of 400 metres: 1000 pixels at a scale of 0.25
      // are 4000 metres, which gives 5.
      const parts = Math.ceil(Math.hypot(width, height) / scale / 2 / 400);
      for (const { title, point } of placesWithin(spotAt(middle), parts)) write(title, onScreen(flatten(point)), 11);
    }
    for (const rank of ranks.filter((each) => each > 0 && each < 4 && spacing[each] * scale > 60)) {
      // Repeats a name about every 240 pixels, at the spacing times a power of two: streets 100
      // pixels apart get a name every 200 pixels.
      const stretch = spacing[rank] * 2 ** Math.round(Math.log2(240 / (spacing[rank] * scale)));
      for (const index of streetsBetween('y', rank, ...bounds.y)) {
        const y = streetAt('y', rank, index);
        for (let at = Math.ceil(bounds.x[0] / stretch); at * stretch < bounds.x[1]; at++) {
          // The second point, a little further along the bent street, gives the angle for the
          // name.
          const [here, further] = [0.5, 0.6].map((part) => onScreen(bend({ x: (at + part) * stretch, y })));
          const slope = Math.atan2(further[1] - here[1], further[0] - here[0]);
          write(streetName(rank, index), here, 10, slope);
        }
      }
    }
  }
}
