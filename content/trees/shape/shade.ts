import { add, clamp, scale, type Vec3 } from '../../kit/vector';
import type { Spray } from '../grow/sprays';

const CELL = 0.4;
const REACH = 9;
const RAYS = 24;
/** How much of the light one spray in a cell takes away, for a square metre of its size. */
const DENSE = 0.22;

const key = (at: Vec3) => at.map((x) => Math.round(x / CELL)).join();

/** Tells which share of the sky's light comes through the leaves to a place. */
export function sky(leaves: readonly Spray[]): (at: Vec3) => number {
  const cells = new Map<string, number>();
  for (const { at, along, across } of leaves) {
    const area = Math.hypot(...along) * Math.hypot(...across) * 2;
    for (const part of [0.2, 0.5, 0.8]) {
      const cell = key(add(at, scale(along, part)));
      cells.set(cell, (cells.get(cell) ?? 0) + (area * DENSE) / 3);
    }
  }
  const rays = Array.from({ length: RAYS }, (_, i): Vec3 => {
    const y = 1 - (1.4 * (i + 0.5)) / RAYS;
    const turn = i * 2.39996;
    const level = Math.sqrt(1 - y * y);
    return [Math.cos(turn) * level, y, Math.sin(turn) * level];
  });
  const weights = rays.map(([, y]) => 0.6 + y);
  const all = weights.reduce((a, b) => a + b);
  return (at) => {
    let light = 0;
    rays.forEach((ray, i) => {
      let shade = 0;
      for (let step = 1; step <= REACH; step++)
        shade += cells.get(key(add(at, scale(ray, step * CELL)))) ?? 0;
      light += Math.exp(-shade) * weights[i];
    });
    return clamp(light / all);
  };
}
