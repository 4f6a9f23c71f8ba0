// Wild flowers in clusters on the lawns: stems, heads and, for some, a centre in another colour.
import { type Color, CylinderGeometry, type InstancedMesh, SphereGeometry } from 'three';
import { type Random, TAU } from '../../core/rng';
import type { TreeSlot } from '../types';
import { batch, lookOf } from './batch';
import { LAWNS, treeHit, treesOn, within } from './lawns';

/**
 * Everything that flowers of one kind have in common; size, tilt and brightness then differ from
 * flower to flower.
 */
interface FlowerKind {
  color: string;
  /** Of the head. */
  radius: number;
  stem: number;
  /** Chance of a cluster to be of this kind. */
  share: number;
  centre?: string;
  /** At most so many stand together. */
  most: number;
}

/**
 * The shares add up to 1, and `kind` counts on that: with a smaller sum, the last kind would take
 * the rest.
 */
const FL: readonly FlowerKind[] = [
  { color: '#f2efe6', radius: 0.021, stem: 0.13, share: 0.45, centre: '#e2b93b', most: 14 },
  { color: '#e2b92a', radius: 0.024, stem: 0.17, share: 0.25, most: 14 },
  { color: '#a88fbd', radius: 0.017, stem: 0.12, share: 0.18, most: 14 },
  { color: '#b8332c', radius: 0.03, stem: 0.32, share: 0.05, centre: '#2a1d17', most: 5 },
  { color: '#e6e2f0', radius: 0.016, stem: 0.11, share: 0.07, most: 14 },
];
const CLUSTERS = { full: 75, lite: 35 };
const FEWEST = 3;

interface Flower {
  x: number;
  y: number;
  z: number;
  t: FlowerKind;
  /** Height of the stem. */
  h: number;
}

/**
 * Sows the flowers, then draws three batches from the same records. Tilt, radius and brightness
 * are drawn here once for each flower, since stem, head and centre must agree on them.
 */
export function plantFlowers(r: Random, trees: readonly TreeSlot[], lite: boolean) {
  const flowers = sown(r, trees, lite ? CLUSTERS.lite : CLUSTERS.full).map((f) => ({
    ...f,
    tx: 0.25 * (r() - 0.5),
    tz: 0.25 * (r() - 0.5),
    r0: f.t.radius * (0.8 + 0.4 * r()),
    turn: 6 * r(),
    light: 0.08 * (r() - 0.5),
  }));
  type Standing = (typeof flowers)[number];

  // One metre high with its foot at the origin, so that `scale.y` is the height in metres and a
  // tilt swings the stem about its foot.
  const stem = new CylinderGeometry(0.0018, 0.0025, 1, 3).translate(0, 0.5, 0);
  const stems = batch({ geometry: stem, material: lookOf({ color: '#4c6a2c' }) }, flowers, (o, f) => {
    o.position.set(f.x, f.y, f.z);
    o.rotation.set(f.tx, 0, f.tz);
    o.scale.y = f.h;
  });
  // Where a tilted stem ends. The tilt is at most 0.125, so the loss of height is ignored: a stem
  // of 0.2 m leans 25 mm to the side but loses under 2 mm.
  const onTop = ({ x, y, z, h, tx, tz }: Standing) =>
    [x - h * Math.sin(tz), y + h, z + h * Math.sin(tx)] as const;
  const heads = batch(
    { geometry: new CylinderGeometry(1, 0.35, 0.35, 7), material: lookOf() },
    flowers,
    (o, f) => {
      o.position.set(...onTop(f));
      o.rotation.set(2 * f.tx, f.turn, 2 * f.tz);
      o.scale.setScalar(f.r0);
    },
    (c: Color, f) => c.set(f.t.color).offsetHSL(0, 0, f.light),
  );
  // Only kinds with a `centre` get one, so this batch has fewer instances than the other two. An
  // index here does not match one in `heads`.
  const centres = batch(
    { geometry: new SphereGeometry(1, 6, 4).scale(1, 0.5, 1), material: lookOf() },
    flowers.filter((f) => f.t.centre),
    (o, f) => {
      o.position.set(...onTop(f));
      o.position.y += 0.15 * f.r0;
      o.scale.setScalar(0.38 * f.r0);
    },
    (c: Color, f) => c.set(f.t.centre ?? f.t.color),
  );
  const meshes: InstancedMesh[] = [stems, heads, centres];
  return { count: flowers.length, meshes };
}

function sown(r: Random, trees: readonly TreeSlot[], clusters: number): Flower[] {
  const flowers: Flower[] = [];
  for (const lawn of LAWNS) {
    const near = treesOn(lawn, trees);
    for (let i = 0; i < clusters; i++) {
      const cx = lawn.x0 + (lawn.x1 - lawn.x0) * r();
      const cz = lawn.z0 + (lawn.z1 - lawn.z0) * r();
      const t = kind(r());
      // From 3 to `most`, both included: for 14 it is 3 plus 0 to 11.
      const n = FEWEST + Math.floor((t.most - FEWEST + 1) * r());
      for (let k = 0; k < n; k++) {
        const a = TAU * r();
        // The root spreads the flowers evenly over the disc; without it they would crowd in its
        // middle.
        const d = 0.45 * Math.sqrt(r());
        const x = cx + d * Math.cos(a);
        const z = cz + d * Math.sin(a);
        // A flower that falls here is not replaced, so a cluster at a path may have fewer than
        // `FEWEST`, or none.
        if (!within(lawn, x, z) || lawn.out(x, z) || treeHit(near, x, z)) continue;
        flowers.push({ x, y: lawn.y, z, t, h: t.stem * (0.7 + 0.6 * r()) });
      }
    }
  }
  return flowers;
}

/**
 * Takes the shares off the draw until nothing is left. For 0.5: less 0.45 leaves 0.05, less 0.25
 * is below zero, so it is the second kind.
 */
function kind(draw: number): FlowerKind {
  let left = draw;
  for (const k of FL) {
    left -= k.share;
    if (left <= 0) return k;
  }
  // Reached when rounding leaves a tiny rest after the last share.
  return FL[FL.length - 1];
}
