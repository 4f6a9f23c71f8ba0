// Where each mushroom of a flush grows: a fixed function of species, seed and flush, so the harvest weighs what the
// player sees.
import { clamp, mulberry, normalize, type Vec3, vec } from '../../core/rng';
import type { MushBox } from './box';
import { isBlob, speciesOf } from './species';

/** The tub and the block in it, metres. Its frame: the middle of the tub's floor, the front faces +z. */
export const TUB = { w: 0.3, h: 0.2, d: 0.2, cake: 0.07 };

/** A block bears less and larger mushrooms from flush to flush. */
const FLUSH_N = [1, 0.75, 0.55, 0.35];
const FLUSH_SIZE = [1, 1.08, 1.15, 1.2];

export interface FlushMushroom {
  /** Foot of the stem. */
  x: number;
  y: number;
  z: number;
  /** In which it grows; a unit vector. */
  dir: Vec3;
  /** A pin that has come out between the block and the tub's wall. */
  side: boolean;
  /** Start of its growth, in quarters of the flush's span. */
  delay: number;
  /** Factors on the cap and on the stem's length and thickness. */
  size: number;
  len: number;
  thick: number;
  rot: number;
  droop: number;
  /** Strength of its blue bruise. */
  blu: number;
  /** Stays a pin for ever. */
  abort: boolean;
  /** It dries up, and gets wet spots, once the box's damage passes these. */
  dr: number;
  spot: number;
}

/** Where stems can stand. */
const HW = TUB.w / 2 - 0.016;
const HD = TUB.d / 2 - 0.016;
/** Where side pins show. */
const WALL = 0.006;

const MOST_KEPT = 200;
const kept = new Map<string, FlushMushroom[]>();

export function flushSet(box: MushBox): FlushMushroom[] {
  const key = `${box.s}:${box.seed}:${box.flush}`;
  let set = kept.get(key);
  if (!set) {
    set = layOut(box);
    if (kept.size > MOST_KEPT) kept.clear();
    kept.set(key, set);
  }
  return set;
}

const signOf = (x: number) => (x < 0 ? -1 : 1);

function layOut({ s, seed, flush }: MushBox): FlushMushroom[] {
  const species = speciesOf(s);
  const { look } = species;
  const blob = isBlob(species);
  // The order of the draws is part of the layout.
  const r = mulberry(seed * 31 + flush * 7);
  const spread = () => r() - 0.5;
  const across = () => 2 * r() - 1;
  const fi = clamp(flush - 1, 0, 3);
  const n = Math.round(look.n * (blob ? 1 : FLUSH_N[fi]) * (0.85 + 0.3 * r()));
  const clusters = Array.from({ length: 2 + Math.floor(3 * r()) }, () => ({
    x: across() * 0.8 * HW,
    z: across() * 0.8 * HD,
  }));

  function foot(i: number) {
    const at = { x: 0, y: TUB.cake + 0.002, z: 0, side: false };
    if (blob) {
      const c = clusters[i % clusters.length];
      at.x = c.x + spread() * 0.06;
      at.z = c.z + spread() * 0.05;
      at.y += 0.012 * r();
    } else if (r() < 0.14) {
      at.side = true;
      // None at the back: nobody would see it.
      const wall = Math.floor(3 * r());
      const along = across();
      at.x = wall === 0 ? along * HW : (wall === 1 ? -1 : 1) * (TUB.w / 2 - WALL);
      at.z = wall === 0 ? TUB.d / 2 - WALL : along * HD;
      at.y = 0.012 + 0.045 * r();
    } else if (r() < 0.45) {
      const c = clusters[Math.floor(r() * clusters.length)];
      at.x = clamp(c.x + spread() * 0.07, -HW, HW);
      at.z = clamp(c.z + spread() * 0.06, -HD, HD);
    } else {
      at.x = across() * HW;
      at.z = across() * HD;
      if (r() < 0.5) {
        if (r() < 0.5) at.x = signOf(at.x) * (HW - 0.02 * r());
        else at.z = signOf(at.z) * (HD - 0.02 * r());
      }
    }
    return at;
  }

  /** Towards the light: the nearer to a wall, the more it leans outward. */
  function direction(x: number, z: number, side: boolean) {
    const lean = side ? 0.15 : 0.08 + 0.32 * r() * Math.min(1, Math.hypot(x / HW, z / HD));
    const away = Math.hypot(x, z) || 1;
    return normalize(vec((x / away) * lean + spread() * 0.12, 1, (z / away) * lean + spread() * 0.12));
  }

  return Array.from({ length: n }, (_, i) => {
    const { x, y, z, side } = foot(i);
    const dir = direction(x, z, side);
    const big = r() < 0.12 ? 1.25 + 0.2 * r() : 1;
    return {
      x,
      y,
      z,
      side,
      dir,
      delay: 1.1 * r(),
      size: (side ? 0.55 : 0.7 + 0.45 * r()) * big * FLUSH_SIZE[fi],
      len: side ? 0.55 : 0.75 + 0.5 * r(),
      thick: 0.8 + 0.4 * r(),
      rot: 6.28 * r(),
      droop: (look.droop ?? 0) * (0.5 + r()),
      blu: look.bruise && r() < 0.35 ? r() : 0,
      abort: !side && r() < 0.06,
      dr: r(),
      spot: r(),
    };
  });
}

/** How far a mushroom has grown: below 0 it has not started, at 1 it is grown. */
export const growthOf = (m: FlushMushroom, age: number, pinAt: number, span: number) =>
  (age - pinAt - (m.delay * span) / 4) / span;
