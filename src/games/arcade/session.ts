// The player at a machine: the money of the visit, and the play itself. The coins go into the machine's own cash box, so
// the account book gets one line with the visit's balance. It is right after every coin, for the page may be closed at a
// machine.
import { grosze } from '../../core/ledger';
import type { Random } from '../../core/rng';
import type { FurnitureRecord, GameState, LedgerLine } from '../../core/types';
import type { Furniture } from '../../player/types';
import type { beep as Beep } from './beeps';
import { addHi, boxOf, coinIn, full, payOut } from './cashbox';
import { ARCADE_FURN } from './catalogue';
import { fmtZ } from './money';
import { CREDIT } from './rates';
import { rootStep, toAttract } from './root';
import {
  type CabinetRuntime,
  free,
  type MachineRuntime,
  newTurn,
  type Runtimes,
  type SlotRuntime,
  seat,
  startPaid,
} from './runtime';
import { STAKES, slotSpin, slotStep } from './slot';

export interface SessionContext extends Pick<Runtimes, 'rt'> {
  G: () => GameState;
  toast: (markup: string, ok?: boolean) => void;
  book: (t: 'in' | 'out', category: string, amount: number, note: string) => void;
  /** The balance has changed. */
  onChange: () => void;
  /** What the overlay says has changed. */
  render: () => void;
  beep: typeof Beep;
  random: Random;
}

export type Session = ReturnType<typeof createSession>;

export function createSession(ctx: SessionContext) {
  const { G, toast, beep, random, render } = ctx;
  let cur: Furniture | null = null;
  const sess: { paid: number; won: number; line?: LedgerLine } = { paid: 0, won: 0 };
  /** `fireEdge` is one press that the game has not seen yet. */
  const keys = { l: false, r: false, fireEdge: false };

  function newVisit() {
    sess.paid = sess.won = 0;
    sess.line = undefined;
  }

  function enter(m: Furniture) {
    const r = ctx.rt(m);
    cur = m;
    newVisit();
    keys.l = keys.r = keys.fireEdge = false;
    seat(r, newTurn({ name: 'TY', player: true }));
    r.credits = 0;
    if (r.k === 'arcade') toAttract(r.game);
  }

  function leave() {
    if (!cur) return;
    const f = cur.rec;
    const r = ctx.rt(cur);
    if (r.who?.player) quit(r, f);
    cur = null;
  }

  /** Writes the visit's line anew. */
  function account(f: FurnitureRecord) {
    const { ledger } = G().fin;
    const at = sess.line ? ledger.lastIndexOf(sess.line) : -1;
    if (at >= 0) ledger.splice(at, 1);
    const net = grosze(sess.won - sess.paid);
    const { name } = ARCADE_FURN[f.type];
    const category = 'Gra na własnym automacie';
    if (net < 0) ctx.book('out', category, -net, `${name}: pieniądze wpadły do kasetki`);
    if (net > 0) ctx.book('in', category, net, `${name}: wygrana z kasetki`);
    sess.line = net ? ledger.at(-1) : undefined;
  }

  function quit(r: MachineRuntime, f: FurnitureRecord) {
    if (r.k === 'slot') {
      // The reels would stop without the player: what they bring is paid now.
      const spin = slotStep(r.game, Number.POSITIVE_INFINITY);
      if (spin) collect(spin.win, f);
    } else if (r.game.mode !== 'attract') {
      if (r.game.mode === 'play') addHi(f, 'TY', Math.round(r.game.score));
      toAttract(r.game);
    }
    r.credits = 0;
    free(r);
  }

  function pay(f: FurnitureRecord, v: number): boolean {
    const g = G();
    if (g.buds < v) {
      toast(`Brakuje pieniędzy: potrzebujesz ${fmtZ(v)}.`, false);
      return false;
    }
    if (full(f)) {
      toast('Kasetka pełna: najpierw ją opróżnij.', false);
      return false;
    }
    g.buds -= v;
    coinIn(f, v, 'gracz');
    sess.paid += v;
    account(f);
    ctx.onChange();
    return true;
  }

  function collect(win: number, f: FurnitureRecord) {
    boxOf(f).due = undefined;
    if (!(win > 0)) return;
    payOut(f, win, 'gracz');
    G().buds += win;
    sess.won += win;
    account(f);
    // A page that has just been opened may not make a sound.
    if (cur) beep('win');
    toast(`🎰 Wygrana: ${fmtZ(win)}!`);
  }

  /** Pays for the spins that never came to their end: the page was closed, or the machine went away. */
  function settle() {
    for (const f of G().furn) {
      const due = f === cur?.rec ? 0 : f.gm?.due;
      if (!due) continue;
      newVisit();
      collect(due, f);
      ctx.onChange();
    }
  }

  // What the buttons and keys do; nothing at a machine of the other kind

  type Act<R> = (r: R, f: FurnitureRecord) => void;
  const atCabinet = (act: Act<CabinetRuntime>) => {
    const r = cur && ctx.rt(cur);
    if (cur && r?.k === 'arcade') act(r, cur.rec);
  };
  const atSlot = (act: Act<SlotRuntime>) => {
    const r = cur && ctx.rt(cur);
    if (cur && r?.k === 'slot' && !r.game.spin) act(r, cur.rec);
  };

  const insertCoin = () =>
    atCabinet((r, f) => {
      if (!pay(f, CREDIT)) return;
      r.credits++;
      beep('coin');
      render();
    });

  const pStart = () =>
    atCabinet((r, f) => {
      if (playing(r)) return;
      if (r.credits > 0) r.credits--;
      else if (!pay(f, CREDIT)) return;
      startPaid(r, f, random);
      r.btn = 0.2;
      keys.fireEdge = false;
      beep('coin');
      render();
    });

  const sSpin = (bet?: number) =>
    atSlot((r, f) => {
      if (bet) r.game.bet = bet;
      if (!pay(f, r.game.bet)) return;
      const box = boxOf(f);
      box.due = slotSpin(r.game, r.game.bet, random).win;
      box.plays++;
      r.lever = 1;
      beep('spin');
    });

  const sBet = (d: number) =>
    atSlot((r) => {
      const now = STAKES.indexOf(r.game.bet);
      const next = now < 0 ? 0 : Math.max(0, Math.min(STAKES.length - 1, now + d));
      r.game.bet = STAKES[next];
      beep('tick');
      render();
    });

  /** The root hairs while a game is on, else a new game. */
  const fire = () =>
    atCabinet((r) => {
      if (playing(r)) keys.fireEdge = true;
      else pStart();
    });

  // Every frame

  function play(r: MachineRuntime, f: FurnitureRecord, dt: number) {
    if (r.k === 'arcade') playCabinet(r, f, dt);
    else playSlot(r, f, dt);
  }

  function playCabinet(r: CabinetRuntime, f: FurnitureRecord, dt: number) {
    const { game, inp } = r;
    const before = game.mode;
    inp.l = keys.l;
    inp.r = keys.r;
    inp.fire = keys.fireEdge;
    keys.fireEdge = false;
    rootStep(game, dt, inp, beep);
    if (game.mode !== 'over') return;
    if (before === 'play') {
      addHi(f, 'TY', game.score);
      toast(`🕹️ Koniec gry: ${game.score} pkt, ${Math.round(game.depth / 10)} cm w głąb.`);
      render();
    } else if (game.at > 4) {
      toAttract(game);
      render();
    }
  }

  function playSlot(r: SlotRuntime, f: FurnitureRecord, dt: number) {
    const spin = slotStep(r.game, dt);
    if (!spin) return;
    collect(spin.win, f);
    ctx.onChange();
    render();
  }

  return {
    get cur() {
      return cur;
    },
    keys,
    enter,
    leave,
    /** Another game was loaded: nothing of the visit belongs to it. */
    forget() {
      cur = null;
    },
    settle,
    play,
    insertCoin,
    pStart,
    fire,
    sSpin,
    sBet,
  };
}

/** A game that somebody has paid for. */
export const playing = ({ game }: CabinetRuntime) => game.mode === 'play' && !game.demo;
