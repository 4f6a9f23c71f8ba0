// What the physics of loose things asks: what may be thrown, how heavy it is, when it breaks, and what becomes of it.
import type { BoxRecord } from '../../core/types';
import { FURNITURE } from '../../room/furniture';
import type { Collider, Jar, Movable, Unit } from '../types';
import { binUnder, dispose, isFull } from './bins';
import { cartonUnder, putBack } from './cartons';
import { isEmptyCarton, pieces } from './contents';
import { inHot, jarCol } from './hotbar';
import { floorFor, isUprooted, placed, printAt, raiseToGround } from './poses';
import { discard, freeSlot, gameOf, removeRecord, type Stuff } from './record';
import { overCarton } from './resume';
import { sync } from './sync';

/** What flies about when something breaks; nothing does when it is empty. */
export interface BreakEffect {
  /** Colour and number of the shards. */
  tint?: string;
  n?: number;
  /** Colour and number of the buds from a jar; no colour when there were none. */
  bud?: string | null;
  budN?: number;
  /** A splash of water. */
  water?: boolean;
}

const isLarge = (type?: string) => !(type && FURNITURE[type]?.small);

/** True, or why not. */
export function throwable(s: Stuff, m: Movable | null): true | string {
  if (!m) return 'Nic nie trzymasz.';
  const { type, rec, opt } = m;
  if (type === 'dist') return 'Tego nie rzucisz: postaw to (E).';
  if ((type === 'furn' && isLarge(rec.type)) || (type === 'fix' && !opt.small))
    return 'Za ciężkie do rzucenia: postaw to (E).';
  if (type === 'box' && rec.furn !== undefined) {
    const inside = gameOf(s).furn.find(({ id }) => id === rec.furn);
    if (inside && isLarge(inside.type)) return 'Karton z meblem jest za ciężki do rzucenia.';
  }
  return true;
}

export function kgOf({ type, rec, unit, opt }: Movable): number {
  switch (type) {
    case 'fix':
      return opt.kg ?? 2;
    case 'jar':
      return 0.6;
    case 'unit':
      return unit?.kg ?? 0.3;
    case 'lamp':
      return 4;
    case 'furn':
      return 3;
    case 'box':
      return cartonKg(rec);
    default:
      return 1;
  }
}

function cartonKg(b: BoxRecord): number {
  if (b.folded) return 0.5;
  if (b.furn !== undefined) return 8;
  if (b.lamp !== undefined) return 5;
  return Math.min(9, 0.8 + 0.25 * pieces(b));
}

/** The impact in m/s that breaks it; 0 for what never does. */
export function fragOf({ type, unit }: Movable): number {
  if (type === 'jar') return 4.2;
  return (type === 'unit' && unit?.frag) || 0;
}

/** A thing that flew has come to rest. */
export function landed(s: Stuff, m: Movable) {
  const bin = isEmptyCarton(m) && binUnder(s, m);
  if (bin && !isFull(bin)) {
    dispose(s, m, bin);
    return;
  }
  const carton = cartonUnder(s, m);
  if (carton && m.type === 'unit') {
    putBack(s, m, carton);
    return;
  }
  if (carton) {
    // What doesn't belong inside lies on its flaps.
    carton.rec.open = false;
    s.dirty = true;
  }
  // It may have been taken out of the game meanwhile.
  if (s.objs.get(m.id) !== m && m.type !== 'fix' && m.type !== 'dist') return;
  raiseToGround(s, m);
  s.carry.addCol(m);
  placed(s, m);
}

/**
 * The game is being saved. Whatever is in the air gets a place on the ground below: the one that it left may hold nothing
 * any more. So does a carton in the hands that has lost its own. What had none goes back to the pocket or the storage.
 */
export function comeDown(s: Stuff) {
  const coming: Collider[] = [];
  for (const m of s.objs.values()) {
    const pose = m.type === 'jar' ? m.rec.at : m.rec;
    if (!pose || inHot(s, m) || !(m.flying || isUprooted(s, m))) continue;
    const [x, , z] = floorFor(s, m, { print: printAt(m, m.obj.position.toArray(), pose.ry), coming });
    pose.p = [x, s.ctx.groundY(x, z), z];
    coming.push(printAt(m, pose.p, pose.ry));
    delete pose.q;
  }
  const { held } = s.carry;
  // A piece that has not been put down yet belongs over its carton, which may have been kicked away since.
  if (held?.type !== 'unit' || held.home || inHot(s, held)) return;
  const carton = gameOf(s).boxes.find(({ id }) => id === held.rec.from);
  if (carton?.p) held.rec.p = overCarton(carton.p);
}

/** It has broken: the thing and what was in it are lost, but for what cannot break. That comes back where it stood. */
export function broke(s: Stuff, m: Movable): BreakEffect {
  const effect = m.type === 'jar' ? lostJar(s, m) : m.type === 'unit' ? lostUnit(s, m) : {};
  discard(s, m);
  sync(s);
  if (effect.n) s.ctx.onMoved(m);
  return effect;
}

function lostJar(s: Stuff, m: Jar): BreakEffect {
  const { toast, esc } = s.ctx;
  const jar = m.rec;
  freeSlot(s, m);
  removeRecord(gameOf(s).inv.jars, jar);
  const full = jar.g >= 1;
  const lost = full ? `, ${Math.round(jar.g)} g suszu w szkle, do wyrzucenia` : '';
  toast(`💥 Stłuczony słoik: ${esc(jar.name)}${lost}.`, false);
  return {
    tint: '#e4eef2',
    n: 18,
    bud: full ? jarCol(s, jar) : null,
    budN: Math.min(24, Math.floor(6 + jar.g / 3)),
  };
}

function lostUnit(s: Stuff, m: Unit): BreakEffect {
  const { unit } = m;
  freeSlot(s, m);
  removeRecord(gameOf(s).loose, m.rec);
  s.ctx.toast(`💥 Stłuczone: ${s.ctx.esc(unit?.name ?? 'szkło')}.`, false);
  const water = Boolean(unit?.water);
  return { tint: unit?.tint ?? '#dff0ff', n: water ? 26 : 16, water };
}
