// The coffee shop's hall as a place to work in: it grows, its furniture is carried, and the player serves at the till.
import { Box3, Vector3 } from 'three';
import { closest } from '../player/crosshair';
import { screens } from '../player/sight';
import type { NearHint } from '../player/types';
import { inR, OFF, SHOPG } from './frame';
import { LADY } from './hall/counters';
import { createDust } from './hall/dust';
import { createExpansion } from './hall/expansion';
import { createLokal } from './hall/lokal';
import { createHallPieces } from './hall/pieces';
import { createCounterSwap } from './hall/swap';
import type { Interior } from './interior';
import { YARD } from './layout';
import type { People } from './people';
import type { Site } from './site';
import type { Interaction } from './types';

/** The till on the counter, round the point from which the register's reach is measured. */
const TILL = new Box3(new Vector3(-0.17, -0.1, -0.14), new Vector3(0.17, 0.21, 0.07));

/** The coffee machine's middle above the counter. */
const HALF = 0.27;
/** Metres from the eyes, and the cosine of how far beside the crosshair a thing is still looked at. */
const VIEW = { reach: 2.2, cone: 0.9 };
const middle = new Vector3();

const NOBODY = '<b>Kasa</b><span>nikt nie czeka w kolejce</span>';

/** Whoever is in the hall, behind its open back door or before its windows sees it in full. */
const MIDDLE = 2.5;
const NEAR = 11;

export type Hall = ReturnType<typeof createHall>;

export function createHall(site: Site, interior: Interior, people: Pick<People, 'waiting' | 'serve'>) {
  const { ctx, camL, interact } = site;
  const { lada, hooks, setLada, register, fine, espresso } = interior;
  const dust = createDust(site);
  hooks.puff = dust.puff;
  const pieces = createHallPieces(site, interior);
  const growth = createExpansion({ site, interior, puff: dust.puff, syncFloor: pieces.syncFloor });
  const { SHOP, applyShopLevel, buyExp } = growth;
  const { useLada, grow } = createCounterSwap(site, interior);

  const regIt: Interaction = {
    pos: new Vector3(SHOPG.regX, 1.2, 0.85),
    r: 1.9,
    text() {
      const p = people.waiting();
      return ctx.sales?.registerHint(p?.cust, p?.order) ?? NOBODY;
    },
    act: people.serve,
  };

  screens.push(TILL.clone().translate(regIt.pos).translate(OFF));

  // First in the list: it wins where two things are equally far.
  interact.unshift(regIt);

  /** Behind the counter both are always near: they have something to say only to whoever looks at them. */
  const things = [regIt, espresso.advice];
  const middleOf = (thing: Interaction) =>
    thing === regIt ? middle.addVectors(regIt.pos, OFF) : espresso.g.localToWorld(middle.set(0, HALF, 0));

  /** What the hall offers to the player from where the camera is. */
  function nearest(): NearHint | null {
    // The espresso machine stands so close to the register that its advice would hide whoever waits there.
    if (regIt.pos.distanceTo(camL) < regIt.r && people.waiting()) return hintOf(regIt);
    const meant = closest(ctx.camera, things, middleOf, VIEW);
    let best: Interaction | null = null;
    let least = Number.POSITIVE_INFINITY;
    for (const it of interact) {
      const away = it.pos.distanceTo(camL);
      if (away >= it.r || away >= least) continue;
      if (things.includes(it) && it !== meant) continue;
      best = it;
      least = away;
    }
    return best && hintOf(best);
  }

  function hintOf({ text, act, msg }: Interaction): NearHint {
    const markup = typeof text === 'string' ? text : text();
    return {
      text: markup.startsWith('<b>') ? markup : `<b>${markup}</b>`,
      act: act ?? (() => msg && ctx.toast(msg)),
    };
  }

  return {
    nearest,
    onCarry: pieces.onCarry,
    canTake: pieces.canTake,
    /** Once, when the models of its furniture have come or failed to. */
    furnish() {
      pieces.setupCarry();
      applyShopLevel();
    },
    /** Shows the hall of another game. */
    reload() {
      applyShopLevel();
      setLada(ctx.state().lada ?? 'maly');
      pieces.loadLayout();
    },
    /** Every frame; `dt` is simulated seconds. */
    update(dt: number) {
      growth.updateWalls(dt);
      dust.update(dt);
      grow(dt);
      const near = Math.abs(camL.z - MIDDLE) < NEAR;
      for (const part of fine) part.visible = near;
      pieces.update(near);
      register.update(dt, people.waiting());
    },
    buyExp,
    /** The laptop's tab. */
    lokal: createLokal({ ctx, SHOP, lada, buyExp, useLada }),
    get level() {
      return SHOP.level;
    },
    /** The counter's share of the shop's atmosphere. */
    get ladaVibe() {
      return LADY[lada.type].vibe;
    },
  };
}

/** The name of the place in which a point of the world lies. */
export function zoneName(p: Vector3): string {
  const x = p.x - OFF.x;
  const z = p.z - OFF.z;
  if (inR([YARD.x0, YARD.x1, YARD.z0, -10.2], x, z)) return 'Podwórko';
  if (inR([-6.1, 6.1, -10.3, -2], x, z)) return 'Zaplecze z uprawą';
  if (x > SHOPG.xL && x < SHOPG.xR && z < 8) return z < 0.6 ? 'Coffee shop · za ladą' : 'Coffee shop';
  return 'Ulica';
}
