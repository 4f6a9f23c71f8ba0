// The calyxes of one bud and the pistils at their tips. A ripe plant has tens of thousands of them and is rebuilt
// while the game runs, so this is written for speed: straight into the instance arrays, and without passing
// fractions between functions, each of which would cost an allocation.
import type { Color } from 'three';
import { clamp, hashN, TAU, type Vec3 } from '../../core/rng';
import type { PlantParts } from './parts';

export interface CalyxLook {
  lo: boolean;
  /** Ripeness. */
  R: number;
  frost: number;
  calyx: Color;
  calyxPurple: Color;
  /** Share of purple; varies between the calyxes. */
  purple: number;
  freshPistil: Color;
  ripePistil: Color;
}

/**
 * A bud of radius `r` around `centre`, with `Y` along its shoot and `X`, `Z` across: its first calyxes, which are
 * enough from afar, or all the others.
 */
export function drawCalyxes(
  look: CalyxLook,
  id: number,
  centre: Vec3,
  r: number,
  X: Vec3,
  Y: Vec3,
  Z: Vec3,
  { calyx, pist }: PlantParts,
  few: boolean,
) {
  const { lo, R, frost, purple, calyx: green, calyxPurple, freshPistil, ripePistil } = look;
  const area = 4 * Math.PI * r * r * 1.4;
  const count = Math.round(clamp(3 + area / 0.00014, 3, 55) * (lo ? 0.6 : 1));
  const scale = clamp(0.8 + 14 * r, 1, 1.5) * (lo ? 1.2 : 1);
  const enough = Math.ceil(FEW * count);
  const from = few ? 0 : enough;
  const to = few ? enough : count;
  let c = calyx.claim(to - from);
  let p = pist.claim(hairsOf(to, lo) - hairsOf(from, lo));
  const frosts = calyx.values('aFrost');

  for (let i = from; i < to; i++, c++) {
    for (let k = 1; k <= 10; k++) h[k] = hashN(id, i, k);
    const height = -0.55 + 1.55 * h[1];
    const round = Math.sqrt(1 - height * height);
    const x = round * Math.cos(TAU * h[2]);
    const z = round * Math.sin(TAU * h[2]);
    // Outwards, which has length 1, and 0.9 more towards the tip of the shoot.
    const up = height + 0.9;
    const k = 1 / Math.sqrt(x * x + up * up + z * z);
    const ox = (X.x * x + Y.x * up + Z.x * z) * k;
    const oy = (X.y * x + Y.y * up + Z.y * z) * k;
    const oz = (X.z * x + Y.z * up + Z.z * z) * k;
    const size = (0.0045 + 0.003 * h[3]) * scale;
    const wide = 0.95 * r;
    const tall = 1.3 * r * height;
    a[0] = centre.x + (X.x * x + Z.x * z) * wide + Y.x * tall;
    a[1] = centre.y + (X.y * x + Z.y * z) * wide + Y.y * tall;
    a[2] = centre.z + (X.z * x + Z.z * z) * wide + Y.z * tall;
    a[3] = ox;
    a[4] = oy;
    a[5] = oz;
    a[6] = TAU * h[4];
    a[7] = 0.62 * size;
    a[8] = size;
    stand(calyx.matrices, 16 * c);
    a[9] = purple * (0.6 + 0.4 * h[6]);
    tint(calyx.colours, 3 * c, green, calyxPurple);
    frosts[c] = frost;

    const hairs = lo ? (i % 3 ? 0 : 1) : 2 - (i % 3);
    if (!hairs) continue;
    const tipX = a[0] + ox * 0.92 * size;
    const tipY = a[1] + oy * 0.92 * size;
    const tipZ = a[2] + oz * 0.92 * size;
    // The first leans to one side of the calyx, the second to the other.
    let leanX = -0.5 * a[10];
    let leanY = -0.5 * a[11];
    let leanZ = -0.5 * a[12];
    for (let q = 0; q < hairs; q++, p++) {
      const brown = clamp(2.6 * (R - 0.42 - 0.4 * h[5 + q]), 0, 1);
      a[0] = tipX;
      a[1] = tipY;
      a[2] = tipZ;
      a[3] = (ox + leanX) * LEANING;
      a[4] = (oy + leanY) * LEANING;
      a[5] = (oz + leanZ) * LEANING;
      a[6] = TAU * h[9 + q];
      a[7] = a[8] = (0.0045 + 0.003 * h[7 + q]) * (1 - 0.45 * brown);
      stand(pist.matrices, 16 * p);
      a[9] = brown;
      tint(pist.colours, 3 * p, freshPistil, ripePistil);
      leanX = -leanX;
      leanY = -leanY;
      leanZ = -leanZ;
    }
  }
}

const FEW = 0.12;

/** Pistils on the first `count` calyxes: 2, 1 and 0 in turn, or 1, 0 and 0. */
function hairsOf(count: number, lo: boolean) {
  const third = Math.ceil(count / 3);
  return lo ? third : 2 * third + Math.floor((count + 1) / 3);
}

/** Scales an axis of length 1 plus half of one across it back to length 1. */
const LEANING = 1 / Math.sqrt(1.25);
/** Fixed numbers of the present calyx, from index 1 on. */
const h = new Float64Array(11);
/** What `stand` and `tint` read: point, axis, turn, width, height, share; `stand` leaves its x axis at 10. */
const a = new Float64Array(13);

/** Writes the matrix of a part that stands at the point along the axis, turned about it. */
function stand(m: Float32Array, o: number) {
  const yx = a[3];
  const yy = a[4];
  const yz = a[5];
  // Y × up, or Y × the x axis where Y is nearly upright.
  let xx = 0;
  let xy = 0;
  let xz = 0;
  if (yy > -0.95 && yy < 0.95) {
    const k = 1 / Math.sqrt(yx * yx + yz * yz);
    xx = -yz * k;
    xz = yx * k;
  } else {
    const k = 1 / Math.sqrt(yy * yy + yz * yz);
    xy = yz * k;
    xz = -yy * k;
  }
  let zx = xy * yz - xz * yy;
  let zy = xz * yx - xx * yz;
  let zz = xx * yy - xy * yx;
  const cos = Math.cos(a[6]);
  const sin = Math.sin(a[6]);
  const x = xx * cos + zx * sin;
  const y = xy * cos + zy * sin;
  const z = xz * cos + zz * sin;
  zx = zx * cos - xx * sin;
  zy = zy * cos - xy * sin;
  zz = zz * cos - xz * sin;
  const wide = a[7];
  const tall = a[8];
  m[o] = x * wide;
  m[o + 1] = y * wide;
  m[o + 2] = z * wide;
  m[o + 4] = yx * tall;
  m[o + 5] = yy * tall;
  m[o + 6] = yz * tall;
  m[o + 8] = zx * wide;
  m[o + 9] = zy * wide;
  m[o + 10] = zz * wide;
  m[o + 12] = a[0];
  m[o + 13] = a[1];
  m[o + 14] = a[2];
  m[o + 3] = m[o + 7] = m[o + 11] = 0;
  m[o + 15] = 1;
  a[10] = x;
  a[11] = y;
  a[12] = z;
}

/** Writes a colour between two others. */
function tint(colours: Float32Array, o: number, from: Color, to: Color) {
  const k = a[9];
  colours[o] = from.r + (to.r - from.r) * k;
  colours[o + 1] = from.g + (to.g - from.g) * k;
  colours[o + 2] = from.b + (to.b - from.b) * k;
}
