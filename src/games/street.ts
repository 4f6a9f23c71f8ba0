// Dealing in the street: the player stops passers-by, lets them taste, sells them a little and wins them for the shop.
// The rolling table and machine belong to it, for what is rolled there is given away here.
import { type Camera, Vector3 } from 'three';
import { accInit } from '../core/acc';
import { inGrow } from '../core/layout';
import type { book } from '../core/ledger';
import type { Random } from '../core/rng';
import type { GameState, JarRecord } from '../core/types';
import type { DistrictApi } from '../district/district';
import { OFF } from '../district/frame';
import { acrossWall } from '../district/hall/entrance';
import { PHASES } from '../district/people/phases';
import type { CarryApi } from '../player/carry';
import { facing } from '../player/crosshair';
import type { FpsApi } from '../player/fps';
import { overWalk } from '../player/screen';
import type { StuffApi } from '../player/stuff';
import type { NearHint } from '../player/types';
import type { SalesApi } from '../shop/sales';
import { createRoll } from './roll';
import { createRollFurniture } from './roll/furniture';
import { createFans } from './street/fans';
import { createGoods } from './street/goods';
import { createStreetHint } from './street/hint';
import { createStreetSmoke } from './street/smoke';
import type { Passerby } from './street/state';
import { createTalks, eyeInCity } from './street/talk';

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
  fps: Pick<FpsApi, 'lock' | 'unlock'>;
  stuff: Pick<StuffApi, 'markDirty' | 'deliver'> & { carry: Pick<CarryApi, 'movables'> };
  /** Money or stock has changed. */
  onChange: () => void;
  save: () => unknown;
  random?: Random;
}

export type StreetApi = ReturnType<typeof createStreet>;

const AIM = { from: 0.3, to: 2.8, wide: 0.5 };
/** Metres: the height at which people are aimed at, and within which a talk goes on without aiming. */
const CHEST = 1.25;
const EARSHOT = 3.5;

/** In the streets. Nobody is stopped who is getting on the tram, which would wait, or who is halfway through a door. */
function isOut({ phase, over, portal, path }: Passerby) {
  const { listens } = PHASES[phase];
  const atHome = phase === 'exit' && portal?.door && path.length < 2;
  return listens === 'always' || (listens === 'on the way' && !over && !atHome);
}

const chest = new Vector3();
const head = new Vector3();

export function createStreet(ctx: StreetContext) {
  const { G, D, sales, camera, toast, esc, stuff, random = Math.random } = ctx;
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
    ...overWalk(ctx),
  });
  const smoke = createStreetSmoke(D.world);
  const rolling = createRollFurniture({ G, roll, sales, stuff, toast, esc });
  const goods = createGoods(ctx);
  const fans = createFans(ctx, random);
  const talks = createTalks(ctx, { goods, fans, smoke }, random);
  const hint = createStreetHint(esc, goods, talks);

  /** Nobody outside is heard in there. */
  const inGrowRoom = () => inGrow(camera.getWorldPosition(head));

  /** Where somebody is aimed at who can be talked to. */
  function chestOf(p: Passerby) {
    const { o, cust, hurt } = p;
    // Whoever lies there or runs from a blow is in no mood to talk.
    if (!o.visible || !isOut(p) || cust || hurt) return null;
    // Through the shop's window the sign that hangs there could not be turned.
    if (acrossWall(eyeInCity(camera), o.position)) return null;
    chest.addVectors(o.position, OFF).y += CHEST * (o.scale.y || 1);
    return chest;
  }

  const aimed = () => (inGrowRoom() ? null : facing(camera, peds, chestOf, AIM));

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
