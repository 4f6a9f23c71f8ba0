// The player's feet: whoever walks into something small on the floor kicks it, and whoever runs into a carton knocks it
// away with all that stands on it.
import { Vector3 } from 'three';
import type { CarryApi } from '../carry';
import type { Movable } from '../types';
import { isLoose, type Launch } from './world';

export interface KicksContext {
  carry: CarryApi;
  playerPos: () => { x: number; y: number; z: number };
  groundY: (x: number, z: number) => number;
  kgOf: (m: Movable) => number;
}

/** From the middle of the player to what the feet touch; the walker stops up to a step before it. */
const FEET = 0.3;
/** Half of a small thing. */
const SMALL = 0.06;
/** m/s from which a thing is kicked, and from which one that blocks the way is. */
const WALKS = 0.7;
const RUNS = 3;
/** On the floor, not on a board above it. */
const ON_FLOOR = 0.04;
/** Seconds before the same thing is kicked again. */
const AGAIN = 0.3;

export function createKicks(
  { carry, playerPos, groundY, kgOf }: KicksContext,
  kick: (m: Movable, how: Launch) => void,
) {
  const last = new Vector3();
  const v = new Vector3();
  let time = 0;
  /** Length of the frame before, in seconds: its walking led to where the player is now. */
  let before = 0;
  const kicked = new WeakMap<Movable, number>();

  function reached({ obj: { position: p }, col }: Movable, x: number, z: number, feet: number): boolean {
    // While it flies it has no rectangle.
    const besideX = col ? Math.max(col.x0 - x, 0, x - col.x1) : Math.max(Math.abs(p.x - x) - SMALL, 0);
    const besideZ = col ? Math.max(col.z0 - z, 0, z - col.z1) : Math.max(Math.abs(p.z - z) - SMALL, 0);
    if (Math.hypot(besideX, besideZ) > feet) return false;
    return Math.abs(p.y - groundY(p.x, p.z)) < ON_FLOOR && (p.x - x) * v.x + (p.z - z) * v.z > 0;
  }

  const stack = (m: Movable): Movable[] => [m, ...carry.onTop(m).filter(isLoose).flatMap(stack)];

  /**
   * `up` is its height above the floor: the body meets the upper parts of a stack with more force than the feet the
   * lower ones, so that it topples.
   */
  function push(m: Movable, up: number, speed: number) {
    const share = Math.min(1.3, 1 + 0.4 * up) / (1 + kgOf(m) / 12);
    const how = new Vector3(v.x, 0, v.z).multiplyScalar(share);
    how.y = 0.25 * speed * share;
    kick(m, { v: how, spin: new Vector3(v.z, 0, -v.x).multiplyScalar(m.opt.block ? 0.4 : 2) });
  }

  return (dt: number) => {
    // Two frames may bear the same time.
    if (!dt) return;
    const { x, y, z } = playerPos();
    const took = before;
    before = dt;
    time += dt;
    const [dx, dz] = [(x - last.x) / took, (z - last.z) / took];
    last.set(x, y, z);
    // Whoever was put somewhere else has not walked there.
    if (!took || Math.hypot(dx, dz) > 8) {
      v.set(0, 0, 0);
      return;
    }
    // The walker has stopped by the time that a carton is reached: the speed before it counts.
    const share = Math.min(1, 8 * took);
    v.x += (dx - v.x) * share;
    v.z += (dz - v.z) * share;
    const speed = Math.hypot(v.x, v.z);
    if (speed < WALKS) return;
    for (const m of carry.movables.values()) {
      if (!isLoose(m) || m === carry.held || !m.obj.parent) continue;
      if (speed < (m.opt.block ? RUNS : WALKS) || !reached(m, x, z, FEET + speed * dt)) continue;
      if (time - (kicked.get(m) ?? -AGAIN) < AGAIN) continue;
      kicked.set(m, time);
      for (const one of stack(m)) push(one, one.obj.position.y - y, speed);
    }
  };
}
