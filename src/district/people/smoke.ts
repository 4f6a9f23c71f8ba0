// Smoke over the park's benches: a few puffs that are used in turn.
import { type Object3D, Sprite, SpriteMaterial } from 'three';
import { R } from '../frame';
import type { Site } from '../site';
import { tex } from '../surfaces';
import type { PedRecord } from '../types';

const PUFFS = 10;
/** At the height of a seated smoker's mouth, and so far before it. */
const MOUTH = { y: 1.32, ahead: 0.25 };

const unseen = () => {};

interface Puff {
  s: Sprite;
  /** Seconds. */
  age: number;
}

/** Sprites that share a picture, which is so opaque in its middle; nothing shows yet. */
export function smokeSprites(world: Object3D, count: number, opaque: number): Sprite[] {
  const map = tex(64, 64, (g) => {
    const cloud = g.createRadialGradient(32, 32, 2, 32, 32, 30);
    cloud.addColorStop(0, `rgba(235, 235, 230, ${opaque})`);
    cloud.addColorStop(1, 'rgba(235, 235, 230, 0)');
    g.fillStyle = cloud;
    g.fillRect(0, 0, 64, 64);
  });
  return Array.from({ length: count }, () => {
    const s = new Sprite(new SpriteMaterial({ map, transparent: true, depthWrite: false, opacity: 0 }));
    s.visible = false;
    s.raycast = unseen;
    s.userData.noCollide = true;
    world.add(s);
    return s;
  });
}

export function createParkSmoke({ world }: Site) {
  const pSmoke: Puff[] = smokeSprites(world, PUFFS, 0.8).map((s) => ({ s, age: 0 }));
  let next = 0;

  /** For somebody on a bench. */
  function parkSmokeTick(p: PedRecord, dt: number) {
    if (!p.smoke || p.sitW < 0.8) return;
    p.smT = (p.smT ?? 0) - dt;
    if (p.smT > 0) return;
    p.smT = 1.1 + 1.6 * R();
    const puff = pSmoke[next];
    next = (next + 1) % PUFFS;
    puff.age = 0;
    puff.s.visible = true;
    const { position, rotation } = p.o;
    const { y, ahead } = MOUTH;
    puff.s.position.set(
      position.x + ahead * Math.sin(rotation.y),
      y,
      position.z + ahead * Math.cos(rotation.y),
    );
  }

  return { pSmoke, parkSmokeTick, smokeTick: (dt: number) => pSmokeUpdate(pSmoke, dt) };
}
export type ParkSmoke = ReturnType<typeof createParkSmoke>;

/** Lets the smoke over the benches rise, spread and vanish. */
export function pSmokeUpdate(puffs: readonly Puff[], dt: number) {
  for (const puff of puffs) {
    const { s } = puff;
    if (!s.visible) continue;
    puff.age += dt;
    const k = puff.age / 3.2;
    if (k >= 1) {
      s.visible = false;
      continue;
    }
    s.position.y += 0.32 * dt;
    s.position.x += 0.08 * dt;
    s.scale.setScalar(0.18 + 0.7 * k);
    s.material.opacity = 0.55 * (1 - k);
  }
}
