// Dealing in the street: the player stops passers-by, lets them taste, sells them a little and wins them for the shop.
// The rolling table and machine belong to it, for what is rolled there is given away here.

import { type Camera, Vector3 } from 'three';
import { accInit } from '../core/acc';
import { ROOM } from '../core/layout';
import type { book } from '../core/ledger';
import type { Random } from '../core/rng';
import type { GameState, JarRecord } from '../core/types';
import type { DistrictApi } from '../district/district';
import { acrossWall } from '../district/entrance';
import type { CarryApi } from '../player/carry';
import type { FpsApi } from '../player/fps';
import { hidePause } from '../player/pausecard';
import type { StuffApi } from '../player/stuff';
import type { NearHint } from '../player/types';
import type { SalesApi } from '../shop/sales';
import { createRoll } from './roll';
import { createRollFurniture } from './roll-furniture';
import { createFans } from './street-fans';
import { createGoods } from './street-goods';
import { createStreetHint } from './street-hint';
import { createStreetSmoke } from './street-smoke';
import type { Passerby } from './street-state';
import { createTalks, eyeInCity } from './street-talk';

export interface StreetContext {
  G: () => GameState | null | undefined;
  D: Pick<DistrictApi, 'world' | 'peds' | 'bubble' | 'goShop'>;
  /** There may be no shop. */
  sales?: Pick<SalesApi, 'trueQ' | 'sugg' | 'jointPrice' | 'enterChance' | 'accShown' | 'accRacks'> | null;
  /** The player's eyes. */
  camera: Camera;
  /** Markup. */
  toast: (markup: string, ok?: boolean) => void;
  esc: (value: unknown) => string;
  book: typeof book;
  jarColor: (jar: JarRecord) => string;
  fps: Pick<FpsApi, 'lock' | 'unlock' | 'touch'>;
  stuff: Pick<StuffApi, 'markDirty' | 'deliver'> & { carry: Pick<CarryApi, 'movables'> };
  /** Money or stock has changed. */
  onChange: () => void;
  save: () => unknown;
  random?: Random;
}

export type StreetApi = ReturnType<typeof createStreet>;

/** Metres: how far off people are aimed at, at which height, and within which a talk goes on without aiming. */
const AIM = { from: 0.3, to: 2.8, y: 1.25 };
const EARSHOT = 3.5;

const ahead = new Vector3();
const chest = new Vector3();
const head = new Vector3();

export function createStreet(ctx: StreetContext) {
  const { G, D, sales, camera, toast, esc, fps, stuff, random = Math.random } = ctx;
  const peds = D.peds as Passerby[];
  const now = G();
  if (now) accInit(now);

  const roll = createRoll({
    G,
    toast,
    esc,
    jarColor: ctx.jarColor,
    trueQ: (jar) => (sales ? sales.trueQ(jar) : (jar.q ?? 0.6)),
    onChange() {
      ctx.onChange();
      stuff.markDirty();
    },
    onOpen() {
      fps.unlock();
      hidePause();
    },
    onClose() {
      hidePause();
      if (!fps.touch) fps.lock();
      void ctx.save();
    },
  });
  const smoke = createStreetSmoke(D.world);
  const rolling = createRollFurniture({ G, roll, sales, stuff, toast, esc });
  const goods = createGoods(ctx);
  const fans = createFans(ctx, random);
  const talks = createTalks(ctx, { goods, fans, smoke }, random);
  const hint = createStreetHint(esc, goods, talks);

  /** Nobody outside is heard in there. */
  function inGrowRoom() {
    const { x, z } = camera.getWorldPosition(head);
    return Math.abs(x) < ROOM.w / 2 && Math.abs(z) < ROOM.d / 2;
  }

  /** Who stands under the crosshair; the nearest of several. */
  function aimed(): Passerby | null {
    if (inGrowRoom()) return null;
    const eye = eyeInCity(camera);
    camera.getWorldDirection(ahead);
    let nearest: Passerby | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const p of peds) {
      // Whoever lies there or runs from a blow is in no mood to talk.
      if (!p.o.visible || p.phase !== 'walk' || p.cust || p.hurt) continue;
      // Through the shop's window the sign that hangs there could not be turned.
      if (acrossWall(eye, p.o.position)) continue;
      chest.copy(p.o.position).sub(eye);
      chest.y += AIM.y * (p.o.scale.y || 1);
      const a = chest.dot(ahead);
      if (a < AIM.from || a > AIM.to || a >= least) continue;
      if (chest.addScaledVector(ahead, -a).length() > 0.5 + 0.06 * a) continue;
      nearest = p;
      least = a;
    }
    return nearest;
  }

  return {
    /** Every frame of walking, after the city has moved its people; in simulated seconds. */
    tick(dt: number) {
      if (!G()) return;
      rolling.tick(dt);
      smoke.update(dt);
      for (const p of peds) {
        talks.tick(p, dt);
        fans.tick(p, dt);
      }
    },

    /** The one the player talks to, or else aims at. */
    nearest(): NearHint | null {
      const g = G();
      if (!g || roll.isOpen) return null;
      const { partner } = talks;
      const p = partner && talks.distance(partner) < EARSHOT ? partner : aimed();
      return p && hint(g, p);
    },

    furnHint: rolling.furnHint,
    furnKey: rolling.furnKey,
    roll,
    get busy() {
      return roll.isOpen;
    },
  };
}
