// Customers at the machines: who goes to play, with how much money, and how the play runs. The city calls these hooks in
// the order chance, claim, start, end; or release, when a customer goes away before the end.
import { oneOf } from '../../core/chance';
import { clamp, type Random } from '../../core/rng';
import type { FurnitureRecord } from '../../core/types';
import type { ArcadeSpot, CustomerRecord, GamesHooks } from '../../district/hooks';
import type { PedRecord } from '../../district/types';
import type { Furniture } from '../../player/types';
import { addHi, boxOf, coinIn, full, type Payer, payOut, topScore } from './cashbox';
import { fmtZ } from './money';
import { CREDIT } from './rates';
import { rootAI, rootEnd, rootStep, toAttract } from './root';
import {
  type CabinetRuntime,
  finishNpc,
  free,
  type MachineRuntime,
  type MachineTurn,
  newTurn,
  type Runtimes,
  type SlotRuntime,
  seat,
  startPaid,
} from './runtime';
import { slotSpin, slotStep } from './slot';

const NAMES = 'ANKA BOLO MAKS ZUZA KUBA OLA RYSIEK JOLA TOMEK NINA GUCIO IGA FRANEK MILA STEFAN KASIA'.split(
  ' ',
);

/** Chance that a customer of a type plays at all. */
const KEEN: Record<string, number> = { student: 0.45, bywalec: 0.4, turysta: 0.35 };
/** These play for more. */
const HIGH_ROLLERS = ['koneser', 'turysta'];

/** Metres from the machine's middle to where its player stands. */
const AWAY = { arcade: 0.78, slot: 0.7 };
/** Nobody climbs onto a table to play. */
const FLOOR = 0.2;
/** Seconds after which a customer has stood there for long enough. */
const PATIENCE = 150;
/** Longer than any turn; its end shortens it. */
const WAIT = 600;

/**
 * Holds the machines and their runtimes. The turn itself lives in the runtime's `who`, not here,
 * so the hooks and play share it through that field.
 */
export interface TurnsContext extends Pick<Runtimes, 'runtimes' | 'machines' | 'rt'> {
  /** Where the city lies in the game's frame. */
  OFF: { x: number; z: number };
  save: () => Promise<unknown>;
  random: Random;
}

/**
 * `credits` and `skill` count only at an arcade cabinet, `bank`, `bet` and `spins` only at a slot
 * machine.
 */
export interface GuestOptions {
  name?: string;
  credits?: number;
  skill?: number;
  bank?: number;
  bet?: number;
  spins?: number;
}

/**
 * A customer's turn is put on a machine by claim, set up by start, moved on by play and cleared by
 * end or release. A guest has no body and gets the turn from visit in one go; play then treats
 * both alike, except for the payer named to the cash box.
 */
export function createTurns(ctx: TurnsContext) {
  const { runtimes, machines, rt, random } = ctx;

  function spotOf(m: Furniture): ArcadeSpot {
    const { position: p, rotation } = m.obj;
    const d = AWAY[rt(m).k];
    // A step of d out of the machine's front, then from the game's frame into the city's. With
    // rotation 0 the spot lies d further along z.
    return {
      x: p.x + Math.sin(rotation.y) * d - ctx.OFF.x,
      z: p.z + Math.cos(rotation.y) * d - ctx.OFF.z,
      ry: rotation.y,
      id: String(m.rec.id),
      m,
    };
  }

  /** The machine that a customer goes to or plays at. */
  function heldBy(p: PedRecord, { id }: ArcadeSpot) {
    const r = runtimes.get(Number(id));
    // Compares the pedestrian itself, so a hook that comes late can't touch the turn of somebody
    // who has taken the machine since.
    return r?.who?.npc === p ? { r, turn: r.who } : null;
  }

  const hooks: GamesHooks = {
    chance(c) {
      const n = machines().length;
      // A student with three machines about gets 0.45 + 0.06 × 2 = 0.57; with five the cap of 0.6
      // holds. Other types start from 0.22. Occupied machines count too.
      const keen = (c && Object.hasOwn(KEEN, c.type) && KEEN[c.type]) || 0.22;
      return n ? Math.min(0.6, keen + 0.06 * (n - 1)) : 0;
    },

    claim(p, okAt = () => true) {
      // Leaves out machines that are taken, full or standing too high, and then those whose spot
      // the caller rejects. okAt gets city coordinates, as spotOf returns them.
      const spots = machines()
        .filter((m) => !rt(m).who && !full(m.rec) && m.obj.position.y <= FLOOR)
        .map(spotOf)
        .filter(({ x, z }) => okAt(x, z));
      if (!spots.length) return null;
      const spot = oneOf(random, spots);
      const name = oneOf(random, NAMES);
      // Set while the customer is still on the way, so that the next claim finds this machine
      // taken.
      rt(spot.m).who = newTurn({ name, npc: p, walking: true });
      return spot;
    },

    start(p, spot) {
      const held = heldBy(p, spot);
      const m = machines().find(({ rec }) => String(rec.id) === spot.id);
      // The machine may have gone or been replaced during the walk. Then the claim is dropped and
      // the short time returned ends the stay almost at once.
      if (!held || m?.obj !== held.r.obj) {
        if (held) free(held.r);
        return 0.1;
      }
      const { r, turn } = held;
      const c = p.cust;
      // Never below zero, even if more than the budget is spent; somebody without a customer
      // record is given 40.
      const left = c ? Math.max(0, c.budget - c.spent) : 40;
      seat(r, turn);
      turn.walking = false;
      turn.cust = c;
      if (r.k === 'arcade') {
        // At least one credit, even with nothing left, and at most three.
        turn.credits = clamp(Math.floor(left / CREDIT), 1, 3);
        turn.skill = 0.35 + 0.6 * random();
        playCredit(r, m.rec, turn);
      } else {
        // Half of what is left, under a random cap between 30 and 120, but no less than 10. With
        // 100 left and a cap of 75 the purse is 50; with 12 left it is raised from 6 to 10.
        turn.bank = Math.max(10, Math.min(left / 2, 30 + 90 * random()));
        turn.bet = Math.min(turn.bank, stakeOf(c));
        // 12 to 36 spins, as random stays below 1.
        turn.spins = 12 + Math.floor(25 * random());
        turn.next = 1.2;
        r.game.bet = turn.bet;
        boxOf(m.rec).plays++;
      }
      return WAIT;
    },

    end(p, spot) {
      // Null when the customer no longer holds the machine, so a repeated end books nothing twice.
      const held = heldBy(p, spot);
      if (!held) return null;
      const { r, turn } = held;
      const { paid, won, best } = turn.res;
      free(r);
      // Only a net loss counts as spent: 40 paid and 25 won adds 15, while a gain adds nothing and
      // doesn't enlarge the budget.
      if (turn.cust) turn.cust.spent += Math.max(0, paid - won);
      void ctx.save();
      return {
        bubble:
          r.k === 'arcade' ? scoreBubble(best, topScore(spot.m.rec)) : moneyBubble(won - paid, p.who?.woman),
      };
    },

    release(p, spot) {
      // Just clears the machine: nothing is added to the customer's spending and no bubble is
      // shown.
      const held = heldBy(p, spot);
      if (held) free(held.r);
    },
  };

  // High rollers stake 5 or 10 with equal chance, everybody else 2 in six cases out of ten and
  // otherwise 5.
  const stakeOf = (c: CustomerRecord | undefined) =>
    c && HIGH_ROLLERS.includes(c.type) ? (random() < 0.5 ? 5 : 10) : random() < 0.6 ? 2 : 5;

  const payer = ({ guest }: MachineTurn): Payer => (guest ? 'gosc' : 'npc');

  function playCredit(r: CabinetRuntime, f: FurnitureRecord, turn: MachineTurn) {
    coinIn(f, CREDIT, payer(turn));
    turn.res.paid += CREDIT;
    // Doesn't check the count itself; callers make sure that a credit is there. Resetting `scored`
    // lets npcArcade enter the score of the new game.
    turn.credits--;
    turn.scored = false;
    startPaid(r, f, random);
  }

  /** Somebody without a body plays; false when the machine isn't free. */
  function visit(fid: number, o: GuestOptions = {}): boolean {
    const m = machines().find(({ rec }) => rec.id === Number(fid));
    // A machine is also taken while its customer is still walking to it.
    if (!m || rt(m).who) return false;
    const r = rt(m);
    const f: FurnitureRecord = m.rec;
    // The name is cut to eight characters. With || a zero or an empty value falls back to the
    // default, whereas `skill` uses ??, so that a skill of 0 is kept.
    const turn = newTurn({
      name: (o.name || 'GOŚĆ').toUpperCase().slice(0, 8),
      guest: true,
      skill: o.skill ?? 0.7,
      bank: o.bank || 50,
      bet: o.bet || 2,
      spins: o.spins || 20,
      next: 0.5,
    });
    seat(r, turn);
    if (r.k === 'arcade') {
      const soil = r.game.r;
      turn.credits = o.credits || 1;
      playCredit(r, f, turn);
      // Puts back the value from before the credit, so that a guest's start leaves this field as
      // it was.
      r.game.r = soil;
    } else {
      r.game.bet = turn.bet;
      boxOf(f).plays++;
    }
    return true;
  }

  /** A customer or guest at the machine plays for `dt` seconds. */
  function play(r: MachineRuntime, f: FurnitureRecord, turn: MachineTurn, dt: number) {
    if (r.k === 'arcade') npcArcade(r, f, turn, dt);
    else npcSlot(r, f, turn, dt);
  }

  function npcArcade(r: CabinetRuntime, f: FurnitureRecord, turn: MachineTurn, dt: number) {
    const { game, inp } = r;
    if (game.mode === 'play') {
      rootStep(game, dt, rootAI(game, turn.skill, inp));
      turn.t += dt;
      // The mode is asked again because the step above may just have ended the game.
      if (turn.t > PATIENCE && game.mode === 'play') rootEnd(game);
      return;
    }
    // Runs in the first step after a game. The flag keeps the score from being entered again in
    // the steps that follow.
    if (!turn.scored) {
      turn.scored = true;
      turn.res.best = Math.max(turn.res.best, game.score);
      addHi(f, turn.name, game.score);
    }
    rootStep(game, dt, inp);
    // The ended game stays on until `at` has passed 2.5; only then comes the next credit or the
    // end of the turn.
    if (game.at <= 2.5) return;
    if (turn.credits > 0 && !full(f)) playCredit(r, f, turn);
    else {
      toAttract(game);
      finishNpc(turn);
    }
  }

  function npcSlot(r: SlotRuntime, f: FurnitureRecord, turn: MachineTurn, dt: number) {
    const { game } = r;
    const { res, bet } = turn;
    const spin = slotStep(game, dt);
    // slotStep hands over a spin only in the step in which it ends, so each win is paid once.
    if (spin) {
      payOut(f, spin.win, payer(turn));
      res.won += spin.win;
      turn.bank += spin.win;
      turn.n++;
      // A longer pause after a win than after a loss, before the next pull.
      turn.next = spin.win > 0 ? 2.6 : 1.1;
    }
    // The pause counts down only while the reels stand.
    if (game.spin) return;
    turn.next -= dt;
    if (turn.next > 0) return;
    // Checked before the stake is taken, so the purse can't fall below zero.
    if (turn.bank < bet || turn.n >= turn.spins || full(f) || hasWon(turn)) {
      finishNpc(turn);
      return;
    }
    turn.bank -= bet;
    res.paid += bet;
    // The stake is in the cash box before the reels start; the win follows from the branch above
    // when they stop.
    coinIn(f, bet, payer(turn));
    slotSpin(game, bet, random);
    r.lever = 1;
    const { npc } = turn;
    if (npc?.anim && random() < 0.5) {
      npc.anim.play('Interact', { once: true, fade: 0.2 });
      npc.oneShot = 1;
    }
  }

  return { hooks, visit, play };
}

/** Whoever has doubled the purse goes home with it. */
function hasWon({ bank, res }: MachineTurn) {
  const ahead = res.won - res.paid;
  // The purse has changed by exactly `ahead`, so bank - ahead is what it held at first. Starting
  // with 50, paying 40 and winning 95 gives ahead = 55 and bank = 105; 55 ≥ 50, so the customer
  // leaves.
  return ahead > 0 && ahead >= bank - ahead;
}

function scoreBubble(best: number, top: number) {
  // npcArcade has already entered the customer's own score, so a record shows as equal to the top.
  // A score of zero never counts as one.
  if (best > 0 && best >= top) return '🕹️ Nowy rekord!';
  return best > 1500 ? '🕹️ Ale wciąga!' : '🕹️ Jeszcze raz kiedyś…';
}

function moneyBubble(net: number, woman = false) {
  // The steps go downwards and each relies on those above: over 50 names the sum, 1 to 50 is a
  // small gain, 0 to -40 a near miss, and less than that a loss. `woman` only picks the
  // grammatical form.
  if (net > 50) {
    const sum = fmtZ(Math.round(net));
    return woman ? `🎰 Wygrałam ${sum}!` : `🎰 Wygrałem ${sum}!`;
  }
  if (net > 0) return '🎰 Na plusie!';
  if (net >= -40) return '🎰 Prawie…';
  return woman ? '🎰 Przegrałam wszystko…' : '🎰 Przegrałem wszystko…';
}
