// The player fills a machine: a single piece goes in at once, a carton piece by piece as long as the player stays.
import { Vector3 } from 'three';
import type { BoxRecord, GameState, OrderLine } from '../../core/types';
import { plural } from '../../player/goods/machines';
import { isGoods, piecesIn } from '../../player/stuff/contents';
import type { Carton, Furniture, Movable, Unit } from '../../player/types';
import type { VendingContext } from '../vending';
import type { createFlights } from './flights';
import { defOf, laneFor } from './lanes';

/** Seconds to the first piece of a carton, and from one to the next. */
const FIRST = 0.12;
const EACH = 0.085;
/** A stall must not end in a hail of cans. */
const AT_ONCE = 6;
const LATE = 0.3;
/** The player may step back this far. */
const AWAY = 2.6;
/** Pieces leave a carton from here, give or take. */
const ABOVE = 0.3;
const SPREAD = { x: 0.06, z: 0.05 };

interface Session {
  m: Furniture;
  carton: Carton;
  game: GameState;
  /** To the next piece. */
  wait: number;
  moved: number;
}

interface Context extends Pick<VendingContext, 'G' | 'stuff' | 'camera' | 'toast' | 'esc' | 'save' | 'sfx'> {
  flights: ReturnType<typeof createFlights>;
  random: () => number;
  inWorld: (m: Movable) => boolean;
}

/** What the hands can put into a machine. */
type HeldGoods = { kind: 'unit'; id: string; n: 1 } | { kind: 'box'; ids: string[]; n: number };

export function createRestock(ctx: Context) {
  const { G, stuff, flights, toast, esc, random } = ctx;
  const { carry } = stuff;
  const eye = new Vector3();
  const at = new Vector3();
  let session: Session | null = null;

  const accepted = (m: Furniture, { lines = [] }: BoxRecord) =>
    lines.filter((line) => defOf(m.rec).accepts(line) && piecesIn(line) > 0);
  const total = (lines: OrderLine[]) => lines.reduce((sum, line) => sum + piecesIn(line), 0);
  const idOf = (m: Furniture, line: OrderLine) => defOf(m.rec).accepts(line) ?? '';

  function heldGoods(m: Furniture): HeldGoods | null {
    const { held } = carry;
    if (held?.type === 'unit') {
      const id = defOf(m.rec).accepts(held.rec.l);
      return id ? { kind: 'unit', id, n: 1 } : null;
    }
    if (held?.type !== 'box' || !isGoods(held.rec) || held.rec.folded) return null;
    const lines = accepted(m, held.rec);
    return lines.length ? { kind: 'box', ids: lines.map((line) => idOf(m, line)), n: total(lines) } : null;
  }

  /** Puts in what the hands hold; the machine takes it. */
  function start(m: Furniture, goods: HeldGoods) {
    const { held } = carry;
    if (goods.kind === 'unit' && held?.type === 'unit') putIn(m, held, goods.id);
    if (held?.type !== 'box') return;
    const carton = held.rec;
    if (!carton.open) {
      carton.open = true;
      ctx.sfx.tape();
      stuff.markDirty();
    }
    for (const line of accepted(m, carton)) line.left ??= piecesIn(line);
    session = { m, carton: held, game: G(), wait: FIRST, moved: 0 };
  }

  function putIn(m: Furniture, unit: Unit, id: string) {
    const lane = laneFor(m.rec, id);
    if (lane < 0) {
      toast(`${esc(defOf(m.rec).name)}: pełna, nie ma gdzie włożyć.`, false);
      return;
    }
    unit.obj.getWorldPosition(at);
    carry.release();
    const g = G();
    g.loose = g.loose?.filter((one) => one.id !== unit.rec.id);
    const slot = g.hot?.indexOf(`u${unit.rec.id}`) ?? -1;
    if (g.hot && slot >= 0) g.hot[slot] = null;
    // The pocket must not take the emptied slot for the one in use.
    if (slot >= 0 && stuff.sel === slot) stuff.select(slot);
    stuff.markDirty();
    flights.launchIn(m, lane, id, at);
  }

  function step(dt: number) {
    if (!session) return;
    const { m, carton, game } = session;
    if (game !== G()) {
      session = null;
      return;
    }
    if (carry.held !== carton || !ctx.inWorld(m)) {
      stop('przerwano');
      return;
    }
    ctx.camera.getWorldPosition(eye);
    m.obj.getWorldPosition(at);
    if (Math.hypot(eye.x - at.x, eye.z - at.z) > AWAY) {
      stop('odszedłeś od lodówki');
      return;
    }
    session.wait -= dt;
    for (let k = 0; k < AT_ONCE && session.wait <= 0; k++) {
      session.wait += EACH;
      if (!next(session)) return;
    }
    if (session.wait < -LATE) session.wait = 0;
  }

  /** Sends the next piece off; without one the session ends. */
  function next(now: Session): boolean {
    const { m, carton } = now;
    const lines = accepted(m, carton.rec);
    const line = lines.find((one) => laneFor(m.rec, idOf(m, one)) >= 0);
    if (!line) {
      stop(lines.length ? 'lodówka pełna' : undefined);
      return false;
    }
    line.left = piecesIn(line) - 1;
    carton.obj.getWorldPosition(at);
    at.x += SPREAD.x * (2 * random() - 1);
    at.y += ABOVE;
    at.z += SPREAD.z * (2 * random() - 1);
    const id = idOf(m, line);
    flights.launchIn(m, laneFor(m.rec, id), id, at);
    now.moved++;
    stuff.markDirty();
    return true;
  }

  function stop(reason?: string) {
    if (!session) return;
    const { m, carton, moved } = session;
    session = null;
    const left = total(accepted(m, carton.rec));
    const rest = left
      ? ` W kartonie zostało ${left}.`
      : ' Karton pusty: T składa go na płasko, potem do kosza na makulaturę.';
    if (moved)
      toast(`🥤 Przełożono ${moved} ${plural(moved)} do lodówki${reason ? `: ${reason}` : ''}.${rest}`);
    else if (reason) toast(`🥤 ${reason}`, false);
    void ctx.save();
  }

  return {
    heldGoods,
    start,
    step,
    stop,
    /** Pieces moved so far; null while no carton of this game is being emptied. */
    get moved() {
      return session?.game === G() ? session.moved : null;
    },
  };
}
