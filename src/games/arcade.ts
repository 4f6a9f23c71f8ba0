// The shop's coin machines: an arcade cabinet with a game of its own and a slot machine. Customers play them and fill
// their cash boxes, and so does the player. Loading this module also puts both on sale.
import type { Camera } from 'three';
import type { Random } from '../core/rng';
import type { FurnitureRecord } from '../core/types';
import type { CarryApi } from '../player/carry';
import type { FpsApi } from '../player/fps';
import { hintText, keyText } from '../player/hint';
import { pauseShown } from '../player/pausecard';
import { overWalk } from '../player/screen';
import type { Furniture, Movable } from '../player/types';
import { beep } from './arcade/beeps';
import { boxOf, type EmptyingContext, empty, full, isEmpty } from './arcade/cashbox';
import { ARCADE_FURN } from './arcade/catalogue';
import { finHtml } from './arcade/finance';
import { createLooks } from './arcade/looks';
import { fmtZ } from './arcade/money';
import { createOverlay } from './arcade/overlay';
import { rootIdle } from './arcade/root';
import {
  createRuntimes,
  dismiss,
  free,
  isMachine,
  type MachineRuntime,
  type MachineTurn,
} from './arcade/runtime';
import { createSession } from './arcade/session';
import { slotStep } from './arcade/slot';
import { createTurns } from './arcade/turns';

export { buildArcade } from './arcade/arcade-model';
export { ARCADE_FURN } from './arcade/catalogue';
export { BOX_CAP, CREDIT, TAX } from './arcade/rates';
export { newRoot } from './arcade/root';
export { newSlot, slotPay } from './arcade/slot';
export { buildSlot } from './arcade/slot-model';

/**
 * The whole context is also handed on for emptying a box, hence the extension.
 */
export interface ArcadeContext extends EmptyingContext {
  stuff: { carry: Pick<CarryApi, 'movables' | 'held'> };
  camera: Camera;
  fps: Pick<FpsApi, 'unlock' | 'lock'>;
  /** Where the city lies in the game's frame. */
  OFF: { x: number; z: number };
  /**
   * Math.random unless given; turns, session and idle cabinets all draw from this one source, so a
   * fixed one makes them repeatable.
   */
  random?: Random;
}

export type ArcadeApi = ReturnType<typeof createArcade>;

export function createArcade(ctx: ArcadeContext) {
  // G is called anew wherever the game is needed, because another game may take the place of the
  // current one.
  const { G, toast, esc, save, random = Math.random } = ctx;
  const { runtimes, renewed, machines, rt } = createRuntimes({ G, carry: ctx.stuff.carry });
  const turns = createTurns({ runtimes, machines, rt, OFF: ctx.OFF, save, random });
  const looks = createLooks(ctx);
  // Session and overlay need each other. The arrow looks overlay up when it is called, so session
  // must not render before the overlay below exists.
  const session = createSession({ ...ctx, rt, render: () => overlay.render(), beep, random });
  const walk = overWalk(ctx);
  const overlay = createOverlay({
    G,
    session,
    rt,
    esc,
    empty: (f) => empty(ctx, f),
    onOpen: walk.onOpen,
    onClose() {
      // Leaving comes first: it pays a spin that still runs, so onChange reports the final sums.
      session.leave();
      walk.onClose();
      ctx.onChange();
    },
  });

  // The player

  function open(m: Furniture) {
    // A customer still on the way holds the machine as firmly as one who plays.
    const turn = rt(m).who;
    if (turn) {
      toast(taken(turn), false);
      return;
    }
    // The session takes the machine before the page opens, so that the page has a visit to draw.
    session.enter(m);
    overlay.open(m);
  }

  function furnHint(m: Movable | null): string | null {
    // Null leaves the hint to others: nothing is aimed at, it is no coin machine, or it isn't in
    // the scene.
    if (!m || !isMachine(m) || !m.obj.parent) return null;
    const f = m.rec;
    const { emoji, name } = ARCADE_FURN[f.type];
    const { cash, plays } = boxOf(f);
    return hintText(
      `${emoji} ${esc(name)}`,
      `${stateOf(rt(m), f)} · w kasetce ${fmtZ(cash)} · gier: ${plays}`,
      `${keyText('F', 'zagraj / kasetka')} · ${keyText('E', 'przenieś')} · ${keyText('X', 'spakuj do kartonu')}`,
    );
  }

  function stateOf({ who }: MachineRuntime, f: FurnitureRecord) {
    // A full box is told only while nobody has the machine; walking is asked before the rest,
    // since such a turn has an owner who doesn't play yet.
    if (!who) return full(f) ? '<b style="color:#d9774a">kasetka pełna!</b>' : 'wolny';
    if (who.walking) return 'ktoś podchodzi zagrać';
    if (who.player) return 'gra: Ty';
    return who.guest ? `gra: gość ${esc(who.name)}` : `gra: klient ${esc(who.name)}`;
  }

  function taken({ walking, guest, name }: MachineTurn) {
    if (walking) return 'Ktoś właśnie podchodzi zagrać na tym automacie.';
    return guest
      ? `Teraz gra gość (${esc(name)}). Poczekaj chwilę.`
      : `Teraz gra klient (${esc(name)}). Poczekaj chwilę.`;
  }

  // True means that the key is used up, even if all it brought was a refusal; false lets the
  // furniture's own code carry or pack the machine.
  function furnKey(m: Movable, code: string): boolean {
    if (!isMachine(m) || !m.obj.parent) return false;
    if (code === 'KeyF') {
      open(m);
      return true;
    }
    if (code !== 'KeyE' && code !== 'KeyX') return false;
    if (rt(m).who) {
      toast('Ktoś teraz gra na tym automacie: poczekaj, aż skończy.', false);
      return true;
    }
    // Carrying is allowed with money inside, packing only with an empty box.
    if (code === 'KeyE' || isEmpty(m.rec)) return false;
    toast('Najpierw opróżnij kasetkę (F przy automacie), potem spakujesz automat.', false);
    return true;
  }

  // Every frame

  const standing: Furniture[] = [];
  // Holds only after machines has refilled the shared list in this frame.
  const gone = (id: number) => !standing.some(({ rec }) => rec.id === id);

  function tick(_now: number, dt: number) {
    const g = G();
    if (!g) return;
    // Forgetting goes before settling, so that a visit begun in one game isn't carried over into
    // another.
    if (renewed()) session.forget();
    session.settle();
    // Customers stand still with the game; the player, the screens and the bulbs don't.
    const simDt = (pauseShown() && !overlay.isOpen) || g.speed === 0 ? 0 : dt;
    looks.begin(dt);
    machines(standing);
    // Runtimes outlive their machines, so whoever still has a turn at one that no longer stands is
    // sent away here, before the loop over the standing ones.
    for (const [id, r] of runtimes) if (r.who && gone(id)) dismiss(r);
    for (const m of standing) {
      const r = rt(m);
      play(r, m.rec, dt, simDt);
      looks.show(m, r, dt);
    }
    looks.end();
    // The machine has gone from under the player's hands.
    if (session.cur && !rt(session.cur).who?.player) overlay.close();
    overlay.update(dt);
  }

  function play(r: MachineRuntime, f: FurnitureRecord, dt: number, simDt: number) {
    // This is the turn as the frame found it. Freeing changes r.who, which is why the branches
    // below read it again: a machine given up just now idles in this same frame.
    const { who } = r;
    // The customer has given up on the way.
    if (who?.walking && !who.npc?.game) free(r);
    // The player's turn gets the real time, and customers get simDt, which is 0 while the game
    // stands.
    if (who?.player) session.play(r, f, dt);
    else if (!r.who || r.who.walking) {
      if (r.k === 'arcade') rootIdle(r.game, dt, r.inp, random);
      else slotStep(r.game, dt);
    } else if (!r.who.done) {
      if (simDt > 0) turns.play(r, f, r.who, simDt);
      // A guest's turn is freed at once, but a customer's stays until end or release is called for
      // it, because end still needs the result.
      if (r.who.done && r.who.guest) free(r);
    }
  }

  const api = {
    ...turns.hooks,
    tick,
    empty: (f: FurnitureRecord) => empty(ctx, f),
    visit: turns.visit,
    open,
    close: overlay.close,
    furnHint,
    furnKey,
    // A getter, since a plain property would keep the value from the moment when the object was
    // made.
    get isOpen() {
      return overlay.isOpen;
    },
    finHtml: () => finHtml(G().furn, esc),
    _rt: runtimes,
  };
  Object.assign(globalThis, { __arcade: api });
  return api;
}
