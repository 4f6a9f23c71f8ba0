// Smoke at the mouths of those who taste: a few puffs that are used in turn.
import { type Object3D, Sprite, SpriteMaterial } from 'three';
import { clamp } from '../core/rng';
import { tex } from '../district/surfaces';
import type { PedRecord } from '../district/types';

const PUFFS = 14;
/** Seconds that a puff lasts, and between two. */
const LASTS = 2.2;
const EVERY = 0.6;
/** Of somebody of usual height: how high the mouth is, and how far before the middle of the body. */
const MOUTH = { y: 1.55, ahead: 0.12 };
const SIZE = 0.12;

const unseen = () => {};

export type StreetSmoke = ReturnType<typeof createStreetSmoke>;

export function createStreetSmoke(world: Object3D) {
  const map = tex(64, 64, (g) => {
    const cloud = g.createRadialGradient(32, 32, 2, 32, 32, 30);
    cloud.addColorStop(0, 'rgba(235, 235, 230, 0.85)');
    cloud.addColorStop(1, 'rgba(235, 235, 230, 0)');
    g.fillStyle = cloud;
    g.fillRect(0, 0, 64, 64);
  });
  const puffs = Array.from({ length: PUFFS }, () => {
    const s = new Sprite(new SpriteMaterial({ map, transparent: true, depthWrite: false, opacity: 0 }));
    s.visible = false;
    s.raycast = unseen;
    s.userData.noCollide = true;
    world.add(s);
    return { s, life: 0 };
  });
  /** Seconds since the last puff, counted once for each who smokes. */
  let since = 0;

  /** With every puff in the air, nothing. */
  function puff({ o: { position, rotation, scale } }: PedRecord) {
    const free = puffs.find(({ life }) => life <= 0);
    if (!free) return;
    const h = rotation.y;
    free.life = LASTS;
    free.s.position.set(
      position.x + MOUTH.ahead * Math.sin(h),
      position.y + MOUTH.y * (scale.y || 1),
      position.z + MOUTH.ahead * Math.cos(h),
    );
    free.s.scale.setScalar(SIZE);
    free.s.visible = true;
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
