// What the modules of the world's things share: one record, and how a thing, its saved record and its place in the
// pocket find each other.
import type { BufferGeometry, Mesh, MeshStandardMaterial } from 'three';
import type { GameState } from '../../core/types';
import { freeGeometry } from '../../room/free';
import type { CarryApi } from '../carry';
import type { StuffContext } from '../stuff';
import type { Movable } from '../types';
import { emptyHands } from './resume';

export interface Stuff {
  ctx: StuffContext;
  carry: CarryApi;
  /** Every thing by its key: j, f, b, l or u for jar, furniture, carton, lamp and unit, and the record's id. */
  objs: Map<string, Movable>;
  /** Empty jars stand in these places of the storage. */
  showEmpties(places: readonly number[]): void;
  /** What the held thing reached into where it was taken: chairs stand under tables. */
  beside: readonly Movable[];
  /** The selected slot of the hotbar; −1 for none. */
  sel: number;
  /** The next frame brings the things in line with the game. */
  dirty: boolean;
  /** The game that the things belong to. */
  game: GameState | null;
}

export const HOT_N = 6;

/**
 * The game in play. When another has taken its place, all things belonged to the old one and go without a trace in the
 * new one, whose own come with the next `sync`.
 */
export function gameOf(s: Stuff): GameState {
  const g = s.ctx.G();
  if (g === s.game) return g;
  s.game = g;
  s.sel = -1;
  s.carry.stow();
  for (const m of s.objs.values()) discard(s, m);
  s.dirty = true;
  emptyHands(g, s.ctx.W.lampSlots);
  return g;
}

/** The pocket's slots, always six. */
export function slotsOf(s: Stuff): NonNullable<GameState['hot']> {
  const g = gameOf(s);
  g.hot ??= [];
  if (g.hot.length !== HOT_N) g.hot = Array.from({ length: HOT_N }, (_, k) => g.hot?.[k] ?? null);
  return g.hot;
}

/** What stands for a thing in its slot. */
export const slotValue = (m: Movable): number | string => (m.type === 'jar' ? m.rec.id : m.id);

/** The thing in a slot; none while it flies, for then it is not in the pocket. */
export function thingIn(s: Stuff, k: number): Movable | null {
  const value = slotsOf(s)[k];
  const m = s.objs.get(typeof value === 'number' ? `j${value}` : String(value));
  return m && !m.flying ? m : null;
}

export function freeSlot(s: Stuff, m: Movable) {
  const slots = slotsOf(s);
  const k = slots.indexOf(slotValue(m));
  if (k < 0) return;
  slots[k] = null;
  if (s.sel === k) s.sel = -1;
}

export function removeRecord<T extends { id: number }>(list: T[] | undefined, { id }: { id: number }) {
  const i = list?.findIndex((record) => record.id === id) ?? -1;
  if (i >= 0) list?.splice(i, 1);
}

/** Takes a thing out of the world for good; its record is the caller's business. */
export function discard(s: Stuff, m: Movable) {
  s.carry.unregister(m);
  if (s.objs.get(m.id) === m) s.objs.delete(m.id);
  // Jars and cartons share their shapes.
  if (m.type === 'jar' || m.type === 'box') return;
  // Prices are drawn on a canvas of the thing's own.
  for (const name of ['ptag', 'vprice']) {
    const card = m.obj.getObjectByName(name) as Mesh<BufferGeometry, MeshStandardMaterial> | undefined;
    card?.material.map?.dispose();
    card?.material.dispose();
  }
  freeGeometry(m.obj);
}
