// Numbers that everything else draws from: random streams, a fixed hash, and the few vector sums that the
// simulation needs without a 3D library.

/** A stream of numbers in [0, 1). */
export type Random = () => number;

export interface Vec3 {
  x: number;
  y: number;
  z: number;
}

export const TAU = Math.PI * 2;

/** Mulberry32, for streams whose 32-bit state is kept elsewhere: raise the state by this before every draw. */
export const MULBERRY_STEP = 0x6d2b79f5;

/** The number in [0, 1) that belongs to a Mulberry32 state. */
export function mulberryAt(state: number): number {
  let t = Math.imul(state ^ (state >>> 15), 1 | state);
  t = (t + Math.imul(t ^ (t >>> 7), 61 | t)) ^ t;
  return ((t ^ (t >>> 14)) >>> 0) / 4294967296;
}

export function mulberry(seed: number): Random {
  let state = seed | 0;
  return () => {
    state = (state + MULBERRY_STEP) | 0;
    return mulberryAt(state);
  };
}

const MINSTD = 2147483647;

/** The minimal standard generator; its first numbers are small when the seed is. */
export function parkMiller(seed: number): Random {
  let state = seed >>> 0 || 1;
  return () => {
    state = (state * 16807) % MINSTD;
    return state / MINSTD;
  };
}

/** Chance in game events. Never saved nor seeded again, so events do not replay after a reload. */
export const RNG: Random = mulberry(Date.now() % 100_000);

/** A fixed number in [0, 1) for three integers: variation that stays with an element, such as a node's id. */
export function hashN(a: number, b = 0, c = 0): number {
  let n = Math.imul(a, 73856093) ^ Math.imul(b + 1, 19349663) ^ Math.imul(c + 7, 83492791);
  n = Math.imul(n ^ 0x9e3779b9, 0x85ebca6b);
  n ^= n >>> 13;
  n = Math.imul(n, 0xc2b2ae35);
  n ^= n >>> 16;
  return (n >>> 0) / 4294967296;
}

/** The same for one number, whole or not. */
export function hashF(n: number): number {
  const x = Math.sin(127.1 * n + 311.7) * 43758.5453;
  return x - Math.floor(x);
}

export function clamp(x: number, a: number, b: number): number {
  return Math.max(a, Math.min(b, x));
}

/** To so many decimals. */
export function round(x: number, digits: number): number {
  const k = 10 ** digits;
  return Math.round(x * k) / k;
}

export function lerp(a: number, b: number, t: number): number {
  return a + (b - a) * t;
}

/** Smooth step: 0 up to a, 1 from b on. */
export function sstep(a: number, b: number, x: number): number {
  const t = clamp((x - a) / (b - a), 0, 1);
  return t * t * (3 - 2 * t);
}

export function vec(x = 0, y = 0, z = 0): Vec3 {
  return { x, y, z };
}

/** Moves `u` towards `v` by the share `k`, in place. */
export function blend(u: Vec3, v: Vec3, k: number): Vec3 {
  u.x += (v.x - u.x) * k;
  u.y += (v.y - u.y) * k;
  u.z += (v.z - u.z) * k;
  return u;
}

/** Scales `u` to length 1, in place. A vector without length stays as it is. */
export function normalize(u: Vec3): Vec3 {
  const length = Math.sqrt(u.x * u.x + u.y * u.y + u.z * u.z);
  if (length > 0) {
    u.x /= length;
    u.y /= length;
    u.z /= length;
  }
  return u;
}

/** The angle between two unit vectors, in radians. */
export function angle(u: Vec3, v: Vec3): number {
  return Math.acos(clamp(u.x * v.x + u.y * v.y + u.z * v.z, -1, 1));
}
