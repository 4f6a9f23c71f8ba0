// What is for sale: jars in display cases, and jars on furniture in the hall.
import { Box3 } from 'three';
import { counted } from '../../core/decimals';
import type { JarRecord } from '../../core/types';
import type { CarryApi } from '../../player/carry';
import { bodyBounds } from '../../player/carry/bounds';
import { movableOf } from '../../player/carry/things';
import type { StuffApi } from '../../player/stuff';
import type { CarryTarget, Furniture, Jar, Movable } from '../../player/types';
import { FURNITURE } from '../../room/furniture';
import type { Places } from '../places';
import { onFloor } from '../tags/place';
import type { Prices } from './prices';

export interface DisplayCase {
  m: Furniture;
  /** Its bounds in the world, a little wider. */
  box: Box3;
  /** Jars that it holds. */
  slots: number;
}

export interface OfferItem {
  j: JarRecord;
  m: Jar;
  /** The case, or for a jar on furniture the jar itself. */
  c: DisplayCase | { m: Jar; shelf: true };
  /** zł per gram: the price, and the suggested one. */
  price: number;
  sugg: number;
  /** Less than a gram is left. */
  out: boolean;
}

/** Metres: a case's bounds are wider by this much, and jars are looked for a little above their bottom. */
const MARGIN = 0.02;
const LIFT = 0.05;

const aimed = new Box3();

/** Said where the player looks at the offer, and when the shop opens without one. */
export const NOTHING_SHOWN =
  'Gabloty są puste. Przynieś słoik z magazynu na zapleczu i wstaw go do gabloty na ladzie.';

interface OfferContext {
  stuff: Pick<StuffApi, 'closedCase'> & { carry: Pick<CarryApi, 'movables' | 'held' | 'surfaces'> };
  places: Places;
  prices: Prices;
}

export type Offer = ReturnType<typeof createOffer>;

export function createOffer({ stuff, places, prices }: OfferContext) {
  const { carry } = stuff;
  let items: OfferItem[] = [];

  /** Places for jars in a case that stands in the world. One in the player's hands shows where it would stand. */
  function slotsOf(m: Furniture): number {
    if (m === carry.held || !places.inWorld(m)) return 0;
    return FURNITURE[m.rec.type]?.slots ?? 0;
  }

  const boxOf = ({ obj }: Movable, out: Box3) => bodyBounds(obj, out).expandByScalar(MARGIN);

  function cases(): DisplayCase[] {
    const found: DisplayCase[] = [];
    for (const m of carry.movables.values()) {
      const slots = m.type === 'furn' && slotsOf(m);
      if (slots) found.push({ m, box: boxOf(m, new Box3()), slots });
    }
    return found;
  }

  const standing = (m: Movable): m is Jar =>
    m.type === 'jar' && m !== carry.held && !m.flying && places.inWorld(m);

  function holds(box: Box3, m: Movable): boolean {
    const p = places.where(m);
    p.y += LIFT;
    return box.containsPoint(p);
  }

  /** Where a jar is on show, if it is. */
  function shownIn(m: Jar, all: DisplayCase[]): OfferItem['c'] | null {
    const inside = all.find(({ box }) => holds(box, m));
    if (inside) return inside;
    const p = places.where(m);
    return places.onShow(p) && !onFloor(carry.surfaces, p) ? { m, shelf: true } : null;
  }

  function build(): OfferItem[] {
    const all = cases();
    items = [];
    for (const m of carry.movables.values()) {
      const c = standing(m) && shownIn(m, all);
      if (!c) continue;
      const j = m.rec;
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

    /** The carry engine's question in every frame: true, or why a thing may not stand in a display case. */
    canPlace(held: Movable, target: CarryTarget): true | string {
      if (!target.surface.cse) return true;
      if (stuff.closedCase(target.owner)) return 'drzwi gabloty są zamknięte: E na drzwiach je otwiera';
      const owner = movableOf(target.owner);
      if (held.type === 'unit' && owner?.type === 'furn' && FURNITURE[owner.rec.type]?.units) return true;
      if (held.type !== 'jar') return 'w gablocie stawiasz tylko słoiki';
      if (held.rec.mold >= 1) return 'spleśniałego słoika nie wystawisz';
      const slots = owner?.type === 'furn' && slotsOf(owner);
      if (!slots) return true;
      boxOf(owner, aimed);
      let jars = 0;
      for (const m of carry.movables.values()) if (standing(m) && holds(aimed, m)) jars++;
      return jars < slots || `gablota pełna (${slots} ${counted(slots, 'miejsce', 'miejsca', 'miejsc')})`;
    },
  };
}
