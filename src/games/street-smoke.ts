// Smoke at the mouths of those who taste: a few puffs that are used in turn.
import { type Object3D, Sprite, SpriteMaterial } from 'three';
import { clamp } from '../core/rng';
import { tex } from '../district/surfaces';
import type { PedRecord, RigJoint } from '../district/types';

const PUFFS = 14;
/** Seconds that a puff lasts, and between two. */
const LASTS = 2.2;
const EVERY = 0.6;
/** How high a mouth is, and how far before the middle of the body smoke leaves it. */
const MOUTH = { y: 1.55, ahead: 0.12 };
/** The same from the joint of a head: people with bones are of many heights. */
const LIPS = { y: 0.01, ahead: 0.2 };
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
