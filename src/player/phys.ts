// Loose things fall, fly, roll and break. The physics engine is large and comes on its own once the room is up; until
// then nothing can be thrown, and what would fall is set down.
import type { PerspectiveCamera, Scene, Vector3 } from 'three';
import type { Sfx } from './audio';
import type { CarryApi } from './carry';
import { type Engine, loadEngine } from './phys/engine';
import { createKicks } from './phys/kicks';
import { type Hull, hullOf } from './phys/shapes';
import { createShards } from './phys/shards';
import { standsAt } from './phys/solids';
import { dropFrom, raise, strength, throwFrom } from './phys/throw';
import { createLoose, isLaden, type Launch, type Loose } from './phys/world';
import type { BreakEffect } from './stuff/throws';
import type { Collider, Movable } from './types';

export interface PhysContext {
  scene: Scene;
  camera: PerspectiveCamera;
  carry: CarryApi;
  /** Floor rectangles of everything that never moves. */
  walls: () => readonly Collider[];
  /** True inside any of them grown by `r`. */
  hitWall: (x: number, z: number, r: number) => boolean;
  groundY: (x: number, z: number) => number;
  /** None under the open sky. */
  ceilingY: (x: number, z: number) => number | null;
  /** The player's feet. */
  playerPos: () => { x: number; y: number; z: number };
  sfx: Pick<Sfx, 'glass' | 'thud'>;
  toast: (markup: string, ok?: boolean) => void;
  /** True, or why not. */
  isThrowable: (m: Movable | null) => true | string;
  kgOf: (m: Movable) => number;
  /** The impact in m/s that breaks it; 0 for what never does. */
  fragileOf: (m: Movable) => number;
  /** A thing that flew lies still. */
  onRest: (m: Movable) => void;
  /** It broke at this speed and is gone; what is returned is to be drawn. */
  onBreak: (m: Movable, v: number) => BreakEffect;
  /** Stands a thing on what is right below it. */
  setDown: (m: Movable) => void;
}

export function createPhys(ctx: PhysContext) {
  const { carry, camera } = ctx;
  const shards = createShards(ctx.scene);
  const kicks = createKicks(ctx, (m, how) => {
    start(m, how);
    ctx.sfx.thud(how.v?.length(), m.type === 'box', m.obj.position.distanceTo(camera.position));
  });
  let engine: Engine | null = null;
  /** There is a world only while something moves in it. */
  let loose: Loose | null = null;
  /** What is about to be thrown, and for how long by now. */
  let charged: { m: Movable; hull: Hull } | null = null;
  let time = 0;

  function start(m: Movable, how?: Launch) {
    if (!engine) return;
    loose ??= createLoose({ ...ctx, shards }, engine);
    loose.add(m, how);
  }

  /** Lets go of the held thing where the hands are. */
  function release(pull: number): Movable | null {
    const { held } = carry;
    if (!held || !engine || ctx.isThrowable(held) !== true) return null;
    raise(held.obj, hullOf(held.obj), camera, pull, taken);
    return carry.release();
  }

  const taken = (place: Vector3, r: number) => standsAt(ctx, place, r);

  return {
    /** Once the room is up. Without the engine things are set down. */
    async load() {
      try {
        engine = await loadEngine();
      } catch (e) {
        console.warn('fizyka', e);
      }
    },
    /** Every frame while the game isn't paused. */
    step(dt: number) {
      if (charged?.m !== carry.held) charged = null;
      if (charged) {
        time += dt;
        raise(charged.m.obj, charged.hull, camera, strength(time), taken);
      }
      if (engine) kicks(dt);
      if (loose) {
        loose.step(dt);
        if (loose.idle) {
          loose.free();
          loose = null;
        }
      }
      shards.update(dt);
    },
    startCharge() {
      const { held } = carry;
      if (!held || !engine) return;
      const may = ctx.isThrowable(held);
      if (may !== true) {
        ctx.toast(may, false);
        return;
      }
      charged = { m: held, hull: hullOf(held.obj) };
      carry.raised = true;
      time = 0;
    },
    get charging() {
      return charged !== null;
    },
    releaseCharge() {
      const power = strength(time);
      const m = charged?.m === carry.held ? release(power) : null;
      charged = null;
      carry.raised = false;
      if (m) start(m, throwFrom(m.obj.position, camera, power, ctx.kgOf(m)));
    },
    /** True when the held thing left the hands. */
    drop(): boolean {
      const m = release(0);
      if (!m) return false;
      charged = null;
      start(m, dropFrom(m.obj.position, camera, ctx.playerPos().y));
      return true;
    },
    /** Takes over a thing that has lost its hold. */
    settle(m: Movable) {
      if (engine && !isLaden(carry, m)) start(m);
      else ctx.setDown(m);
    },
  };
}
export type PhysApi = ReturnType<typeof createPhys>;
