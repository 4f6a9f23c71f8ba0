// Where houses and trees keep off the sun and the sky. Real shadows reach no farther than a few metres around the
// player, and phones have none. The sun stands still, so a map of the city holds how high its shadows rise at each
// place, how much of the sky is open there, and where people tread; the shaders of the city look it up.
import { DataTexture, LinearFilter } from 'three';
import { clamp } from '../../core/rng';
import { BRIDGES, PASSAGES, WALKS } from '../layout';
import type { Site } from '../site';
import { inLeaf } from '../trees/seasons';
import type { TreeSlot } from '../types';
import { AREA, type Daylight, HEIGHTS } from './daylight-shader';
import { SUN_DIR } from './sunlight';

/** A house as a block, up to where its roof keeps off the light. */
export interface Block {
  x0: number;
  x1: number;
  z0: number;
  z1: number;
  top: number;
}

/** Metres that a texel measures. */
const TEXEL = 0.5;
const W = AREA.w / TEXEL;
const D = AREA.d / TEXEL;

/** The shop's house, and what is built over the passages to the footbridge. */
const OTHERS: readonly Block[] = [
  { x0: -6.25, x1: 6.25, z0: -10.5, z1: 8, top: 7.4 },
  ...PASSAGES.map(({ x0, x1, top }) => ({ x0, x1, z0: BRIDGES.foot[0], z1: BRIDGES.foot[1], top })),
  { x0: -38.3, x1: -25.7, z0: 34, z1: 34.4, top: 3 },
];

/** Needs all houses and trees. */
export const createDaylight = ({ ROOFS, TREES }: Pick<Site, 'ROOFS' | 'TREES'>): Daylight => ({
  uDayMap: { value: draw([...OTHERS, ...ROOFS], TREES) },
  ...inLeaf(),
});

/** A place without houses, in its plain light. */
export const openDaylight = (): Daylight => ({
  uDayMap: { value: texture(new Uint8Array([0, 165, 0, 0]), 1, 1) },
  ...inLeaf(),
});

function draw(blocks: readonly Block[], trees: readonly TreeSlot[]): DataTexture {
  const roofs = new Float32Array(W * D);
  for (const { x0, x1, z0, z1, top } of blocks)
    each(x0, x1, z0, z1, (k) => {
      roofs[k] = Math.max(roofs[k], top);
    });
  const shades = shadows(roofs);
  const sky = openness(roofs);
  const crowns = new Float32Array(W * D);
  for (const { x, z, mr } of trees) crown(crowns, x, z, mr);
  const trodden = ways();
  const data = new Uint8Array(4 * W * D);
  for (let k = 0; k < W * D; k++) {
    data[4 * k] = (255 * (shades[k] - HEIGHTS.from)) / HEIGHTS.span;
    data[4 * k + 1] = 255 * sky[k];
    data[4 * k + 2] = 255 * crowns[k];
    data[4 * k + 3] = 255 * trodden[k];
  }
  return texture(data, W, D);
}

function texture(data: Uint8Array, width: number, height: number) {
  const map = new DataTexture(data, width, height);
  map.minFilter = map.magFilter = LinearFilter;
  map.needsUpdate = true;
  return map;
}

/** Every texel whose middle lies in a rectangle of the city. */
function each(
  x0: number,
  x1: number,
  z0: number,
  z1: number,
  call: (k: number, x: number, z: number) => void,
) {
  const first = (v: number) => Math.max(0, Math.ceil(v / TEXEL - 0.5));
  for (let j = first(z0 - AREA.z); j < D && (j + 0.5) * TEXEL + AREA.z < z1; j++)
    for (let i = first(x0 - AREA.x); i < W && (i + 0.5) * TEXEL + AREA.x < x1; i++)
      call(j * W + i, (i + 0.5) * TEXEL + AREA.x, (j + 0.5) * TEXEL + AREA.z);
}

/** Each row takes its shadows from the one that is nearer to the sun, a little lower and a little to the side. */
function shadows(roofs: Float32Array): Float32Array {
  const out = new Float32Array(W * D).fill(HEIGHTS.from);
  const aside = SUN_DIR.x / SUN_DIR.z;
  const drop = (TEXEL * SUN_DIR.y) / -SUN_DIR.z;
  const from = (k: number) => Math.max(roofs[k] || HEIGHTS.from, out[k]);
  for (let j = 1; j < D; j++) {
    for (let i = 0; i < W; i++) {
      const x = clamp(i - aside, 0, W - 1);
      const left = Math.floor(x);
      const k = (j - 1) * W + left;
      const high = from(k) + (x - left) * (from(Math.min(k + 1, j * W - 1)) - from(k));
      out[j * W + i] = clamp(high - drop, HEIGHTS.from, HEIGHTS.from + HEIGHTS.span);
    }
  }
  return out;
}

/** How much of the sky houses within so many metres hide. */
const AROUND = [
  { reach: 0.75, share: 0.25 },
  { reach: 2.5, share: 0.3 },
  { reach: 9, share: 0.45 },
];

/** The share of the sky seen from the ground: half of it before a wall. */
function openness(roofs: Float32Array): Float32Array {
  const high = roofs.map((top) => Math.min(1, top / 10));
  const out = new Float32Array(W * D).fill(1);
  for (const { reach, share } of AROUND) {
    const near = blurred(high, reach);
    for (let k = 0; k < out.length; k++) out[k] -= share * near[k];
  }
  return out;
}

function crown(out: Float32Array, x: number, z: number, radius: number) {
  const r = radius * 1.2;
  each(x - r, x + r, z - r, z + r, (k, tx, tz) => {
    const d = Math.hypot(tx - x, tz - z) / r;
    out[k] = Math.max(out[k], 1 - d * d);
  });
}

/** Metres from the edge of a pavement at which people tread. */
const EDGE = 0.75;

/** Along the middle of pavements. */
function ways(): Float32Array {
  const paved = new Float32Array(W * D);
  for (const walk of WALKS)
    each(...walk, (k) => {
      paved[k] = 1;
    });
  return blurred(paved, EDGE).map((share) => clamp(2.4 * share - 1.4, 0, 1));
}

/** The mean of what is around each texel, within so many metres along both sides of the map. */
function blurred(values: Float32Array, metres: number): Float32Array {
  const reach = Math.round(metres / TEXEL);
  const rows = new Float32Array(W * D);
  for (let j = 0; j < D; j++) blurLine(values, rows, j * W, 1, W, reach);
  const out = new Float32Array(W * D);
  for (let i = 0; i < W; i++) blurLine(rows, out, i, W, D, reach);
  return out;
}

/** One row or column of `count` texels, which begins at `first` and goes by `step`; it goes on beyond its ends. */
function blurLine(
  from: Float32Array,
  to: Float32Array,
  first: number,
  step: number,
  count: number,
  reach: number,
) {
  const last = count - 1;
  let sum = 0;
  for (let i = -reach; i <= reach; i++) sum += from[first + step * Math.max(0, Math.min(last, i))];
  for (let i = 0; i < count; i++) {
    to[first + step * i] = sum / (2 * reach + 1);
    sum += from[first + step * Math.min(last, i + reach + 1)] - from[first + step * Math.max(0, i - reach)];
  }
}
