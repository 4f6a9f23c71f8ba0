// The hall grows: with each level that is bought, a crew pushes one side wall into the shop next door while the player
// looks on.
import { fmtB } from '../../core/ledger';
import { clamp, sstep } from '../../core/rng';
import { BAYS, type BayKey, ROOM_X } from '../building/bays';
import { params, SHOPG } from '../frame';
import { inShopL } from '../ground';
import type { Interior } from '../interior';
import { LAMP_ROOM, letDown } from '../interior/lamps';
import type { WallSide } from '../interior/walls';
import type { Site } from '../site';
import type { Dust } from './dust';
import { createHallPosters } from './posters';

export interface ExpansionRow {
  /** The wall that moves, and the front segment behind it. */
  side: WallSide;
  bay: BayKey;
  /** In zł. */
  cost: number;
  name: string;
  /** What has been there so far. */
  was: string;
  emo: string;
}

/** By the level that they lead to. */
export const EXP: Readonly<Record<number, ExpansionRow>> = {
  2: {
    side: 'R',
    bay: 'D',
    cost: 1500,
    name: 'Lokal obok po prawej',
    was: 'pusty lokal „do wynajęcia”',
    emo: '🪧',
  },
  3: {
    side: 'L',
    bay: 'B',
    cost: 3000,
    name: 'Lokal obok po lewej',
    was: 'zamknięty sklep z antykami',
    emo: '🏺',
  },
  4: { side: 'R', bay: 'E', cost: 5500, name: 'Narożnik po prawej', was: 'dawna pralnia', emo: '🧺' },
  5: {
    side: 'L',
    bay: 'A',
    cost: 9000,
    name: 'Narożnik po lewej',
    was: 'dawny fryzjer: cały parter budynku jest twój',
    emo: '💈',
  },
};
export const MAXLV = 5;

/** Floor of the hall in m². */
export function roomArea(level: number): number {
  const [left, right] = ROOM_X[level];
  return Math.round((right - left - 0.16) * 9.8);
}

export const playerInRoom = ({ camL: { x, z } }: Site) => inShopL(x, z);

export interface WallMove {
  lv: number;
  E: ExpansionRow;
  from: number;
  to: number;
  t: number;
}

/** Seconds: the crew knocks, the wall slides, the new lamps flicker. */
const KNOCKS = 1.1;
const SLIDES = 5.2;
const FLICKERS = 1.2;
/** The new lamps come down while the wall moves on by this much; the mouldings on it count as wall. */
const LOWERED = 0.22;
const WALL = 0.13;
/** Moments at which the lamps flash up before they stay on. */
const FLASHES = [0.1, 0.35, 0.5, 0.8, 0.95];
const FLASH = 0.08;

interface ExpansionContext {
  site: Site;
  interior: Interior;
  puff: Dust['puff'];
  /** Fits the floor on which things can be set down to the hall. */
  syncFloor(): void;
}

export type Expansion = ReturnType<typeof createExpansion>;

export function createExpansion({ site, interior, puff, syncFloor }: ExpansionContext) {
  const { ctx } = site;
  const { SW, setWallX, bayState, bayLamps, fillL } = interior;
  const posters = createHallPosters(ctx);
  const SHOP = {
    level: startLevel(),
    anim: null as WallMove | null,
    /** Levels that are paid for and wait for the player to come and see, oldest first. */
    pending: [] as number[],
    flick: [] as { k: BayKey; t: number }[],
  };

  function startLevel() {
    const level = Number(params.get('poziom') ?? ctx.state().level);
    return clamp(Math.floor(level) || 1, 1, MAXLV);
  }

  function buyExp(level: number): boolean {
    const E = EXP[level];
    if (!E || level !== SHOP.level + 1) return false;
    if (!ctx.money.spend(E.cost, 'Rozbudowa lokalu', `${E.name} (${E.was})`)) {
      ctx.toast(`Za mało pieniędzy: rozbudowa kosztuje ${fmtB(E.cost)}.`, false);
      return false;
    }
    SHOP.level = SHOPG.level = ctx.state().level = level;
    SHOP.pending.push(level);
    ctx.toast(
      `✍️ Umowa podpisana: ${E.name.toLowerCase()} jest twój. Wejdź do sali: ekipa przesunie ścianę na twoich oczach.`,
    );
    return true;
  }

  function startExp(lv: number) {
    const E = EXP[lv];
    const left = E.side === 'L';
    // From within nobody sees the front change.
    bayState(E.bay, true, false);
    letDown(bayLamps[E.bay], 0);
    const [from, to] = [SW[E.side].x, ROOM_X[lv][left ? 0 : 1]];
    SHOP.anim = { lv, E, from, to, t: 0 };
    posters.moveTo(E.side, from, to);
    SW[E.side].g.userData.slides = true;
    const where = E.was.startsWith('pusty') ? 'pustego lokalu obok' : 'lokalu obok';
    ctx.toast(`🧱 Ekipa remontowa wchodzi do ${where}: ściana jedzie w ${left ? 'lewo' : 'prawo'}…`);
  }

  /** Every frame; `dt` is simulated, so that the crew rests while the game is paused. */
  function updateWalls(dt: number) {
    if (!SHOP.anim && SHOP.pending.length && playerInRoom(site)) startExp(SHOP.pending.shift() as number);
    if (SHOP.anim) {
      SHOP.anim.t += dt;
      if (SHOP.anim.t < KNOCKS) knock(SHOP.anim, dt);
      else slide(SHOP.anim, dt);
    }
    flicker(dt);
  }

  function knock({ E, from, t }: WallMove, dt: number) {
    const hard = (t > 0.35 && t < 0.55) || t > 0.8;
    SW[E.side].g.position.x = from + Math.sin(70 * t) * 0.006 * (hard ? 1 : 0.2);
    if (Math.random() < 8 * dt) puff(from, -1.5, 7.6, true);
  }

  function slide({ lv, E, from, to, t }: WallMove, dt: number) {
    const k = Math.min(1, (t - KNOCKS) / SLIDES);
    const eased = k < 0.5 ? 2 * k * k : 1 - (2 - 2 * k) ** 2 / 2;
    const x = k < 1 ? from + (to - from) * eased : to;
    setWallX(E.side, x);
    posters.follow(E.side, x, to);
    SW[E.side].g.position.y = k < 1 ? Math.sin(80 * t) * 0.003 * (1 - k) : 0;
    if (E.side === 'L') SHOPG.xL = Math.min(SHOPG.xL, x);
    else SHOPG.xR = Math.max(SHOPG.xR, x);
    fitRoom();
    // The wall would cut through lamps that hang there already.
    const lamps = bayLamps[E.bay];
    letDown(lamps, sstep(0, LOWERED, Math.abs(x) - WALL - Math.abs(lamps.x) - LAMP_ROOM));
    if (Math.random() < 7 * dt) puff(x, -1.8, 7.8);
    if (k < 1) return;
    SHOP.anim = null;
    SW[E.side].g.userData.slides = false;
    SHOP.flick.push({ k: E.bay, t: 0 });
    const area = roomArea(lv);
    ctx.toast(
      `✨ Gotowe! Sala większa o ok. ${area - roomArea(lv - 1)} m² (razem ${area} m²). Nowe okno od ulicy, lampy już świecą. Wstaw meble z laptopa.`,
    );
  }

  function flicker(dt: number) {
    for (let i = SHOP.flick.length - 1; i >= 0; i--) {
      const lamps = SHOP.flick[i];
      lamps.t += dt;
      bayState(lamps.k, true, lit(lamps.t));
      if (lamps.t > FLICKERS) SHOP.flick.splice(i, 1);
    }
  }

  /** Light, floor and obstacles follow the side walls. */
  function fitRoom() {
    fillUpdate();
    syncFloor();
    site.moved();
  }

  function fillUpdate() {
    const { xL, xR } = SHOPG;
    const [left, right] = ROOM_X[1];
    fillL.L.position.x = (xL + left) / 2;
    fillL.R.position.x = (xR + right) / 2;
    fillL.L.intensity = brightness(left - xL);
    fillL.R.intensity = brightness(xR - right);
  }

  /** Shows the hall as the game has it, without a crew. */
  function applyShopLevel() {
    SHOP.anim = null;
    SHOP.pending.length = SHOP.flick.length = 0;
    const level = startLevel();
    const [xL, xR] = ROOM_X[level];
    SHOP.level = level;
    Object.assign(SHOPG, { level, xL, xR });
    setWallX('L', xL);
    setWallX('R', xR);
    posters.catchUp(level);
    for (const { g } of [SW.L, SW.R]) {
      g.position.y = 0;
      g.userData.slides = false;
    }
    for (const { k, lvl } of BAYS) {
      bayState(k, level >= lvl);
      letDown(bayLamps[k], 1);
    }
    fitRoom();
  }

  return { SHOP, buyExp, updateWalls, applyShopLevel };
}

/** Of the light over a part that was won, by its width in metres: it would burn a spot into a wall close by. */
const brightness = (width: number) => 2.6 * Math.min(1, width / 1.7) ** 3;

function lit(t: number): boolean {
  if (t > FLICKERS) return true;
  for (const flash of FLASHES) if (t >= flash && t < flash + FLASH) return true;
  return false;
}
