// Pebbles along the paths of the lawns, and a few stones under their trees.
import { DodecahedronGeometry, type InstancedMesh } from 'three';
import { type Random, TAU } from '../../core/rng';
import { rng } from '../frame';
import type { TreeSlot } from '../types';
import { batch, dented, lookOf } from './batch';
import { LAWNS, within } from './lawns';

/**
 * Pebbles for both lawns together; the stones under trees come on top of these.
 */
const PEBBLES = { full: 380, lite: 160 };
/** For each pebble wanted. */
const TRIES = 30;
/** Chance of one to lie away from the paths. */
const STRAY = 0.12;

interface Stone {
  x: number;
  y: number;
  z: number;
  /** Radius. */
  s: number;
}

/**
 * The shape draws from a generator of its own; places, turns and colours draw from `r`. All stones
 * share one dented shape and look different by turn and stretch.
 */
export function strewStones(r: Random, trees: readonly TreeSlot[], lite: boolean): InstancedMesh {
  const shape = rng(5);
  const stretch = () => 0.85 + 0.3 * shape();
  const geometry = dented(new DodecahedronGeometry(1), () => ({ x: stretch(), y: stretch(), z: stretch() }));
  return batch(
    { geometry, material: lookOf({ flatShading: true }), shadow: true },
    [...pebbles(r, lite ? PEBBLES.lite : PEBBLES.full), ...underTrees(r, trees)],
    (o, { x, y, z, s }) => {
      // The middle lies a quarter of the radius above the ground, so the stone is partly sunk: 1
      // cm for a radius of 4 cm.
      o.position.set(x, y + 0.25 * s, z);
      o.rotation.set(6 * r(), 6 * r(), 6 * r());
      o.scale.set(s * (1 + 0.5 * r()), s * (0.5 + 0.3 * r()), s);
    },
    (c) => c.setHSL(0.08 + 0.05 * r(), 0.04 + 0.06 * r(), 0.22 + 0.2 * r()),
  );
}

function pebbles(r: Random, wanted: number): Stone[] {
  const stones: Stone[] = [];
  // Bounded, since most points miss the edges: after 11400 tries for 380 pebbles it returns what
  // it has.
  for (let i = 0; i < TRIES * wanted && stones.length < wanted; i++) {
    const lawn = LAWNS[Math.floor(LAWNS.length * r())];
    const x = lawn.x0 + (lawn.x1 - lawn.x0) * r();
    const z = lawn.z0 + (lawn.z1 - lawn.z0) * r();
    if (lawn.out(x, z) || (!lawn.edge(x, z) && r() >= STRAY)) continue;
    // The product of two draws favours small ones: from 12 to 62 mm, but 24.5 mm on average.
    stones.push({ x, y: lawn.y, z, s: 0.012 + 0.05 * r() * r() });
  }
  return stones;
}

function underTrees(r: Random, trees: readonly TreeSlot[]): Stone[] {
  const stones: Stone[] = [];
  for (const tree of trees) {
    const lawn = LAWNS.find((l) => within(l, tree.x, tree.z));
    if (!lawn) continue;
    // Draws anew at each check. A first stone comes with a chance of 1.4 / 2.4, about 0.58, a
    // second after it with 0.4 / 2.4, about 0.17, and a third never, as the draw stays below 2.4.
    for (let made = 0; Math.floor(2.4 * r()) > made; made++) {
      const a = TAU * r();
      const d = 0.6 + 1.2 * r();
      const x = tree.x + d * Math.cos(a);
      const z = tree.z + d * Math.sin(a);
      if (!lawn.out(x, z)) stones.push({ x, y: lawn.y, z, s: 0.06 + 0.12 * r() });
    }
  }
  return stones;
}
