// What is for sale: jars in display cases, and jars on furniture in the hall.
import { Box3 } from 'three';
import type { JarRecord } from '../../core/types';
import { bodyBounds } from '../../player/bounds';
import type { CarryApi } from '../../player/carry';
import type { StuffApi } from '../../player/stuff';
import { movableOf } from '../../player/things';
import type { CarryTarget, Movable } from '../../player/types';
import { FURNITURE } from '../../room/furniture';
import type { Places } from './places';
import type { Prices } from './prices';

export interface DisplayCase {
  m: Movable;
  /** Its bounds in the world, a little wider. */
  box: Box3;
  /** Jars that it holds. */
  slots: number;
}

export interface OfferItem {
  j: JarRecord;
  m: Movable;
  /** The case, or for a jar on furniture the jar itself. */
  c: DisplayCase | { m: Movable; shelf: true };
  /** zł per gram: the price, and the suggested one. */
  price: number;
  sugg: number;
  /** Less than a gram is left. */
  out: boolean;
}

/** Metres: a case's bounds are wider by this much, and jars are looked for a little above their bottom. */
const MARGIN = 0.02;
const LIFT = 0.05;
/** Lower than this a jar stands on the floor. */
const FURNITURE_Y = 0.25;

interface OfferContext {
  stuff: Pick<StuffApi, 'closedCase'> & { carry: Pick<CarryApi, 'movables' | 'held'> };
  places: Places;
  prices: Prices;
}

export type Offer = ReturnType<typeof createOffer>;

export function createOffer({ stuff, places, prices }: OfferContext) {
  const { carry } = stuff;
  let items: OfferItem[] = [];

  /** The case that a thing is, while it stands in the world. */
  function asCase(m: Movable | null): DisplayCase | null {
    const slots = m?.type === 'furn' && FURNITURE[m.rec.type]?.slots;
    if (!m || !slots || !places.inWorld(m)) return null;
    return { m, box: bodyBounds(m.obj, new Box3()).expandByScalar(MARGIN), slots };
  }

  function cases(): DisplayCase[] {
    const found: DisplayCase[] = [];
    for (const m of carry.movables.values()) {
      const one = asCase(m);
      if (one) found.push(one);
    }
    return found;
  }

  const standing = (m: Movable) => m.type === 'jar' && m !== carry.held && !m.flying && places.inWorld(m);

  function holds({ box }: DisplayCase, m: Movable): boolean {
    const p = places.where(m);
    p.y += LIFT;
    return box.containsPoint(p);
  }

  /** Where a jar is on show, if it is. */
  function shownIn(m: Movable, all: DisplayCase[]): OfferItem['c'] | null {
    const inside = all.find((one) => holds(one, m));
    if (inside) return inside;
    const p = places.where(m);
    return p.y > FURNITURE_Y && places.onShow(p) ? { m, shelf: true } : null;
  }

  function build(): OfferItem[] {
    const all = cases();
    items = [];
    for (const m of carry.movables.values()) {
      const c = standing(m) && shownIn(m, all);
      if (!c) continue;
      const j: JarRecord = m.rec;
      items.push({ j, m, c, price: prices.priceOf(j), sugg: prices.sugg(j), out: j.g < 1 });
    }
    return items;
  }

  return {
    cases,
    build,
    /** As it was built last. */
    get items() {
      return items;
    },
    look: (m: Movable): OfferItem | null => items.find((item) => item.m === m) ?? null,

    /** The carry engine's question: true, or why a thing may not stand in a display case. */
    canPlace(held: Movable, target: CarryTarget): true | string {
      if (!target.surface.cse) return true;
      if (stuff.closedCase(target.owner)) return 'drzwi gabloty są zamknięte: E na drzwiach je otwiera';
      const owner = movableOf(target.owner);
      if (held.type === 'unit' && owner?.type === 'furn' && FURNITURE[owner.rec.type]?.units) return true;
      if (held.type !== 'jar') return 'w gablocie stawiasz tylko słoiki';
      if (held.rec.mold >= 1) return 'spleśniałego słoika nie wystawisz';
      const one = asCase(owner);
      if (!one) return true;
      let jars = 0;
      for (const m of carry.movables.values()) if (standing(m) && holds(one, m)) jars++;
      return jars < one.slots || `gablota pełna (${one.slots} miejsc)`;
    },
  };
}
