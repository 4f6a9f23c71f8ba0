// "Złoty Liść": three reels with one strip of symbols, one pay line. The outcome is drawn, and its win fixed, when the
// reels are set going; they then only run to it.
import { grosze } from '../../core/ledger';
import { parkMiller, type Random } from '../../core/rng';

export interface SlotSymbol {
  key: string;
  label: string;
  /** Stops on the strip. */
  w: number;
  /** What three of them pay, in stakes. */
  p3: number;
}

export const SYM: readonly SlotSymbol[] = [
  { key: 'wisnie', label: 'wiśnie', w: 7, p3: 5 },
  { key: 'cytryna', label: 'cytryna', w: 6, p3: 8 },
  { key: 'sliwka', label: 'śliwka', w: 5, p3: 10 },
  { key: 'dzwonek', label: 'dzwonek', w: 4, p3: 18 },
  { key: 'bar', label: 'BAR', w: 3, p3: 30 },
  { key: 'siedem', label: 'siódemka', w: 2, p3: 80 },
  { key: 'lisc', label: 'liść', w: 1, p3: 250 },
];
const CHERRY = 0;
/** The first ones are fruit. */
const FRUIT = 3;

/** zł. */
export const STAKES = [1, 2, 5, 10];
export const MAX_STAKE = 10;

/** Index of the symbol at each stop. */
export const STRIP: readonly number[] = shuffled();
export const NS = STRIP.length;

function shuffled() {
  const strip = SYM.flatMap(({ w }, i) => Array<number>(w).fill(i));
  const r = parkMiller(1234);
  for (let i = strip.length - 1; i > 0; i--) {
    const j = Math.floor(r() * (i + 1));
    [strip[i], strip[j]] = [strip[j], strip[i]];
  }
  return strip;
}

type Three = [number, number, number];

export interface SpinRecord {
  /** Seconds since the pull. */
  t: number;
  p0: Three;
  tgt: Three;
  /** Seconds that each reel runs. */
  dur: Three;
  sym: Three;
  /** zł, both. */
  win: number;
  bet: number;
}

export interface SlotState {
  /** In stops; a whole number shows that stop on the pay line. */
  pos: Three;
  spin: SpinRecord | null;
  /** Of the last spin, 0 while the reels run. */
  win: number;
  /** Seconds for which the win is still celebrated. */
  show: number;
  bet: number;
  /** Like `win`, but kept while the reels run; and the stake that brought it. */
  lastWin: number;
  lastBet: number;
}

export const newSlot = (): SlotState => ({
  pos: [3, 11, 19],
  spin: null,
  win: 0,
  show: 0,
  bet: 2,
  lastWin: 0,
  lastBet: 2,
});

/** What three symbols on the pay line are worth, in stakes. */
export function slotPay(a: number, b: number, c: number): number {
  if (a === b && b === c) return SYM[a].p3;
  const cherries = Number(a === CHERRY) + Number(b === CHERRY) + Number(c === CHERRY);
  if (cherries === 2) return 2;
  return a < FRUIT && b < FRUIT && c < FRUIT ? 1.5 : 0;
}

export function slotSpin(S: SlotState, bet: number, rnd: Random = Math.random): SpinRecord {
  const stops: Three = [rnd(), rnd(), rnd()];
  for (let k = 0; k < 3; k++) stops[k] = Math.floor(stops[k] * NS);
  const sym = stops.map((stop) => STRIP[stop]) as Three;
  // Each reel runs longer than the one before.
  const tgt = stops.map((stop, k) => stop + NS * Math.ceil((S.pos[k] + 14 + 6 * k - stop) / NS)) as Three;
  const win = grosze(bet * slotPay(...sym));
  S.show = S.win = 0;
  S.spin = { t: 0, p0: [...S.pos], tgt, dur: [1, 1.4, 1.8], sym, win, bet };
  return S.spin;
}

/** Gives the spin that comes to its end in this step. */
export function slotStep(S: SlotState, dt: number): SpinRecord | null {
  const { spin } = S;
  if (!spin) {
    if (S.show > 0) S.show -= dt;
    return null;
  }
  spin.t += dt;
  let running = false;
  for (let k = 0; k < 3; k++) {
    const f = Math.min(1, spin.t / spin.dur[k]);
    S.pos[k] = spin.p0[k] + (spin.tgt[k] - spin.p0[k]) * easeBack(f);
    running ||= f < 1;
  }
  if (running) return null;
  for (let k = 0; k < 3; k++) S.pos[k] = spin.tgt[k] % NS;
  S.spin = null;
  S.win = S.lastWin = spin.win;
  S.lastBet = spin.bet;
  S.show = spin.win > 0 ? 3 : 0;
  return spin;
}

/** Runs a little past the end and comes back. */
export const easeBack = (x: number) => 1 + (x - 1) ** 2 * (2.3 * (x - 1) + 1.3);
