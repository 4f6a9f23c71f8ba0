// A sweatshirt's sleeve: a ribbed cuff and the cloth that bunches above it.
import { curve } from './field';
import { type Influence, type Mesh, triangulate } from './mesh';
import { Net } from './net';
import { headOf } from './skeleton';
import {
  along,
  between,
  cross,
  distance,
  type Frame,
  frame,
  smooth,
  sub,
  toWorld,
  unit,
  type Vec,
} from './vec';
import { strongest } from './weights';

const CUFF_EDGE = 30; // behind the wrist; all ways along the arm count from here
const CUFF_END = 54;

const GIRTH = curve<[width: number, thickness: number]>([
  [0, 31.5, 25],
  [CUFF_END, 33.5, 28],
  [CUFF_END + 7, 40, 35],
  [90, 42, 39],
  [150, 45, 44],
  [259, 51, 54],
  [330, 54, 54],
  [545, 62, 62],
]);
// Rolls of cloth: way, height, half their width.
const FOLDS = [
  [67, 4.5, 7],
  [90, 5, 7.5],
  [116, 3.8, 9],
  [154, 3.2, 13],
  [202, 3.6, 16],
];
// Rings of points, closest where the folds are; those of the upper arm have half as many.
const RINGS = [
  0, 27, 53, 60, 66, 72, 78, 84, 90, 96, 103, 110, 117, 126, 140, 154, 168, 186, 204, 222, 240, 258, 276, 296,
];
const UPPER_RINGS = [330, 420, 545];
const AROUND = 22;

const [shoulder, elbow, wrist] = ['upperarm01', 'lowerarm01', 'wrist'].map(headOf);
const fore = unit(sub(wrist, elbow));
const upper = unit(sub(elbow, shoulder));
const beforeElbow = (way: number) => distance(elbow, wrist) - CUFF_EDGE - way;

export function makeSleeve(): Mesh {
  const net = new Net();
  const normals: Vec[] = [];
  const influences: Influence[][] = [];

  function ring(way: number, count: number, depth = 0, looks?: Vec) {
    return Array.from({ length: count }, (_, i) => {
      const angle = (i / count) * Math.PI * 2;
      normals.push(looks ?? facing(way, angle));
      influences.push(strongest(shares(way)));
      return net.add(clothAt(way, angle, depth));
    });
  }

  // The knit repeats 10 by 4 times over the texture; stretched along the cuff it turns into ribs.
  function cover(low: number[], high: number[], [from, to]: [number, number]) {
    const ribbed = from <= CUFF_END;
    net.band(low, high, (step, up) => {
      const turn = step / high.length;
      const way = up ? to : from;
      return ribbed ? [turn * 0.15625, way / 8000] : [turn * 0.4, way / 230];
    });
  }

  const ways = [...RINGS, ...UPPER_RINGS];
  const rings = ways.map((way) => ring(way, UPPER_RINGS.includes(way) ? AROUND / 2 : AROUND));
  for (let r = 1; r < rings.length; r++) cover(rings[r], rings[r - 1], [ways[r], ways[r - 1]]);

  const lip = ring(0, AROUND, 3, fore);
  const inside = ring(20, AROUND, 5, fore);
  cover(rings[0], lip, [0, 3]);
  cover(lip, inside, [3, 20]);
  return triangulate(net, normals, influences);
}

/** Folds lean around the arm, and the rings lean with them. */
function leant(way: number, angle: number) {
  const lean = 14 * smooth(CUFF_END, 120, way) * smooth(250, 200, way);
  return way + lean * (Math.sin(angle + 0.6) + 0.4 * Math.sin(2 * angle));
}

/** The middle of the arm at a ring. */
function axisAt(way: number): Frame {
  const rest = beforeElbow(way);
  const at = along(elbow, rest > 0 ? fore : upper, rest);
  return frame(at, between(upper, fore, smooth(-45, 45, rest)), [0, 0, 1]);
}

/** A point of the cloth on a ring around the arm. */
function around(way: number, angle: number, depth = 0): Vec {
  let lift = -depth;
  for (const [middle, height, reach] of FOLDS) {
    const fading = 0.7 + 0.3 * Math.sin(2 * angle + middle);
    lift += height * fading * Math.exp(-(((way - middle) / reach) ** 2));
  }
  const [width, thickness] = GIRTH(way);
  return [Math.cos(angle) * (width + lift), 0, -Math.sin(angle) * (thickness + lift)];
}

const clothAt = (way: number, angle: number, depth = 0) =>
  toWorld(axisAt(leant(way, angle)), around(way, angle, depth));

/** Which way the cloth looks, as if the arm were straight: the elbow's own bend comes from the bones. */
function facing(way: number, angle: number): Vec {
  const axis = axisAt(leant(way, angle));
  const near = (w: number, a: number) => {
    const [x, , z] = around(w, a);
    return toWorld(axis, [x, -leant(w, a), z]);
  };
  const ahead = sub(near(way - 1, angle), near(way + 1, angle));
  const aside = sub(near(way, angle + 0.02), near(way, angle - 0.02));
  return unit(cross(aside, ahead));
}

function shares(way: number) {
  const rest = beforeElbow(way);
  const forearm = smooth(-40, 40, rest);
  const low = smooth(60, 215, rest);
  const high = smooth(-100, -190, rest);
  return new Map([
    ['lowerarm02', forearm * low],
    ['lowerarm01', forearm * (1 - low)],
    ['upperarm02', (1 - forearm) * (1 - high)],
    ['upperarm01', (1 - forearm) * high],
  ]);
}
