// Smoke at the mouths of those who taste: a few puffs that are used in turn.
import type { Object3D } from 'three';
import { clamp } from '../../core/rng';
import { smokeSprites } from '../../district/people/smoke';
import type { PedRecord, RigJoint } from '../../district/types';

const PUFFS = 14;
/** Seconds that a puff lasts, and between two. */
const LASTS = 2.2;
const EVERY = 0.6;
/** How high a mouth is, and how far before the middle of the body smoke leaves it. */
const MOUTH = { y: 1.55, ahead: 0.12 };
/** The same from the joint of a head: people with bones are of many heights. */
const LIPS = { y: 0.01, ahead: 0.2 };
const SIZE = 0.12;

export type StreetSmoke = ReturnType<typeof createStreetSmoke>;

export function createStreetSmoke(world: Object3D) {
  const puffs = smokeSprites(world, PUFFS, 0.85).map((s) => ({ s, life: 0 }));
  /** Seconds since the last puff, counted once for each who smokes. */
  let since = 0;

  /** With every puff in the air, nothing. */
  function puff({ o, rig }: PedRecord) {
    const free = puffs.find(({ life }) => life <= 0);
    if (!free) return;
    const { s } = free;
    const head = rig?.Head as RigJoint | undefined;
    const { y, ahead } = head ? LIPS : MOUTH;
    if (head) head.b.getWorldPosition(s.position).sub(world.position);
    else s.position.copy(o.position);
    s.position.x += ahead * Math.sin(o.rotation.y);
    s.position.y += y * (o.scale.y || 1);
    s.position.z += ahead * Math.cos(o.rotation.y);
    s.scale.setScalar(SIZE);
    s.visible = true;
    free.life = LASTS;
  }

  return {
    /** For each who smokes, every frame. */
    smoke(p: PedRecord, dt: number) {
      since += dt;
      if (since <= EVERY) return;
      since = 0;
      puff(p);
    },

    update(dt: number) {
      for (const one of puffs) {
        if (one.life <= 0) continue;
        one.life -= dt;
        const { s, life } = one;
        s.position.y += 0.35 * dt;
        s.position.x += 0.08 * dt;
        s.scale.setScalar(SIZE + (LASTS - life) * 0.22);
        s.material.opacity = 0.55 * clamp(life / LASTS, 0, 1);
        s.visible = life > 0;
      }
    },
  };
}
