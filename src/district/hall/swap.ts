// Buying counters and putting up another one. What was bought stays the player's.
import { type Object3D, Vector3 } from 'three';
import { fmtB } from '../../core/ledger';
import type { Movable } from '../../player/types';
import { OFF, SHOPG } from '../frame';
import type { Interior } from '../interior';
import type { Site } from '../site';
import { isLada, LADA_TOP, LADY, type LadaType } from './counters';
import { playerInRoom } from './expansion';

/** Growths of a new counter in a second. */
const GROWS = 2.5;
/** Metres by which things may reach into a counter. */
const TOUCH = 0.02;

const at = new Vector3();

export function createCounterSwap(site: Site, { lada, setLada, sizeLada }: Interior) {
  const { ctx, world } = site;
  /** What will be back on the counter once it has grown. */
  const away: Object3D[] = [];

  /** Does something stand on the end that a shorter counter lacks, or where a longer one will? */
  function ladaBlocked(type: LadaType): boolean {
    const { ladaR, ladaW } = SHOPG;
    const { w } = LADY[type];
    if (w === ladaW) return false;
    const isInTheWay = w < ladaW ? isOnTop : isBeside;
    for (const m of ctx.carry.movables.values()) if (isInTheWay(m, ladaR - w)) return true;
    return false;
  }

  /** Does it stand lower than the counter's top between `end` and the counter? */
  function isBeside(m: Movable, end: number): boolean {
    if (m === ctx.carry.held || !m.obj.parent) return false;
    const { x0, x1, z0, z1, y0 } = ctx.carry.footprint(m.obj);
    const { col } = lada;
    if (x1 < end + OFF.x || x0 > col.x0 - TOUCH + OFF.x || y0 > LADA_TOP - TOUCH) return false;
    return z1 > col.z0 + OFF.z && z0 < col.z1 + OFF.z;
  }

  /** Does it stand on the counter, be it with an edge only to the left of `end`? */
  function isOnTop(m: Movable, end: number): boolean {
    if (m === ctx.carry.held || !m.obj.parent) return false;
    const { ladaR, ladaW, ladaZ } = SHOPG;
    m.obj.getWorldPosition(at).sub(world.position);
    const onTop = at.y > 0.95 && at.y < 1.6 && Math.abs(at.z - ladaZ) < 0.45;
    if (!onTop || at.x < ladaR - ladaW - 0.05 || at.x > ladaR) return false;
    return ctx.carry.footprint(m.obj).x0 - OFF.x < end - TOUCH;
  }

  /** Buys the counter unless it is the player's, and puts it up. */
  function useLada(type: string): boolean {
    const state = ctx.state();
    state.ladyOwned ??= ['maly'];
    if (!isLada(type)) return false;
    const { name, price, w } = LADY[type];
    if (ladaBlocked(type)) {
      ctx.toast(
        w < SHOPG.ladaW
          ? 'Najpierw zdejmij rzeczy z lewego końca lady (ta jest krótsza).'
          : 'Najpierw odsuń to, co stoi na lewo od lady (ta jest dłuższa).',
        false,
      );
      return false;
    }
    if (!state.ladyOwned.includes(type)) {
      if (!ctx.money.spend(price, 'Wyposażenie', name)) {
        ctx.toast(`Za mało pieniędzy: ${name} kosztuje ${fmtB(price)}.`, false);
        return false;
      }
      state.ladyOwned.push(type);
    }
    state.lada = type;
    takeAway();
    setLada(type, true);
    ctx.toast(playerInRoom(site) ? `🪵 ${name} stoi w lokalu.` : `🪵 ${name} stoi w lokalu. Zobacz w sali.`);
    return true;
  }

  /** Else the player's goods would hang in the air while the new counter grows. */
  function takeAway() {
    for (const m of ctx.carry.movables.values()) {
      if (!m.obj.visible || !isOnTop(m, SHOPG.ladaR)) continue;
      m.obj.visible = false;
      away.push(m.obj);
    }
  }

  /** Every frame: a new counter grows, and for a moment beyond its size. While time stands it is there at once. */
  function grow(dt: number) {
    if (lada.pop === undefined) {
      for (const obj of away) obj.visible = true;
      away.length = 0;
      return;
    }
    lada.pop = dt > 0 ? Math.min(1, lada.pop + GROWS * dt) : 1;
    const { pop } = lada;
    sizeLada(pop < 1 ? Math.max(0.001, pop) * (1 + 0.06 * Math.sin(Math.PI * pop)) : 1);
    if (pop === 1) lada.pop = undefined;
  }

  return { useLada, grow };
}
